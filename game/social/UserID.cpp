/*
 * Formats player ids, with dashes for display and as plain digits for the clipboard.
 */
#include "game/social/UserID.h"

#include <fmt/format.h>

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/device/ClipBoard.h"
#include "game/ui/dialogs/UIDialog.h"

// Inserting at 8 before 4 keeps both positions right: 000000001234 becomes 0000-0000-1234.
std::string UserID::shown(std::int64_t id) { return fmt::format("{:012}", id).insert(8, "-").insert(4, "-"); }

void UserID::copyOwn(CanvasGroup* screen) {
  playSE(tapSound);
  ClipBoard::Copy(fmt::format("{:012}", game().user->userInfo.userID));
  Dialog().head("IDコピー").text("IDをコピーしました。").close().locks(screen).open();
}
