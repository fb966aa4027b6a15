#pragma once
#include <functional>
#include <optional>

#include "game/base/Engine.h"

namespace Orvane {

// Creates the framed icons of players (100 × 100) from the text that the server stores: "monster:101000010",
// or the kind and id of an outside account. Also the shortest way to create a monster's icon from its master
// id.
struct ProfileIconFactory {
  enum PROFILE_ICON_TYPE { MONSTER, FACEBOOK, TWITTER };
  using OnComplete = std::function<void(Object& iconObj)>;

  struct ProfileImage {
    std::string kind, id;
  };
  // Returns nullopt unless there is exactly one ":".
  static std::optional<ProfileImage> split(const std::string& profileImage);

  // Creates the scene's picture cache; returns false when it exists already.
  static bool Initialize();

  // Calls back before returning, with an icon that has no parent yet; its picture may load later. A monster's
  // icon has a CharacterBoxScript. There is no callback when the text has another form.
  static void Create(const std::string& profileImage, const OnComplete& callback);
  static void Create(PROFILE_ICON_TYPE type, const std::string& id, const OnComplete& callback);
};

}  // namespace Orvane
