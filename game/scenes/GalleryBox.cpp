/*
 * Fills the box's list with copies of the master monsters, then lets the inherited list code show
 * them, with a tap naming the monster.
 */
#include "game/core/GameManager.h"
#include "game/monster/MonsterMenuBase.h"

namespace {

using namespace Orvane;

// The gallery's box of made-up monsters, as large as a box gets: to page, sort and filter.
class GalleryBox : public MonsterMenuBase {
 public:
  int size = 500;
  Ref<Text> caption;
  FIELDS_OF(MonsterMenuBase, size, caption)

 private:
  void started() override {
    const auto& kinds = *game().master.dicMonster;
    // Goes through the kinds again and again until size is reached. With no kinds, i would never
    // grow, hence the check for an empty table.
    for (int i = 0; i < size && !kinds.empty();)
      for (auto kind = kinds.begin(); kind != kinds.end() && i < size; ++kind, ++i) {
        const auto monster = std::make_shared<MonsterInfo>(kind->second);
        // Spreads levels over 1 to levelMax: for i = 20 and a maximum of 50, 140 % 50 = 40 gives
        // 41.
        monster->level = 1 + i * 7 % monster->levelMax;
        monster->createDate = i;
        _DicMonster[std::to_string(i)] = monster;
      }
    SortModeSet(NowMode::MonsterBox);
    CreateMonsterList(MonsterBoxManager::MonsterBox);
    onCellTap = [this](CharacterBoxScript& cell) {
      SelectFrameMove(cell._ObjectPoint.get(), true);
      caption->text = cell._Info->name;
    };
    SelectInit();
    completeAction = [this] { SelectInit(); };
  }

  void SelectInit() override {
    SelectFrameMove(nullptr, false);
    caption->text = std::to_string(_MonsterCount) + "体";
  }
};

}  // namespace

COMPONENT(GalleryBox)
