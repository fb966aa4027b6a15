/*
 * Registers the dialogs for signing up and for moving an account. Two of them only open a prefab
 * with its buttons; the others keep the Dialog after opening it and change its body.
 */
#include "engine/text/Text.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/settings/DataMigrationNotesDialog.h"
#include "tests/game_screens/Screens.h"

// The dialogs of the title screen.

SCREEN(NewPlayersName) {
  Dialog()
      .head("プレイヤー登録")
      .body(Template("Prefabs/UI/Signup/NameInput"))
      .ok(UIPageFooter::ENTER)
      .cancel(UIPageFooter::CANCEL)
      .open();
}
SCREEN(NewPlayersNameAgain) {
  Dialog dialog;
  dialog.head("プレイヤー登録").body(Template("Prefabs/UI/Signup/NameCheck")).yes([] {}).no().open();
  // The body is available only after open(). The name is twelve characters long, as in the longest
  // profile sample.
  dialog.openedBody()->child("PlayerName").get<Text>().text = "ふしぎなたびのともだちだ";
}
SCREEN(AccountTransfer) {
  Dialog(UIDialog::MEDIUM)
      .head("アカウント引継ぎ")
      .body(Template("Prefabs/UI/MainMenu/UserDataMigration/DataMigrationInputDialog"))
      .ok(UIPageFooter::ENTER)
      .cancel(UIPageFooter::CANCEL)
      .open();
}
SCREEN(TransferNotes) {
  Dialog dialog;
  dialog.head("注意事項")
      .body(Template("Prefabs/UI/MainMenu/UserDataMigration/NotesTextDialog"), true)
      .close()
      .open();
  auto* notes = dialog.openedBody()->findInChildren<DataMigrationNotesDialog>();
  // Adds six entries: the coloured warning three times, each followed by a blank one, which makes
  // the text long enough to scroll.
  for (int i = 0; i < 3; ++i) {
    notes->SetContentItem(
        "<color=#ffc000>引継ぎパスワードを設定しないままアプリを削除されますと、"
        "お問い合わせ等でも引継ぎ対応はできません。</color>",
        true);
    notes->SetContentItem("", false);
  }
}
