#include "game/core/GameManager.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/LayerSet.h"
#include "tests/game_screens/Screens.h"

// The screens behind the home scene's menus.

namespace {
void openScreen(const char* screen) {
  Template(screen).instantiate(Orvane::LayerSet::getParentCanvasPoint("UIPoint"));
}
}  // namespace

SCREEN(Options) { openScreen("Prefabs/UI/MainMenu/UIConfigDialog"); }
SCREEN(TransferScreen) { openScreen("Prefabs/UI/MainMenu/UserDataMigration/UIDataMigration"); }
SCREEN(TransferPasswordSet) {
  Dialog()
      .head("引継ぎ設定")
      .body(Template("Prefabs/UI/MainMenu/UserDataMigration/DataMigrationSettingDialog"))
      .close()
      .open();
}
