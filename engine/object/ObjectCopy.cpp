#include <algorithm>

#include "engine/object/World.h"

namespace engine {

struct Object::Copying {
  Copies copies;
  std::vector<std::pair<const Component*, Component*>> components;
};

// Copies the objects with bare components. Their fields are copied when all objects exist.
Object& Object::copyBelow(Object& place, Copying& copying) const {
  Object& copy = world_.create(name, &place);
  copying.copies[static_cast<const Entity*>(this)] = static_cast<Entity*>(&copy);
  copy.tag = tag;
  copy.anchorMin_ = anchorMin_;
  copy.anchorMax_ = anchorMax_;
  copy.pivot_ = pivot_;
  copy.anchored_ = anchored_;
  copy.sizeDelta_ = sizeDelta_;
  copy.scale_ = scale_;
  copy.angle_ = angle_;
  copy.depth_ = depth_;
  copy.setActive(activeSelf_);
  for (const auto& component : components_) {
    if (component->dying_ || !ComponentRegistry::has(*component)) continue;
    Component& like = copy.add(ComponentRegistry::makeLike(*component), true);
    copying.copies[static_cast<const Entity*>(component.get())] = static_cast<Entity*>(&like);
    copying.components.emplace_back(component.get(), &like);
  }
  for (const auto& below : children_) {
    // A component that no template can name was made by another component. The copy of that component makes
    // its own.
    const bool whole = std::all_of(below->components_.begin(), below->components_.end(),
                                   [](const auto& component) { return ComponentRegistry::has(*component); });
    if (whole && !below->dying_) below->copyBelow(copy, copying);
  }
  return copy;
}

Object& Object::clone(Object* newParent) const {
  // The copy is built below a hidden object, as templates are, so that nothing runs before it is complete.
  Object& shelf = world_.create("Copy");
  shelf.setActive(false);
  Copying copying;
  Object& copy = copyBelow(shelf, copying);
  copy.name += "(Clone)";
  for (const auto& [from, to] : copying.components) {
    Slots values, places;
    const_cast<Component*>(from)->fields(values);
    to->fields(places);
    for (std::size_t i = 0; i < places.size(); ++i)
      copyValue(*places[i].type, places[i].at, values[i].at, copying.copies);
    to->setEnabled(from->enabled());
  }
  for (const auto& [from, to] : copying.components) to->copied(*from);
  copy.setParent(newParent);
  shelf.destroy();
  for (const auto& [from, to] : copying.components) to->object().finish(*to);
  return copy;
}

}  // namespace engine
