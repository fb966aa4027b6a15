/*
 * Builds the notices for monsters that were composed or sold. The static open functions create a
 * dialog and hand the monsters to the component in its body, which adds a row for each from a
 * prefab. The large notice first merges composed monsters of the same kind and then lists composed
 * and sold ones in separate sections. Both notices use the same row, which shows either the gain
 * in levels or the proceeds of the sale.
 */
#include "game/gacha/GachaNotices.h"

#include <algorithm>

#include "engine/ui/Slider.h"
#include "game/core/GameManager.h"
#include "game/gacha/PrizeIcons.h"
#include "game/ui/dialogs/UIDialog.h"

using namespace Orvane;
using Net::Api::MonsterData;
using UserMonster = Net::Api::UserData::UserMonster;

namespace {

// Level and skill level before and after, each with a gauge that shows the gain in a brighter colour.
class GachaReinforceInfo : public Component {
 public:
  Ref<Text> m_beforeLv, m_afterLv, m_addExpLv, m_beforeSkillLv, m_afterSkillLv, m_addExpSkillLv;
  Ref<Slider> m_beforeSliderLv, m_afterSliderLv, m_beforeSliderSkillLv, m_afterSliderSkillLv;
  FIELDS(m_beforeLv, m_afterLv, m_addExpLv, m_beforeSliderLv, m_afterSliderLv, m_beforeSkillLv,
         m_afterSkillLv, m_addExpSkillLv, m_beforeSliderSkillLv, m_afterSliderSkillLv)

  void SetReinforceData(const MonsterData::GetExp& gain) {
    m_beforeLv->text = std::to_string(gain.level_before);
    m_afterLv->text = std::to_string(gain.level_after);
    m_addExpLv->text = "+" + std::to_string(gain.exp_get);
    m_beforeSkillLv->text = std::to_string(gain.askill_level_before);
    m_afterSkillLv->text = std::to_string(gain.askill_level_after);
    m_addExpSkillLv->text = "+" + std::to_string(gain.askill_exp_get);

    const MasterGameInfo& master = game().master;
    const MonsterInfo* monster = master.getMonsterInfo(gain.monster_id);
    // Without the monster's record the texts are already right, but the gauges stay as they were.
    if (!monster) return;
    // Both level gauges are measured against the experience of the level reached, so they share
    // one scale.
    const auto* level = master.getMonsterLevelup(monster->growType, monster->rare, gain.level_after);
    // After a rise in level the old experience belongs to a lower level, so this gauge starts at
    // 0. Level 4 to 5 with 30 of 100 afterwards gives 0 and 0.3; staying on a level and going from
    // 20 to 50 gives 0.2 and 0.5.
    fill(*m_beforeSliderLv, gain.level_after > gain.level_before ? 0 : gain.exp_before,
         level ? level->exp : 0);
    fill(*m_afterSliderLv, gain.exp_after, level ? level->exp : 0);
    const auto* skill = master.getActiveSkillInfo(monster->activeSkillID);
    // The skill follows the same rule. A missing skill or step makes the needed amount 0, which
    // empties both gauges.
    const auto* step =
        skill ? master.getActiveSkillExpInfo(skill->expTableID, gain.askill_level_after) : nullptr;
    fill(*m_beforeSliderSkillLv,
         gain.askill_level_after > gain.askill_level_before ? 0 : gain.askill_exp_before,
         step ? step->needExp : 0);
    fill(*m_afterSliderSkillLv, gain.askill_exp_after, step ? step->needExp : 0);
  }

 private:
  static void fill(Slider& gauge, int exp, int needed) {
    // The check avoids a division by zero, and the casts keep the fraction that an integer
    // division would lose.
    gauge.set(needed > 0 ? static_cast<float>(exp) / static_cast<float>(needed) : 0);
  }
};

class GachaSoldInfo : public Component {
 public:
  Ref<Text> m_moneyNum, m_medalNum;
  FIELDS(m_moneyNum, m_medalNum)

  void SetSoldData(const MonsterData::SoldResult& sale) {
    m_moneyNum->text = std::to_string(sale.money_get);
    m_medalNum->text = std::to_string(sale.medal_get);
    // Hides the parent, so whatever stands beside the number in it goes too when there are no
    // medals.
    m_medalNum->object().parent()->setActive(sale.medal_get > 0);
  }
};

// A row of the notices: the monster, and what it brought.
class GachaResultMonsterStatus : public Component {
 public:
  Ref<Object> m_iconParent;
  Ref<GachaReinforceInfo> m_reinforceInfo;
  Ref<GachaSoldInfo> m_soldInfo;
  FIELDS(m_iconParent, m_reinforceInfo, m_soldInfo)

  void show(const UserMonster& monster) {
    createMonsterIcon(*m_iconParent, monster.monster_type);
    m_reinforceInfo->object().setActive(monster.eaten);
    // Eaten wins over sold, so a row never shows both parts.
    m_soldInfo->object().setActive(monster.sold && !monster.eaten);
    if (monster.composedInfo) m_reinforceInfo->SetReinforceData(*monster.composedInfo);
    if (monster.soldInfo) m_soldInfo->SetSoldData(*monster.soldInfo);
  }
};

}  // namespace

COMPONENT(GachaReinforceInfo)
COMPONENT(GachaSoldInfo)
COMPONENT(GachaResultMonsterStatus)
COMPONENT(SingleGachaReinfoce)
COMPONENT(MultiGachaReinfoce)

// --- one monster

UIDialog* SingleGachaReinfoce::open(const UserMonster& monster, std::function<void()> closed,
                                    std::string head) {
  if (head.empty()) head = monster.eaten ? "モンスター合成" : "モンスター売却";
  Dialog notice;
  UIDialog* dialog = notice.head(head)
                         .body(Template("Prefabs/UI/Gacha/SingleGachaReinforce"))
                         .close(std::move(closed))
                         .open();
  // The body can be filled only when the dialog has opened; otherwise the caller gets null.
  if (dialog) notice.openedBody()->get<SingleGachaReinfoce>().SetStatus(monster);
  return dialog;
}

void SingleGachaReinfoce::SetStatus(const UserMonster& monster) {
  // Each call adds another row, so a dialog's body should be filled once.
  m_infoPrefab.instantiate<GachaResultMonsterStatus>(parent.get()).show(monster);
  description->text = monster.eaten  ? "すでに持っているモンスターは合成されました"
                      : monster.sold ? "レベルが最大のモンスターは引取られました"
                                     : "";
}

// Copies the fields that the row and the description use, so both kinds of monster share one way
// of display.
void SingleGachaReinfoce::SetStatus(const PickupMonster& monster) {
  UserMonster received;
  received.monster_type = monster.monster_id;
  received.eaten = monster.eaten;
  received.sold = monster.sold;
  received.composedInfo = monster.composedInfo;
  received.soldInfo = monster.soldInfo;
  SetStatus(received);
}

// --- several

UIDialog* MultiGachaReinfoce::open(const std::vector<UserMonster>& monsters, std::function<void()> closed) {
  Dialog notice(UIDialog::LARGE);
  UIDialog* dialog = notice.head("モンスター合成・売却")
                         .body(Template("Prefabs/UI/Gacha/MultiGachaReinforce"))
                         .close(std::move(closed))
                         .open();
  if (dialog) notice.openedBody()->get<MultiGachaReinfoce>().SetStatus(monsters);
  return dialog;
}

std::vector<UserMonster> MultiGachaReinfoce::composedOf(const std::vector<UserMonster>& monsters) {
  std::vector<UserMonster> composed;
  for (const UserMonster& monster : monsters) {
    // An entry without composedInfo has no gain to add up and is dropped.
    if (!monster.eaten || !monster.composedInfo) continue;
    const auto earlier = std::ranges::find(composed, monster.monster_type, &UserMonster::monster_type);
    if (earlier == composed.end()) {
      // The first of its kind is copied whole, which keeps its values from before; the later ones
      // change only the sums and the state after.
      composed.push_back(monster);
      continue;
    }
    MonsterData::GetExp& sum = *earlier->composedInfo;
    const MonsterData::GetExp& more = *monster.composedInfo;
    // Gains add up while levels and experience after are overwritten, so the input must be in the
    // order in which the monsters were composed. Level 3 to 4 with 50, then 4 to 5 with 70,
    // becomes 3 to 5 with 120.
    sum.exp_get += more.exp_get;
    sum.exp_after = more.exp_after;
    sum.level_after = more.level_after;
    sum.askill_exp_get += more.askill_exp_get;
    sum.askill_exp_after = more.askill_exp_after;
    sum.askill_level_after = more.askill_level_after;
  }
  return composed;
}

void MultiGachaReinfoce::SetStatus(const std::vector<UserMonster>& monsters) {
  const std::vector<UserMonster> composed = composedOf(monsters);
  std::vector<UserMonster> sold = monsters;
  // Sold monsters are not merged: two of a kind give two rows.
  std::erase_if(sold, [](const UserMonster& monster) { return monster.eaten || !monster.sold; });
  addSection("すでに持っているモンスターは合成されます", false, composed);
  // The line's image is wanted only as a divider, so it is shown when a composed section stands
  // above.
  addSection("レベルが最大のモンスターは売却されます", !composed.empty(), sold);
}

void MultiGachaReinfoce::addSection(const char* heading, bool ruled,
                                    const std::vector<UserMonster>& monsters) {
  // An empty section adds no heading either.
  if (monsters.empty()) return;
  const Object& line = m_linePrefab.instantiate(m_parent.get());
  // The prefab must contain an Image and a Text, as both results are used without a check.
  line.findInChildren<Image>(true)->setEnabled(ruled);
  line.findInChildren<Text>(true)->text = heading;
  for (const UserMonster& monster : monsters)
    m_infoPrefab.instantiate<GachaResultMonsterStatus>(m_parent.get()).show(monster);
}
