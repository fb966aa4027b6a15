#include "engine/object/Ref.h"

#include <vector>

namespace engine {
namespace {

struct Place {
  Entity* entity;
  std::uint32_t generation;
};
// Never destroyed, because records in static variables may look up a reference while the program ends.
std::vector<Place>& places = *new std::vector<Place>;
std::vector<std::uint32_t>& unused = *new std::vector<std::uint32_t>;

}  // namespace

Entity::Entity() {
  if (unused.empty()) {
    slot_ = static_cast<std::uint32_t>(places.size());
    places.push_back({this, 1});
  } else {
    slot_ = unused.back();
    unused.pop_back();
    places[slot_].entity = this;
  }
}

Entity::~Entity() { retire(); }

void Entity::retire() noexcept {
  if (slot_ == none) return;
  Place& place = places[slot_];
  place.entity = nullptr;
  // A place whose generation counter has run over is never reused, so that no old reference comes back to
  // life.
  if (++place.generation != 0) unused.push_back(slot_);
  slot_ = none;
}

Entity* Entity::find(std::uint32_t slot, std::uint32_t generation) noexcept {
  return generation && places[slot].generation == generation ? places[slot].entity : nullptr;
}

std::uint32_t Entity::generation(std::uint32_t slot) noexcept { return places[slot].generation; }

}  // namespace engine
