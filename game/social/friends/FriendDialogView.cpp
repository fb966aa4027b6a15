#include "game/social/friends/FriendDialogView.h"

COMPONENT(FriendDialogView)

const char* FriendDialogView::DialogTypeToMessage(DialogType type) {
  static constexpr const char* messages[] = {
      "フレンドから削除します。よろしいですか？", "フレンド申請を取り消します。よろしいですか？",
      "フレンド申請を許可します。よろしいですか？", "フレンド申請を拒否します。よろしいですか？",
      "このユーザーにともだち申請を\n送りますか？"};
  return messages[type];
}
