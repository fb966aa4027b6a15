/*
 * Builds the result screen of a draw and runs its sequence. SetDraw() stores the reply and locks
 * the screen, then started() turns the reply into cells and an offer to draw again. FadeIn()
 * starts present(), which opens the curtain, shows the new monsters one by one, then the notice
 * and the bonus items, and at last lifts the lock. Opening a monster's page and drawing again take
 * locks of their own on the same CanvasGroup.
 */
#include "game/gacha/UIGachaResult.h"

#include <algorithm>

#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/Belongings.h"
#include "game/core/GameManager.h"
#include "game/gacha/GachaBonusWindow.h"
#include "game/gacha/GachaDraw.h"
#include "game/gacha/GachaNotices.h"
#include "game/gacha/GachaSteps.h"
#include "game/gacha/production/GachaResultFadeEffect.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/icons/CharacterBoxScript.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/widgets/UINumber.h"

using namespace Orvane;
using Net::Api::GachaData;
using UserMonster = UIGachaResult::UserMonster;

namespace {

// One monster of the result: its cell, its name, and a mark. A new monster has its mark on the cell.
class GachaResultIcon : public Component {
 public:
  // The order has to match Icons. NONE stands for no mark, and SetIconType() doesn't look it up.
  enum IconType { NEW, REINFORCE, SOLD, PRESENT, NONE };

  Ref<Object> cell;
  Ref<Text> name;
  std::vector<Ref<Object>> Icons;  // by IconType
  FIELDS(cell, name, Icons)

  void SetIconType(IconType type) {
    if (type != NONE) Icons.at(type)->setActive(true);
  }
};

// The monster as it is in the player's box. For a monster that is not there, the master record.
const MonsterInfo* recordOf(const UserMonster& monster) {
  // An eaten monster is looked up by the uuid in composedInfo if it has one. When the box has no
  // monster under the key, the master record of the type is used, so callers must still expect
  // null.
  const std::string& key =
      monster.eaten && monster.composedInfo ? monster.composedInfo->monster_uuid : monster.monster_uuid;
  const auto owned = game().user->userMonsterInfo.getMonsterInfo(key);
  return owned ? owned.get() : game().master.getMonsterInfo(monster.monster_type);
}

bool needsNotice(const UserMonster& monster) {
  // A new monster has already had its own page in present() by the time the notice is due.
  return (monster.eaten || monster.sold) && !monster.is_new && !monster.via_present;
}

}  // namespace

COMPONENT(GachaResultIcon)
COMPONENT(UIGachaResult)

void UIGachaResult::SetDraw(const Response& reply, const GachaLayoutData& page, int sceneCount) {
  response_ = reply;
  gachaData_ = page;
  // drawAgain() hands on this number plus one. A count of 2 gives a key that ends in ":2".
  sceneCount_ = sceneCount;
  // The result screen of the last draw still exists, so this one needs a different key.
  if (sceneCount > 0) object().get<UIController>().m_screenKey += ":" + std::to_string(sceneCount);
  // Only present() releases this lock, so the screen stays locked until FadeIn() has been called
  // and its routine is through.
  presenting_ = object().get<CanvasGroup>().lock("the draw is presented");
}

void UIGachaResult::started() {
  UIPageFooter::Create(object())->SetReturnEvent([this] { ReturnGachaTop(); });
  const std::vector<UserMonster>& monsters = response_.get_monsters;
  // With three cells to a row, i / 3 picks the row: the fifth monster has i = 4 and goes to the
  // second row. Monsters beyond the last row get no cell.
  for (std::size_t i = 0; i < std::min(monsters.size(), m_contentFrame.size() * 3); ++i)
    addCell(*m_contentFrame[i / 3], monsters[i]);
  if (monsters.size() == 1) m_cells->setScale(2);
  m_presentObject->setActive(std::ranges::any_of(monsters, &UserMonster::via_present));

  const std::optional<GachaInfo>& offer = response_.gachaInfo;
  m_oneMoreButton->object().setActive(offer.has_value());
  m_haveCostNum->object().parent()->setActive(offer.has_value());
  // From here on the reply has an offer. showHeld and drawAgain() dereference it without a check.
  if (!offer) return;
  m_oneMoreButton->SetGachaInfo(*offer);
  m_oneMoreButton->onClick().add(*this, [this] { run(drawAgain()); });
  const auto showHeld = [this] { m_haveCostNum->text = UINumber::grouped(heldFor(*response_.gachaInfo)); };
  showHeld();
  belongingsReplaced.add(*this, showHeld);
  showCostIcon(*m_costIcon, *offer);
}

// When the screen is removed early, the closed curtain has to go as well.
void UIGachaResult::destroyed() {
  if (effect_) effect_->object().destroy();
}

void UIGachaResult::addCell(Object& row, const UserMonster& monster) {
  const MonsterInfo* record = recordOf(monster);
  // The row is switched on only after this check, so a monster without a record doesn't open an
  // empty row.
  if (!record) return;
  row.setActive(true);
  auto& place = Template("Prefabs/UI/Gacha/GachaResultIcon").instantiate<GachaResultIcon>(&row);
  place.name->text = record->name;
  // Eaten goes before sold when both are set.
  place.SetIconType(monster.eaten  ? GachaResultIcon::REINFORCE
                    : monster.sold ? GachaResultIcon::SOLD
                                   : GachaResultIcon::NONE);

  CharacterBoxScript& cell = CharacterBoxScript::Create(place.cell.get());
  cell.object().name = "MonsterIcon";
  cell.SetInit({}, *record, true, MonsterBoxManager::None, false);
  cell.TextSet("", false);
  if (monster.eaten || monster.sold) {
    cell.takeNoTouches();
    cell.SetBlackEffect(true);
  } else {
    cell.NewBadgeSet(monster.is_new);
    // The callback keeps a reference into response_, so its list of monsters must not change once
    // the cells exist.
    cell.SetTouchCallBack([this, &monster](CharacterBoxScript&) { showDetail(monster); });
  }
}

void UIGachaResult::showDetail(const UserMonster& monster) {
  UIMonsterDetail* page = UIMonsterDetail::Create(nullptr, 0);
  // This has to come before slide(false): without a page nothing would call slide(true), and the
  // screen would stay away.
  if (!page) return;
  slide(false);
  // A monster among the presents is loaded by its type, because it isn't in the box. For the
  // others addCell() found a record before it made the cell.
  if (monster.via_present)
    page->LoadMonster(monster.monster_type, MonsterBoxManager::None);
  else
    page->LoadMonster(*recordOf(monster), MonsterBoxManager::None);
  page->SetCallType(UIMonsterDetail::GACHA_RESULTT, monster.is_new, whileAlive([this, &monster] {
                      if (monster.via_present) unmarkAsNew(monster.monster_type);
                      slide(true);
                    }));
}

// Slides the screen away for a monster's page, and back. It also fades, because its bars
// reach beyond the layout.
void UIGachaResult::slide(bool visible) {
  CanvasGroup& group = object().get<CanvasGroup>();
  // The lock is taken when the way out starts and dropped when the way back starts, not when the
  // movement ends.
  away_ = visible ? CanvasGroup::Lock() : group.lock("a monster's page is open");
  // The page can close while the screen still slides away. Without this, two tweens would write
  // the same position and alpha.
  slide_.cancel();
  slide_ = tween(object(), visible ? 0 : 1, visible ? 1 : 0, OrvaneCommon::UIMoveTime,
                 [this, &group](float shown) {
                   // A value of 1 puts the screen at 0, 0.5 at -270 and 0 at -540. Fractions are
                   // cut off, so it moves in whole units.
                   object().setAnchoredPosition({std::trunc((shown - 1) * 540), 0});
                   group.alpha = shown;
                 });
}

void UIGachaResult::FadeIn() { run(present()); }

Step<> UIGachaResult::present() {
  const std::vector<UserMonster>& monsters = response_.get_monsters;
  const bool anyNew = std::ranges::any_of(monsters, &UserMonster::is_new);
  // The exchange empties effect_ first, so destroyed() leaves a curtain alone that is already
  // opening.
  if (effect_) std::exchange(effect_, {})->FadeIn();
  // The screen slides away once for all new monsters and comes back after the last page.
  if (anyNew) {
    slide(false);
    for (const UserMonster& monster : monsters)
      if (monster.is_new)
        co_await introduceMonster(monster.monster_type, monster.via_present, UIMonsterDetail::GACHA_NEW);
    slide(true);
  }
  if (std::ranges::any_of(monsters, needsNotice)) {
    playSE("JG-1VICTORY2");
    UIDialog* notice = monsters.size() == 1 ? SingleGachaReinfoce::open(monsters.front())
                                            : MultiGachaReinfoce::open(monsters);
    co_await answerTo(notice);
  }
  // Nothing waits for this window, so the lock goes right after it has been opened.
  GachaBonusWindow::open(response_.get_items);
  presenting_.release();
}

Step<> UIGachaResult::drawAgain() {
  // A local of the routine, so the lock lasts until drawGacha() ends, also when no new result
  // comes of it.
  const CanvasGroup::Lock lock = object().get<CanvasGroup>().lock("the next draw");
  co_await drawGacha(*response_.gachaInfo, *gachaData_, sceneCount_ + 1);
}

void UIGachaResult::ReturnGachaTop() {
  using GachaType = FooterMenu::GachaType;
  SoundManager::Instance()->seTempRelease();
  SoundManager::Instance()->BGMLoad(SoundManager::M_8MyPage1_0);
  const int category = gachaData_->category();
  // The gacha screen reads gachaType to choose its tab, so it is set before the transition.
  // Categories other than ticket and coin lead to the diamond tab.
  game().footerMenu->gachaType = category == GachaData::ticket ? GachaType::TICKET
                                 : category == GachaData::coin ? GachaType::COIN
                                                               : GachaType::DIAMOND;
  game().setUITransition(MENUTYPE::GACHA);
}
