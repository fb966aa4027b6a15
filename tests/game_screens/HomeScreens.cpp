/*
 * Opens the settings, data transfer and contact screens. The first two only need their prefab
 * placed under the UI point. The contact screen also needs a server reply and a connection display
 * ready before it is created.
 */
#include "game/core/GameManager.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/settings/UIContact.h"
#include "tests/game_screens/SampleServer.h"
#include "tests/game_screens/Screens.h"

// The screens behind the home scene's menus.

namespace {
void openScreen(const char* screen) {
  Template(screen).instantiate(Orvane::LayerSet::getParentCanvasPoint("UIPoint"));
}
}  // namespace

SCREEN(Options, OPTION) { openScreen("Prefabs/UI/MainMenu/UIConfigDialog"); }
SCREEN(TransferScreen, MIGRATION) { openScreen("Prefabs/UI/MainMenu/UserDataMigration/UIDataMigration"); }
SCREEN(TransferPasswordSet) {
  Dialog()
      .head("引継ぎ設定")
      .body(Template("Prefabs/UI/MainMenu/UserDataMigration/DataMigrationSettingDialog"))
      .close()
      .open();
}
SCREEN(Contact, CONTACT) {
  // Queued first, so that the inquiry code is there when UIContact asks for it.
  SampleServer::answer(Json().set("inquiry_code", "999999999999-FFFFFF"));
  Connecting_Anim::create();
  closedByItsOwner(Connecting_Anim::getInstance()->object());
  UIContact::Create();
}
