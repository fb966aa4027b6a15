/*
 * Shows bonus items in a dialog: a sentence for a single item, a prefab with rows for several.
 * Both ways take the names from prizeName.
 */
#include "game/gacha/GachaBonusWindow.h"

#include "game/core/GameManager.h"
#include "game/gacha/PrizeIcons.h"
#include "game/ui/dialogs/UIDialog.h"

using namespace Orvane;

COMPONENT(GachaBonusWindow)

void GachaBonusWindow::open(const Items& items) {
  if (items.empty()) return;
  Dialog notice;
  notice.head("おまけ獲得").key("bonus_present_received").close();
  if (items.size() > 1) {
    if (notice.body(Template("Prefabs/UI/Gacha/GachaBonusWindow")).open())
      notice.openedBody()->get<GachaBonusWindow>().CreateBonusItemList(items);
    return;
  }
  const auto& item = items.front();
  const std::string name = prizeName(static_cast<ITEMTYPE>(item.item_category), item.item_id);
  // Closes the colour tag opened before the name. A value of 3 adds "×3" and a line break; a value
  // of 1 adds no number, and the sentence goes on in the same line.
  const std::string count = item.value > 1 ? "×" + std::to_string(item.value) + "</color>\n" : "</color>";
  notice.text(name.empty() ? "" : "<color=#ffc000>" + name + count + "をうけとりました！").open();
}

void GachaBonusWindow::CreateBonusItemList(const Items& items) {
  for (const auto& item : items) {
    const auto category = static_cast<ITEMTYPE>(item.item_category);
    const bool isMonster = category == ITEMTYPE::MONSTER;
    if (prizeName(category, item.item_id).empty()) continue;
    // Items other than monsters are listed only if the master data knows their category as
    // receivable.
    if (!isMonster && !game().master.dicItemRecieveType->contains(item.item_category)) continue;
    PrizeRow::Create(*m_content, category, item.item_id, item.value);
    if (isMonster) m_message->setActive(true);
  }
}
