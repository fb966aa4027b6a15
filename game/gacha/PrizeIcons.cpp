/*
 * Builds icons and names of prizes from a category and an id, with separate sources for monsters
 * and items, and fills list rows with them. Each icon goes through centred(), which gives it its
 * parent and its place.
 */
#include "game/gacha/PrizeIcons.h"

#include "game/core/GameManager.h"
#include "game/ui/icons/ProfileIconFactory.h"
#include "game/ui/icons/RewardItemIcon.h"

using namespace Orvane;

COMPONENT(PrizeRow)

namespace {

Object& centred(Object& icon, Object& parent) {
  icon.setParent(&parent);
  icon.setAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  icon.setPivot({0.5f, 0.5f});
  icon.setAnchoredPosition({});
  return icon;
}

}  // namespace

Object& createMonsterIcon(Object& parent, const std::string& monsterID) {
  Object* made = nullptr;
  // The factory hands the icon over in a callback. It has to run before Create() returns, because
  // `made` is dereferenced right after.
  ProfileIconFactory::Create(ProfileIconFactory::MONSTER, monsterID, [&made](Object& icon) { made = &icon; });
  return centred(*made, parent);
}

Object* createPrizeIcon(Object& parent, ITEMTYPE category, const std::string& id, int count) {
  if (id.empty()) return nullptr;
  if (category == ITEMTYPE::MONSTER) return &createMonsterIcon(parent, id);
  RewardItemIcon* icon = RewardItemIcon::CreateIcon(id, count);
  if (!icon) return nullptr;
  icon->m_iconButton->object().setActive(false);
  return &centred(icon->object(), parent);
}

std::string prizeName(ITEMTYPE category, const std::string& id) {
  if (category == ITEMTYPE::MONSTER) {
    const MonsterInfo* monster = game().master.getMonsterInfo(id);
    return monster ? monster->name : "";
  }
  const ItemInfo* item = game().master.getItemInfo(id);
  return item ? item->itemNamePrintable : "";
}

void PrizeRow::Create(Object& list, ITEMTYPE category, const std::string& id, int value) {
  PrizeRow& row = Template("Prefabs/UI/Gacha/PrizeRow").instantiate<PrizeRow>(&list);
  // A null icon is accepted here: the row still gets its name and count.
  createPrizeIcon(*row.icon, category, id);
  row.name->text = prizeName(category, id);
  row.addCount(value);
}

// The sum is kept as a number and the text rebuilt from it: a row created with 2 that gets 3 more
// shows ×5.
void PrizeRow::addCount(int value) { count->text = "×" + std::to_string(sum_ += value); }
