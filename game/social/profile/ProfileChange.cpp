/*
 * Sends a changed copy of the whole profile, then carries just the changed field and the picture
 * over to the live data, so that other values keep what they got during the wait.
 */
#include "game/social/profile/ProfileChange.h"

#include "game/core/GameManager.h"
#include "game/ui/dialogs/Connecting_Anim.h"

using namespace Orvane;

Step<ProfileSave> changeProfile(std::string UserInfo::*field, std::string value) {
  UserInfo changed = game().user->userInfo;
  changed.*field = value;
  // A picture of a monster always shows the favourite monster.
  if (changed.profilImage.starts_with("monster")) changed.profilImage = "monster:" + changed.faviorMonster;
  const auto call = Net::Api::send<Net::Api::SaveProfil>(nullptr, changed);
  co_await replyTo(call);
  if (call->GetResponse().success) {
    game().user->userInfo.*field = value;
    // Has to follow the line above: for a bare "monster" that one stores the word alone, and this
    // one replaces it with the completed text.
    game().user->userInfo.profilImage = changed.profilImage;
  }
  co_return call;
}

std::string linkedAccount(const std::string& service) {
  const std::string* account = game().user->userInfo.getRelationID(service);
  return account ? *account : "";
}
