#include "engine/object/World.h"
#include "engine/platform/Resources.h"
#include "engine/skeleton/Skeleton.h"

namespace engine {

// Figures with the same file share its data. The file is read again after the last of them is gone.
bool TextForm<SkeletonFile>::parse(SkeletonFile& value, std::string_view text) {
  static ReadCache<std::weak_ptr<const SkeletonData>> known;
  value.path = text;
  value.data = nullptr;
  if (text.empty()) return true;
  std::weak_ptr<const SkeletonData>& kept = known[value.path];
  if ((value.data = kept.lock())) return true;
  world().guard(nullptr, "skeleton", [&] {
    const std::optional<std::string> bytes = resources().read(text, ".skel");
    if (!bytes) throw std::runtime_error(value.path + ".skel is missing");
    value.data = SkeletonData::parse(*bytes, value.path + ".skel", [](const std::string& name) {
      Sprite sprite;
      TextForm<Sprite>::parse(sprite, name);
      return sprite;
    });
    kept = value.data;
  });
  return true;
}

}  // namespace engine
