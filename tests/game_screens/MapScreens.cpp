/*
 * Registers one sample that opens the map's item dialog around a prefab body.
 */
#include "game/ui/dialogs/UIDialog.h"
#include "tests/game_screens/Screens.h"

SCREEN(MapItems) {
  Dialog(UIDialog::MEDIUM)
      .head("アイテム")
      .body(Template("Prefabs/UI/MapSideMenu/UseMapItemDialog"))
      .close()
      .open();
}
