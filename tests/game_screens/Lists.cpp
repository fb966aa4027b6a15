// Lists, pagers and small windows that many screens share.
#include "engine/text/Text.h"
#include "game/core/GameManager.h"
#include "game/monster/UICharSort.h"
#include "game/ui/dialogs/DialogWindow.h"
#include "game/ui/dialogs/PlainDialogs.h"
#include "game/ui/icons/CharacterBoxScript.h"
#include "game/ui/icons/ItemIcon.h"
#include "game/ui/icons/ProfileIconFactory.h"
#include "game/ui/widgets/PageMarker.h"
#include "game/ui/widgets/PagingView.h"
#include "tests/GamePage.h"
#include "tests/game_screens/Screens.h"

using namespace Orvane;

SCREEN(MonsterBox) { Template("Prefabs/Parts/GalleryBox").instantiate(&addPage("ボックス")); }

SCREEN(SortDialog) {
  // The sort object must exist before its filters are set, and the filters must be set before the
  // dialog reads them in SetInit.
  game().initSortObject();
  game().GetSortObject()->setRareFilterValue(2);
  game().GetSortObject()->setElementFilterValue(5);
  UICharSort& dialog = UICharSort::Create(addPage(""));
  dialog.SetInit(game().userOptionInfo.NomalSortSet());
  dialog.open();
}

SCREEN(Icons) {
  Object& page = addPage("アイコン");
  int placed = 0;
  // Lays icons out in rows of five, 104 apart and centred on x. The first goes to (-208, 312); the
  // eighth, with placed at 7, goes to (0, 208). It refers to local variables, so it must not be
  // called after this function ends.
  const auto place = [&](Object& icon) {
    icon.setParent(&page);
    icon.setLocalPosition(
        {static_cast<float>(placed % 5 - 2) * 104, static_cast<float>(3 - placed / 5) * 104});
    ++placed;
  };
  auto kind = game().master.dicMonster->begin();
  const auto cell = [&](bool known = true, bool inTeam = false) -> CharacterBoxScript& {
    CharacterBoxScript& made = CharacterBoxScript::Create(nullptr);
    // Each call takes the next monster, so no two cells show the same one. The six cells here and
    // the three pages below need at least nine monsters in the table.
    made.SetInit("", kind++->second, known, MonsterBoxManager::None, inTeam);
    place(made.object());
    return made;
  };
  cell().NewBadgeSet(true);
  cell(true, true);
  // An unknown monster, darkened as in the book, beside the known ones.
  cell(false).SetBlackEffect(true, CharacterBoxScript::BOOK);
  cell().setSellCount(99);
  cell().SelectIcon();
  CharacterBoxScript& starred = cell();
  starred.TextSet("", false);
  starred.SetRarity(5);
  // The factory is given place as a callback, so these icons join the same grid as the cells.
  for (const char* image : {"monster:102000010", "monster:0", "twitter:1", "facebook:1"})
    ProfileIconFactory::Create(image, place);
  ItemIcon& item = ItemIcon::Create(nullptr);
  item.SetInit(*game().master.getItemInfo("303"), 9999);
  item.ColorChange(true);
  place(item.object());

  auto& pager = Template("Prefabs/Parts/PagingView").instantiate<PagingView>(&page);
  pager.object().setLocalPosition({0, -160});
  // One marker is made for each page, so the two counts match. Both are in place before Init, and
  // NextPage then moves off the first page to show that the markers follow.
  for (int i = 0; i < 3; ++i) {
    CharacterBoxScript::CreateIcon(&pager.m_content->addChild("Page"), kind++->second);
    PageMarker::Create(*pager.m_pageMarkers);
  }
  pager.Init();
  pager.NextPage();
}

SCREEN(TabsAndTable) { Template("Prefabs/Parts/TabsAndTable").instantiate(&addPage("タブと表")); }

SCREEN(Alert) {
  std::string text;
  // Twenty lines, so the text is long enough to need the scrolling area.
  for (int i = 0; i < 20; ++i) text += "ただいまメンテナンスをしています。\n";
  UIAlartDialog::Create("CanvasPoint", "FrontPoint", true, UIAlartDialog::MAINTENANCE)->SetScrollText(text);
}
SCREEN(FixedError) { UIErrorDialog::Create().SetInit(UIErrorDialog::MAINTENANCE); }
SCREEN(PlainText) {
  UIPlaneDialog::create("CanvasPoint", "FrontPoint")->setMainString("お知らせはありません。");
}
SCREEN(Window) { DialogWindow::Open("確認", "よろしいですか？", "OK"); }
SCREEN(WindowWithInput) {
  // Unlike the plain window above, this one has a second button and two empty handlers.
  DialogWindow::Open("なまえ", "なまえを入力してください。", "OK", "キャンセル", {}, {}, true, 12);
}
