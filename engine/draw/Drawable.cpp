/*
 * Turns sorting layer names into positions in the layer list, and keeps the locks of a
 * CanvasGroup. Layers compare by position, so the order of the list is the drawing order. Each
 * lock() adds an owner to the group, and its token takes one such entry out again on release.
 */
#include "engine/draw/Drawable.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "engine/object/Object.h"
#include "engine/platform/Resources.h"

namespace engine {

COMPONENT(Canvas)
COMPONENT(CanvasGroup)
COMPONENT(ClipRect)

namespace {

// Blank lines are skipped and take no position. The fallback list is separate: `names` stays empty
// without a file, so the next call looks for it again.
std::vector<std::string>& layers() {
  static std::vector<std::string> names;
  if (names.empty()) {
    const auto text = resources().read("Text/sorting-layers", ".txt");
    if (!text) {
      static std::vector<std::string> plain = {"Default", "UI"};
      return plain;
    }
    std::istringstream lines(*text);
    for (std::string name; std::getline(lines, name);)
      if (!name.empty()) names.push_back(name);
  }
  return names;
}

}  // namespace

std::optional<SortingLayer> SortingLayer::find(std::string_view name) {
  const auto& names = layers();
  const auto found = std::find(names.begin(), names.end(), name);
  if (found == names.end()) return {};
  SortingLayer layer;
  layer.index_ = static_cast<int>(found - names.begin());
  return layer;
}

// A Canvas starts with the layer "UI" through this constructor, so a layer file without "UI" makes
// creating any canvas throw.
SortingLayer::SortingLayer(const std::string& name) {
  const auto found = find(name);
  if (!found) throw std::invalid_argument("no sorting layer \"" + name + "\"");
  *this = *found;
}

SortingLayer::SortingLayer(const char* name) : SortingLayer(std::string(name)) {}

std::string SortingLayer::name() const { return layers().at(static_cast<std::size_t>(index_)); }

bool TextForm<SortingLayer>::parse(SortingLayer& value, std::string_view text) {
  const auto found = SortingLayer::find(text);
  if (found) value = *found;
  return found.has_value();
}

bool Drawable::hit(Vec2 local) const { return object().rect().contains(local); }

CanvasGroup::Lock CanvasGroup::lock(std::string owner) {
  owners_.push_back(owner);
  Lock token;
  token.group_ = this;
  token.owner_ = std::move(owner);
  token.held_ = true;
  return token;
}

CanvasGroup::Lock::Lock(Lock&& other) noexcept
    : group_(other.group_), owner_(std::move(other.owner_)), held_(std::exchange(other.held_, false)) {}

CanvasGroup::Lock& CanvasGroup::Lock::operator=(Lock&& other) noexcept {
  if (this == &other) return *this;
  // Gives up the old lock while group_ and owner_ still describe it.
  release();
  group_ = other.group_;
  owner_ = std::move(other.owner_);
  held_ = std::exchange(other.held_, false);
  return *this;
}

void CanvasGroup::Lock::release() {
  // Clearing held_ first makes a second call, or the destructor of a moved-from token, do nothing.
  if (!std::exchange(held_, false)) return;
  CanvasGroup* group = group_.get();
  if (!group) return;
  // Two locks by the same owner are two entries, and one release removes just one, so the group
  // stays blocked until both are gone.
  const auto found = std::find(group->owners_.begin(), group->owners_.end(), owner_);
  if (found != group->owners_.end()) group->owners_.erase(found);
}

}  // namespace engine
