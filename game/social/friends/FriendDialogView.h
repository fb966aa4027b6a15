#pragma once
#include "game/social/friends/FriendInfoBase.h"

// The content of a dialog: another player, and a question about him. The game uses only APPRY at present.
class FriendDialogView : public Component {
 public:
  enum DialogType { DELETE, APPRY_CANCEL, APPRY_OK, DENIAL, APPRY };

  Ref<FriendInfoBase> player;
  Ref<Text> Message;
  FIELDS(player, Message)

  // `shown` is a profile, or the row that shows the player.
  template <class Shown>
  void SetDialogInfo(DialogType type, const Shown& shown) {
    player->SetFriendInfo(shown);
    Message->text = DialogTypeToMessage(type);
  }
  static const char* DialogTypeToMessage(DialogType type);
};
