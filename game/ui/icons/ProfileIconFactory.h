#pragma once
#include <functional>
#include <optional>

#include "game/base/Engine.h"

namespace Orvane {

// Builds the framed icons of players, 100 × 100, from what the server keeps of them: "monster:101000010", or
// the name and id of an outside account. It is also the short way to the icon of a monster by its master id.
struct ProfileIconFactory {
  enum PROFILE_ICON_TYPE { MONSTER, FACEBOOK, TWITTER };
  using OnComplete = std::function<void(Object& iconObj)>;

  struct ProfileImage {
    std::string kind, id;
  };
  static std::optional<ProfileImage> split(const std::string& profileImage);  // nothing without just one ":"

  // Gives the scene its store of pictures; false when it has one.
  static bool Initialize();

  // The callback gets the icon, which stands under no parent yet, before the call returns; its picture may
  // come later. That of a monster carries a CharacterBoxScript. A text of another form gives no icon.
  static void Create(const std::string& profileImage, const OnComplete& callback);
  static void Create(PROFILE_ICON_TYPE type, const std::string& id, const OnComplete& callback);
};

}  // namespace Orvane
