/*
 * Builds the rows of a bonus list over several frames. The totals for all monsters, for each
 * element and for each race are first collected into one flat list. The virtual dataAllocation
 * then splits it into an active and an inactive part, and the rows are made from the active part
 * first. The team's version replaces only the note and this split, so that the bonuses useful to
 * its members lead the list.
 */
#include "game/monster/passive/PassiveSkillLists.h"

#include "engine/draw/Image.h"
#include "game/base/Numbers.h"
#include "game/core/GameManager.h"
#include "game/monster/team/TeamMembers.h"
#include "game/ui/icons/UITexutreSet.h"

namespace Orvane {
namespace {

using Bonus = AllPassiveSkillView::PassiveSkillParam;
using List = AllPassiveSkillView::List;

// Making the rows in portions keeps a long list from holding up a single frame.
constexpr std::size_t rowsAFrame = 10;

class PassiveSkillViewItem : public Component {
 public:
  Ref<Image> m_skillTitleBG;
  Ref<Text> m_skillTitle, m_skillParam;
  FIELDS(m_skillTitleBG, m_skillTitle, m_skillParam)

  void SetData(const Bonus& data, bool unget) {
    m_skillTitle->text = data.name;
    m_skillParam->text =
        data.isRate ? fmt::format("＋{:.2f}％", data.value) : "＋" + shortDecimal(data.value);
    m_skillTitleBG->sprite =
        game().GetTextureSet().GetCommonTexture(data.isRate ? "pl_team_bonus_b" : "pl_team_bonus_a");
    // An inactive row halves the colour that its text has at the moment, so 0.8 becomes 0.4. A
    // second call on the same row would darken it again; build calls this once for each new row.
    if (!unget) return;
    const Color bright = m_skillParam->color;
    m_skillParam->color = {bright.r / 2, bright.g / 2, bright.b / 2, 1};
  }
};

// Turns one group of totals into entries and skips IDs that are 0 or have no record. A null group
// adds nothing. Speed and tap totals are not collected here.
void collect(const PassiveSkillState* state, List& list) {
  if (!state) return;
  const auto add = [&list](int id, auto value, bool isRate) {
    if (const auto* record = id ? game().master.getPassiveSkillStateInfo(id) : nullptr)
      list.push_back(
          {record->name, static_cast<float>(value), isRate, static_cast<PASSIVESKILL_TYPE>(record->type),
           static_cast<ACTOR_ATTRIBUTE>(record->attribute), static_cast<ACTOR_RACE>(record->race)});
  };
  add(state->HPValueID, state->HPValue, false);
  add(state->HPRateID, state->HPRate, true);
  add(state->attackValueID, state->attackValue, false);
  add(state->attackRateID, state->attackRate, true);
  add(state->defenceValueID, state->defenceValue, false);
  add(state->defenceRateID, state->defenceRate, true);
}

List DataCreate() {
  const UserPassiveSkillInfo& totals = game().user->userPassiveSkillInfo;
  List list;
  collect(&totals.allState, list);
  for (int element = 1; element < static_cast<int>(ACTOR_ATTRIBUTE::ACTOR_ATTRIBUTE_NUM); ++element)
    collect(totals.getStateAttr(element), list);
  for (int race = 1; race < static_cast<int>(ACTOR_RACE::ACTOR_RACE_NUM); ++race)
    collect(totals.getStateRace(race), list);
  return list;
}

// Sorts by type, then element, race and value. Descending turns round the type alone: types 2 and
// 5 become -2 and -5, so 5 comes first, while the other keys still rise. The group is taken by
// value, so the caller's list keeps its order.
void appendSorted(List& to, List group, bool descending) {
  std::ranges::stable_sort(group, {}, [descending](const Bonus& one) {
    return std::tuple(static_cast<int>(one.type) * (descending ? -1 : 1), one.attr, one.race, one.value);
  });
  to.insert(to.end(), group.begin(), group.end());
}

}  // namespace

COMPONENT(AllPassiveSkillView)
COMPONENT(DeckPassiveSkillView)
COMPONENT(PassiveSkillViewItem)

Step<> AllPassiveSkillView::build() {
  CanvasGroup* dialog = object().findInParents<CanvasGroup>();
  // The lock is a local of the coroutine and so lasts through each wait until build ends. Without
  // a surrounding dialog it stays empty.
  CanvasGroup::Lock lock;
  if (dialog) lock = dialog->lock("the list of bonuses");
  dataAllocation(DataCreate());
  SetNotes();
  const std::size_t active = m_activePassivelist.size();
  // One index runs through both lists. With 12 active and 5 inactive entries, i = 12 reads the
  // first inactive one and dims it.
  for (std::size_t i = 0; i < active + m_inactivePassivelist.size(); ++i) {
    m_itemOrigin.instantiate<PassiveSkillViewItem>(rows.get())
        .SetData(i < active ? m_activePassivelist[i] : m_inactivePassivelist[i - active], i >= active);
    // With 25 rows the work pauses after the 10th and the 20th.
    if ((i + 1) % rowsAFrame == 0) co_await nextFrame();
  }
  co_await nextFrame();
}

void AllPassiveSkillView::SetNotes() { m_text->text = "現在所持しているボーナス一覧です。"; }

// Zero counts as not owned. Within each part the entries keep the order in which DataCreate
// collected them.
void AllPassiveSkillView::dataAllocation(const List& all) {
  for (const Bonus& bonus : all)
    (bonus.value > 0 ? m_activePassivelist : m_inactivePassivelist).push_back(bonus);
}

void DeckPassiveSkillView::SetNotes() { m_text->text = "チームに適用されているボーナスの一覧です。"; }

void DeckPassiveSkillView::dataAllocation(const List& all) {
  // Places without a monster are skipped. If the team is not found, the list stays empty and no
  // bonus for an element or race counts as helpful.
  std::vector<std::shared_ptr<MonsterInfo>> members;
  if (const auto team = game().user->userDeckInfo.getDeckInfo(deckIndex))
    for (const DeckMember& member : team->member)
      if (auto monster = memberOf(member)) members.push_back(std::move(monster));

  List forAll, forMembers, forOthers, noneForAll, noneForSome;
  for (const Bonus& bonus : all) {
    const bool general = bonus.type == PASSIVESKILL_TYPE::ALL || bonus.type == PASSIVESKILL_TYPE::TAP;
    // One member with the right element or the right race is enough.
    const bool helps = std::ranges::any_of(members, [&bonus](const auto& monster) {
      return monster->attribute == bonus.attr || monster->race == static_cast<int>(bonus.race);
    });
    // A bonus that the player owns but no member can use goes to forOthers, which is listed among
    // the inactive ones and so appears dark.
    if (bonus.value > 0)
      (general ? forAll : helps ? forMembers : forOthers).push_back(bonus);
    else
      (general ? noneForAll : noneForSome).push_back(bonus);
  }
  // The order of these calls is the order on the screen. Owned bonuses that help nobody in the
  // team lead the inactive part, before those with no value.
  appendSorted(m_activePassivelist, forAll, true);
  appendSorted(m_activePassivelist, forMembers, false);
  appendSorted(m_inactivePassivelist, forOthers, false);
  appendSorted(m_inactivePassivelist, noneForAll, true);
  appendSorted(m_inactivePassivelist, noneForSome, false);
}

}  // namespace Orvane
