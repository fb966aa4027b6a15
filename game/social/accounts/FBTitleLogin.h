#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Texture.h"
#include "game/base/Engine.h"

struct FBUserData {
  std::string id;
  std::vector<std::string> friendIds;  // the first page of them
};

// Signs the player in to Facebook, on its own page, and reads who he and his friends are. The access token
// is needed for nothing else, so it is not kept.
struct FBTitleLogin {
  static constexpr const char* PrefsKey_Relation = "Facebook_Relation";  // 1 once the server knows the link

  static bool isOffered();  // the settings name the service
  // Null when he does not sign in or withholds a permission, and when the service fails.
  static Step<std::shared_ptr<FBUserData>> CallFBLogin();
  static void RelationRelease();

  // Anybody's picture; null on every failure.
  static void loadPicture(const std::string& facebookID,
                          std::function<void(std::shared_ptr<Texture>)> answer);
};
