#pragma once
#include "game/social/friends/FriendInfoBase.h"

// In a dialog: a player, and what is to become of him. The game asks only for APPRY at present.
class FriendDialogView : public Component {
 public:
  enum DialogType { DELETE, APPRY_CANCEL, APPRY_OK, DENIAL, APPRY };

  Ref<FriendInfoBase> player;
  Ref<Text> Message;
  FIELDS(player, Message)

  // The player as a profile, or as a row shows him.
  template <class Shown>
  void SetDialogInfo(DialogType type, const Shown& shown) {
    player->SetFriendInfo(shown);
    Message->text = DialogTypeToMessage(type);
  }
  static const char* DialogTypeToMessage(DialogType type);
};
