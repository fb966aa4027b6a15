#pragma once
#include <memory>
#include <vector>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/player/UserData.h"

// Rows that show other players, in the lists of portals and fights.
namespace Orvane {

// All rows of one player share his profile, so that a friend request shows in each of them.
using SharedProfile = std::shared_ptr<Net::Api::UserData::UserProfilData>;
using Profiles = std::vector<SharedProfile>;

Net::Api::UserData::UserProfilData ownProfile();

// A button that sends a friend request, or a label instead: already a friend, or already requested.
class FriendOffer : public Component {
 public:
  Ref<Object> m_friendOffer, m_friendNow, m_offerNow;
  FIELDS(m_friendOffer, m_friendNow, m_offerNow)

  void show(SharedProfile profile, const char* sentText = "ともだち申請を送りました");
  void onClickRequest();
  void operations(Operations& list) override { OPERATION(onClickRequest) }

 protected:
  void frame() override;

 private:
  Step<> FriendRequestAPICall();

  SharedProfile profile_;
  const char* sentText_ = "";
};

// A row with a player's picture, name and level.
class PlayerRow : public Component {
 public:
  Ref<Object> m_iconParent;
  Ref<Text> m_userName, m_userRank;
  Ref<FriendOffer> offer;
  FIELDS(m_iconParent, m_userName, m_userRank, offer)

  void show(const Net::Api::UserData::UserProfilData& profile);
};

// Dialogs with lists of such rows. Each function returns the dialog's object.
struct AccessUserList {
  static Object& open(Profiles visitors);  // latest visitor first
};
struct ParticipantDialog {
  static Object& open(const std::vector<Net::Api::UserData::UserProfilData>& helpers);  // the player first
};

}  // namespace Orvane
