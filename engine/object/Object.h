#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Geometry.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {

// A scene object: a place in the tree, a rectangle in the plane, and components. The tree owns it; everything
// else holds a Ref. Objects are made by World::create, by templates, or as children here.
class Object final : public Entity {
 public:
  Object(World& world, std::string name);
  ~Object() override;

  std::string name, tag;
  World& world() const { return world_; }
  int id() const { return id_; }  // unique in the run
  std::string path() const;       // "FadeCanvas/FadePanel/Connecting(Clone)"

  // The tree. `setParent` keeps the local placement, or with `keepWorld` the position in the world.
  Object* parent() const { return parent_; }
  bool isWithin(const Object& other) const;  // is the other object, or stands below it
  void setParent(Object* parent, bool keepWorld = false);
  const std::vector<std::unique_ptr<Object>>& children() const { return children_; }
  int siblingIndex() const;
  void setSiblingIndex(int index);
  void toFirst() { setSiblingIndex(0); }
  void toLast() { setSiblingIndex(1 << 30); }
  Object& addChild(std::string childName);
  // Copies this object and everything below it in their present state, below the given parent, named
  // "…(Clone)". References between the copied objects lead to the copies. Listeners, routines and tweens are
  // not copied.
  Object& clone(Object* newParent) const;
  // Finds a descendant by name or path, inactive ones too; ".." is the parent.
  Object* findChild(std::string_view path) const;
  Object& child(std::string_view path) const;  // throws with the path when missing

  bool activeSelf() const { return activeSelf_; }
  bool active() const { return active_; }  // itself and all its parents
  void setActive(bool active);

  // Destroys the object at the end of the frame. Until then everybody can still use it.
  void destroy();
  void destroyAfter(float gameSeconds);
  bool dying() const { return dying_; }
  void destroyChildren();

  // Components.
  template <class T>
  T& add();
  // Adds a component and calls its `created`. With `finishLater` the caller first sets fields and then calls
  // finish(), which calls `created`.
  Component& add(std::unique_ptr<Component> component, bool finishLater = false);
  void finish(Component& component);
  void remove(Component& component);  // at the end of the frame
  const std::vector<std::unique_ptr<Component>>& components() const { return components_; }
  template <class T>
  T* find() const;  // the first of that type, or null
  template <class T>
  T& get() const;  // throws when missing
  template <class T>
  T* findInParents() const;  // begins with this object
  template <class T>
  T* findInChildren(bool inactiveToo = false) const;  // begins with this object
  template <class T>
  std::vector<T*> allInChildren(bool inactiveToo = false) const;  // in the order of the tree

  // Calls the named operation of the first component that has it. Logs an error when no component has it.
  void call(std::string_view operation, std::string_view argument = {});
  // False when no component has it.
  bool callIfTaken(std::string_view operation, std::string_view argument = {});

  // The rectangle. Anchors are fractions of the parent's rectangle. The anchored position is the offset from
  // the anchors to the pivot. The size delta is added to the size that the anchors span.
  Vec2 anchorMin() const { return anchorMin_; }
  Vec2 anchorMax() const { return anchorMax_; }
  void setAnchors(Vec2 low, Vec2 high);
  Vec2 pivot() const { return pivot_; }
  void setPivot(Vec2 pivot);
  Vec2 anchoredPosition() const { return anchored_; }
  void setAnchoredPosition(Vec2 position);
  Vec2 sizeDelta() const { return sizeDelta_; }
  void setSizeDelta(Vec2 size);
  Vec2 size() const;
  void setSize(Vec2 size);  // sets the size whatever the anchors are
  Rect rect() const;        // in its own coordinates: the pivot is the origin

  // The offset from the parent's pivot to this object's pivot.
  Vec2 localPosition() const;
  void setLocalPosition(Vec2 position);
  Vec2 scale() const { return scale_; }
  void setScale(Vec2 scale);
  void setScale(float scale) { setScale({scale, scale}); }
  float angle() const { return angle_; }  // degrees, counter-clockwise
  void setAngle(float degrees);
  float depth() const { return depth_; }  // within one layer and order, the lower depth lies in front
  void setDepth(float depth) { depth_ = depth; }

  const Affine& toWorld() const;
  Vec2 worldPosition() const { return toWorld()({0, 0}); }
  void setWorldPosition(Vec2 position);
  bool containsWorldPoint(Vec2 point) const { return rect().contains(toWorld().inverse()(point)); }
  Rect worldBounds() const { return toWorld().bounds(rect()); }

 private:
  friend class Component;
  friend class World;
  void refreshActive();
  void moved();  // marks the cached placement of this object and all below it as stale
  struct Copying;
  Object& copyBelow(Object& place, Copying& copying) const;
  Vec2 anchorPoint() const;

  World& world_;
  int id_;
  Object* parent_ = nullptr;
  std::vector<std::unique_ptr<Object>> children_;
  std::vector<std::unique_ptr<Component>> components_;
  Vec2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f}, anchored_, sizeDelta_,
      scale_{1, 1};
  float angle_ = 0, depth_ = 0;
  bool activeSelf_ = true, active_ = false, dying_ = false;
  mutable bool stale_ = true;
  mutable Affine toWorld_;
};

template <class T>
T& Object::add() {
  return static_cast<T&>(add(std::make_unique<T>()));
}
template <class T>
T* Object::find() const {
  for (const auto& component : components_)
    if (T* found = dynamic_cast<T*>(component.get())) return found;
  return nullptr;
}
template <class T>
T& Object::get() const {
  if (T* found = find<T>()) return *found;
  throw std::logic_error(path() + " has no " + typeid(T).name());
}
template <class T>
T* Object::findInParents() const {
  for (const Object* at = this; at; at = at->parent_)
    if (T* found = at->find<T>()) return found;
  return nullptr;
}
template <class T>
T* Object::findInChildren(bool inactiveToo) const {
  if (!inactiveToo && !active()) return nullptr;
  if (T* found = find<T>()) return found;
  for (const auto& below : children_)
    if (T* found = below->findInChildren<T>(inactiveToo)) return found;
  return nullptr;
}
template <class T>
std::vector<T*> Object::allInChildren(bool inactiveToo) const {
  std::vector<T*> found;
  if (!inactiveToo && !active()) return found;
  for (const auto& component : components_)
    if (T* one = dynamic_cast<T*>(component.get())) found.push_back(one);
  for (const auto& below : children_)
    for (T* one : below->allInChildren<T>(inactiveToo)) found.push_back(one);
  return found;
}

}  // namespace engine
