/*
 * Keeps the tree of scene objects: who owns whom, which objects are active and where each
 * rectangle lies. A parent owns its children and the world owns the roots, so a change of parent
 * moves ownership from one list to another. Activity is pushed down the tree at once, while
 * placements are only marked stale and computed when read. Destroying and removing merely mark and
 * queue; the world holds the queues.
 */
#include "engine/object/Object.h"

#include <algorithm>

#include "engine/object/World.h"

namespace engine {

Object::Object(World& world, std::string objectName) : name(std::move(objectName)), world_(world) {
  static int lastId = 0;
  id_ = ++lastId;
}

Object::~Object() {
  // Children go first, in reverse order, so that the objects above them still exist in their destructors.
  while (!children_.empty()) children_.pop_back();
  while (!components_.empty()) components_.pop_back();
}

std::string Object::path() const { return parent_ ? parent_->path() + "/" + name : name; }

void Object::setParent(Object* parent, bool keepWorld) {
  if (parent == parent_) return;
  // A loop of parents would own itself, and path() would never end. isWithin() also counts the
  // object itself, so it can't become its own parent.
  if (parent && parent->isWithin(*this)) throw std::logic_error(path() + " can't stand below itself");
  // Read before the lists change, since it depends on the old parents. Only the position can be
  // kept; angle and scale then count relative to the new parent.
  const Vec2 place = worldPosition();
  auto& from = parent_ ? parent_->children_ : world_.roots_;
  auto& to = parent ? parent->children_ : world_.roots_;
  const auto at =
      std::find_if(from.begin(), from.end(), [this](const auto& one) { return one.get() == this; });
  // Taken out first, because erasing a slot that still owns this object would destroy it in the
  // middle of the call.
  std::unique_ptr<Object> self = std::move(*at);
  from.erase(at);
  to.push_back(std::move(self));
  parent_ = parent;
  moved();
  if (keepWorld) setWorldPosition(place);
  refreshActive();
}

bool Object::isWithin(const Object& other) const {
  return this == &other || (parent_ && parent_->isWithin(other));
}

int Object::siblingIndex() const {
  const auto& siblings = parent_ ? parent_->children_ : world_.roots_;
  const auto at =
      std::find_if(siblings.begin(), siblings.end(), [this](const auto& one) { return one.get() == this; });
  return static_cast<int>(at - siblings.begin());
}

void Object::setSiblingIndex(int index) {
  auto& siblings = parent_ ? parent_->children_ : world_.roots_;
  const auto from = siblings.begin() + siblingIndex();
  const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  // Moving A to 2 in A B C D gives B C A D; moving D to 1 gives A D B C. The others keep their
  // order.
  if (from < to)
    std::rotate(from, from + 1, to + 1);
  else
    std::rotate(to, from, from + 1);
}

Object& Object::addChild(std::string childName) { return world_.create(std::move(childName), this); }

Object* Object::findChild(std::string_view childPath) const {
  if (childPath.empty()) return const_cast<Object*>(this);
  // For Panel/Title the first part is Panel and the rest Title. Without a slash both cuts are held
  // to the length, so the rest is empty and the search ends at that child.
  const std::size_t slash = std::min(childPath.find('/'), childPath.size());
  const std::string_view first = childPath.substr(0, slash),
                         rest = childPath.substr(std::min(slash + 1, childPath.size()));
  if (first == "..") return parent_ ? parent_->findChild(rest) : nullptr;
  // Siblings may share a name, so a match whose subtree lacks the rest doesn't end the search.
  for (const auto& below : children_)
    if (below->name == first)
      if (Object* found = below->findChild(rest)) return found;
  return nullptr;
}

Object& Object::child(std::string_view childPath) const {
  if (Object* found = findChild(childPath)) return *found;
  throw std::logic_error(path() + " has no child \"" + std::string(childPath) + "\"");
}

void Object::setActive(bool active) {
  activeSelf_ = active;
  refreshActive();
}

void Object::refreshActive() {
  const bool now = activeSelf_ && (!parent_ || parent_->active_);
  // When nothing changes here, nothing changes below either, because children depend only on this
  // value and their own flag.
  if (now == active_) return;
  active_ = now;
  // By index, because the calls may add or remove components and children.
  for (std::size_t i = 0; i < components_.size(); ++i)
    if (components_[i]->created_) components_[i]->refreshOn();
  for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->refreshActive();
}

void Object::destroy() {
  if (dying_) return;
  // The object stays in the tree for now, so destroyChildren() can loop over children_ while it
  // calls this.
  dying_ = true;
  world_.dying_.push_back(this);
}

void Object::destroyAfter(float gameSeconds) {
  after(*this, gameSeconds, [this] { destroy(); });
}

void Object::destroyChildren() {
  for (const auto& below : children_) below->destroy();
}

Component& Object::add(std::unique_ptr<Component> component, bool finishLater) {
  Component& added = *component;
  added.object_ = this;
  components_.push_back(std::move(component));
  if (!finishLater) finish(added);
  return added;
}

void Object::finish(Component& component) { world_.create(component); }

void Object::remove(Component& component) {
  if (component.dying_) return;
  component.dying_ = true;
  world_.removed_.push_back(&component);
}

void Object::call(std::string_view operation, std::string_view argument) {
  if (!callIfTaken(operation, argument))
    world_.fault(this, "call",
                 std::make_exception_ptr(std::logic_error("nobody takes " + std::string(operation))));
}

bool Object::callIfTaken(std::string_view operation, std::string_view argument) {
  // The first component that lists the operation gets the call, and the search ends there; later
  // components are not asked.
  for (const auto& component : components_) {
    Operations operations;
    component->operations(operations);
    for (const Operation& one : operations)
      if (one.name == operation) return one.call(argument), true;
  }
  return false;
}

// --- the rectangle

void Object::setAnchors(Vec2 low, Vec2 high) {
  anchorMin_ = low;
  anchorMax_ = high;
  moved();
}
void Object::setPivot(Vec2 pivot) {
  pivot_ = pivot;
  moved();
}
void Object::setAnchoredPosition(Vec2 position) {
  if (position == anchored_) return;
  anchored_ = position;
  moved();
}
void Object::setSizeDelta(Vec2 size) {
  if (size == sizeDelta_) return;
  sizeDelta_ = size;
  moved();
}
void Object::setScale(Vec2 scale) {
  if (scale == scale_) return;
  scale_ = scale;
  moved();
}
void Object::setAngle(float degrees) {
  if (degrees == angle_) return;
  angle_ = degrees;
  moved();
}

Vec2 Object::size() const {
  if (anchorMin_ == anchorMax_ || !parent_) return sizeDelta_;
  // In a parent 200 wide, anchors from 0 to 1 with a delta of -20 give 180; setSize() turns this
  // round and stores -20 for 180.
  return sizeDelta_ + parent_->size() * (anchorMax_ - anchorMin_);
}

void Object::setSize(Vec2 size) {
  setSizeDelta(parent_ ? size - parent_->size() * (anchorMax_ - anchorMin_) : size);
}

Rect Object::rect() const {
  const Vec2 extent = size();
  return {-extent.x * pivot_.x, -extent.y * pivot_.y, extent.x, extent.y};
}

// The point in the parent that the anchors give for this object's pivot, relative to the parent's pivot.
Vec2 Object::anchorPoint() const {
  if (!parent_) return {};
  // With a parent 200 wide of pivot 0.5, anchors from 0 to 1 and an own pivot of 0.25, held is
  // 0.25 and the result 200 * (0.25 - 0.5) = -50.
  const Vec2 held = anchorMin_ + (anchorMax_ - anchorMin_) * pivot_;
  return parent_->size() * (held - parent_->pivot_);
}

Vec2 Object::localPosition() const { return anchorPoint() + anchored_; }
void Object::setLocalPosition(Vec2 position) { setAnchoredPosition(position - anchorPoint()); }

const Affine& Object::toWorld() const {
  if (stale_) {
    toWorld_ = Affine::place(localPosition(), angle_, scale_);
    if (parent_) toWorld_ = parent_->toWorld() * toWorld_;
    stale_ = false;
  }
  return toWorld_;
}

void Object::setWorldPosition(Vec2 position) {
  setLocalPosition(parent_ ? parent_->toWorld().inverse()(position) : position);
}

void Object::moved() {
  // If this object is stale, everything below is too, because reading a placement reads all its parents.
  if (stale_) return;
  stale_ = true;
  // The children's cached placements contain this one, and their anchor points depend on this
  // object's size and pivot.
  for (const auto& below : children_) below->moved();
}

}  // namespace engine
