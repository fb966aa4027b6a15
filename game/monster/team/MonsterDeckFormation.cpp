/*
 * Edits one team on a private copy of all the teams, which started() fills unless SetList() has
 * already handed over unsaved ones. A tapped slot and a tapped list monster meet in
 * MonsterAddProcess(), whichever comes first. Each edit writes to the copy through team() and ends
 * in teamChanged(), which redraws the slots and drops the selection. DoingObjectPress() writes the
 * edited team back to the player's data, and DeckSave() sends it. The exits ask isBusy() first, so
 * that one of them at most is under way.
 */
#include "game/monster/team/MonsterDeckFormation.h"

#include "game/audio_fx/SoundManager.h"
#include "game/battle/BattleDamageManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameController.h"
#include "game/monster/detail/UIMonsterDetail.h"
#include "game/monster/passive/PassiveSkillLists.h"
#include "game/monster/team/TeamMembers.h"
#include "game/monster/team/UITeamEdit.h"
#include "game/net/api/SaveDeck.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/MenuBadgeInfo.h"

using namespace Orvane;

COMPONENT(MonsterDeckFormation)

namespace {

UserDeckInfo& savedTeams() { return game().user->userDeckInfo; }

// A disabled slot gives the same key whatever m_monsterKey still holds, so BackButton() compares
// the real members and not leftovers.
std::string keyIn(const DeckMember& slot) { return slot.m_enable ? slot.m_monsterKey : ""; }

}  // namespace

void MonsterDeckFormation::operations(Operations& list) {
  OPERATION(SingleRemove)
  OPERATION(ClearObjectPress)
  OPERATION(PassiveCreate)
  OPERATION(openSortDialog)
  OPERATION(SortStart)
}

void MonsterDeckFormation::SetEditDeckIndex(int index) {
  // An index without a saved team is ignored; the index set before, 0 at first, stays.
  if (savedTeams().getDeckInfo(index)) deckIndex_ = index;
}

void MonsterDeckFormation::SetEditMemberIndex(int memberIndex) {
  // Slots run from 0 to 4. For any other number no slot is selected at the start.
  if (memberIndex >= 0 && memberIndex < teamSlots) askedSlot_ = memberIndex;
}

void MonsterDeckFormation::SetList(std::vector<DeckInfo> list, int page) {
  // As this happens before started(), that method finds the list filled and does not copy the
  // saved teams over the unsaved ones.
  changeDeckList_ = std::move(list);
  pages->_NowMonsterPage = page;
}

void MonsterDeckFormation::started() {
  if (changeDeckList_.empty())
    for (const auto& saved : savedTeams().deckList) changeDeckList_.push_back(*saved);
  // The footer has to exist before SelectInit(), which switches its detail button through
  // remember(). The asked slot comes last, because SelectInit() would clear it again.
  CreatePgFooter();
  setUpPlates();
  CreateMyMonsterList();
  showTeam();
  SelectInit();
  if (askedSlot_) ChangeMonsterNumberSet(*askedSlot_);
}

void MonsterDeckFormation::CreatePgFooter() {
  footer_ = UIPageFooter::Create(object());
  footer_->SetReturnEvent([this] { BackButton(); });
  footer_->SetExtraEvent1([this] {
    if (remembered_) TransitionMonsterDetail(*remembered_);
  });
  footer_->SetExtraLabel1(UIPageFooter::DETAIL);
  footer_->SetExtraEvent2([this] { DoingObjectPress(); });
  footer_->SetExtraLabel2(UIPageFooter::ENTER);
}

void MonsterDeckFormation::setUpPlates() {
  for (int slot = 0; const Ref<DeckMonsterPlate>& plate : _MonsterPlate) {
    // The plate's button and the icon on it share this handler, so it accepts whatever arguments
    // they pass. The slot number is captured by value, before the loop counts on.
    const auto tapped = [this, slot](auto&...) {
      playSE(tapSound);
      ChangeMonsterNumberSet(slot);
    };
    plate->button->onClick.add(tapped);
    plate->icon = DeckChangeCharBox::Create(
        plate->_IconPoint.get(), tapped, [this](DeckChangeCharBox& held) { TransitionMonsterDetail(held); });
    ++slot;
  }
}

// --- the team

std::optional<int> MonsterDeckFormation::slotOf(const std::string& key) {
  // A disabled slot never matches, even if it still holds the key.
  for (int slot = 0; slot < teamSlots; ++slot)
    if (const DeckMember& member = *team().getMember(slot); member.m_enable && member.m_monsterKey == key)
      return slot;
  return {};
}

void MonsterDeckFormation::showTeam() {
  int life = 0;
  for (int slot = 0; const Ref<DeckMonsterPlate>& plate : _MonsterPlate) {
    plate->SetInit(memberOf(*team().getMember(slot++)));
    life += plate->_HitPoint;
  }
  _HPText->text = std::to_string(life);
  _TapText->text = std::to_string(BattleDamageManager::CalcTapDamage());
  markMembers();
}

// The common end of adding, removing and clearing. Dropping the selection here means that the next
// tap starts a new choice instead of repeating the last edit.
void MonsterDeckFormation::teamChanged() {
  showTeam();
  SelectInit();
  footer_->SetEnableExtraButton2(team().memberCount() > 0);
}

void MonsterDeckFormation::ChangeMonsterNumberSet(int slot) {
  if (selectedMonster_) return MonsterAddProcess(selectedMonster_->key(), slot);
  // Hides both marks first. Otherwise a move from a filled slot to an empty one would leave the
  // frame on the old slot.
  SelectInit();
  selectedSlot_ = slot;
  DeckMonsterPlate& plate = *_MonsterPlate.at(slot);
  const bool occupied = plate._MonsterPlate->activeSelf();
  Object& mark = occupied ? *_SelectFrame : *_ButtonChoose;
  mark.setParent(&plate.object());
  mark.setActive(true);
  // An empty slot has no monster to show, so the detail button stays off, as SelectInit() left it.
  if (occupied) remember(plate.icon.get());
}

void MonsterDeckFormation::SelectMyMonster(DeckChangeCharBox& cell) {
  // A second tap on the selected monster changes nothing and makes no sound.
  if (selectedMonster_.get() == &cell) return;
  playSE(tapSound);
  if (selectedSlot_) return MonsterAddProcess(cell.key(), *selectedSlot_);
  selectedMonster_ = cell;
  remember(&cell);
  pages->SelectFrameMove(cell.cell()._ObjectPoint.get(), true);
}

// Puts a monster into a slot. If it was in the team already, its old slot becomes empty. The monster that was
// in the new slot leaves the team.
void MonsterDeckFormation::MonsterAddProcess(std::string key, int slot) {
  // The old slot is emptied before the new one is filled. A monster that goes from slot 1 to slot
  // 3 leaves slot 1 empty; one that is put into slot 3 again is cleared and refilled there. In the
  // reverse order that second case would end with an empty slot.
  if (const auto before = slotOf(key)) *team().getMember(*before) = {};
  team().getMember(slot)->initMember(*monsters_[key]);
  teamChanged();
  Object& icon = *_MonsterPlate.at(slot)->_IconPoint;
  // Two quick changes of one slot would otherwise leave two animations working on the same scale.
  cancelTweens(icon);
  icon.setScale(0.6f);
  scaleTo(icon, 1, 0.25f).ease(Ease::outBack);
}

void MonsterDeckFormation::SingleRemove() {
  // A selected list monster is looked up in the team; if it is not a member, there is nothing to
  // remove. Without one, the selected slot counts.
  const auto slot = selectedMonster_ ? slotOf(selectedMonster_->key()) : selectedSlot_;
  if (!slot || !team().getMember(*slot)->m_enable) return;
  playSE("SE-31CANCEL");
  *team().getMember(*slot) = {};
  teamChanged();
}

// Empties the team. Its name and settings are reset as well; only the heal item stays.
void MonsterDeckFormation::ClearObjectPress() {
  playSE("SE-31CANCEL");
  DeckInfo cleared;
  cleared.heal_item_id = team().heal_item_id;
  team() = cleared;
  teamChanged();
}

void MonsterDeckFormation::SelectInit() {
  selectedSlot_.reset();
  selectedMonster_ = nullptr;
  remember(nullptr);
  _SelectFrame->setActive(false);
  _ButtonChoose->setActive(false);
  pages->SelectFrameMove(nullptr, false);
}

void MonsterDeckFormation::remember(DeckChangeCharBox* cell) {
  // The reference and the button change together, so the button is enabled just while there is a
  // monster to open.
  remembered_ = cell;
  footer_->SetEnableExtraButton1(cell != nullptr);
}

// --- the ways out

// Also true when the screen is locked: a second finger may have pressed a button before the first
// one locked the screen.
bool MonsterDeckFormation::isBusy() const {
  return object().get<CanvasGroup>().blocked() || nowDialogMode_ || game().state.isDialog;
}

void MonsterDeckFormation::DoingObjectPress() {
  if (isBusy()) return;
  // teamChanged() disables the button for an empty team, but it has not run yet if the team was
  // already empty when the screen opened.
  if (team().memberCount() == 0) {
    Dialog().head("警告").text("最低１体入れる必要があります").close().open();
    return;
  }
  // The lock is kept in a member so that it lasts while DeckSave() waits. The team must be in the
  // player's data before that call, because the request is made from *game().user.
  leaving_ = object().get<CanvasGroup>().lock("saving the team");
  *savedTeams().getDeckInfo(deckIndex_) = team();
  run(DeckSave());
}

// Saves the team and goes back to the team screen, also after a failure: that screen loads the
// teams from the server.
Step<> MonsterDeckFormation::DeckSave() {
  const auto call = Net::Api::send<Net::Api::SaveDeck>(nullptr, *game().user);
  co_await replyTo(call);
  if (call->GetResponse().success) co_return leave();
  AppManager::getInstance().checkError(whileAlive([this] { leave(); }), {}, &call->GetResponse());
}

void MonsterDeckFormation::BackButton() {
  if (isBusy()) return;
  // Compares slot by slot, so order counts: members A, B against a saved B, A already differ in
  // slot 0, and the player is asked.
  if (std::ranges::equal(team().member, savedTeams().getDeckInfo(deckIndex_)->member, {}, keyIn, keyIn))
    return leave();
  Dialog()
      .head("警告")
      .text("変更は保存されませんがよろしいですか？")
      .yes(whileAlive([this] { leave(); }))
      .no()
      .locks(object().get<CanvasGroup>())
      .open();
}

void MonsterDeckFormation::leave() {
  // BackButton() comes here without a lock. After a save, this lock takes the place of the one
  // from DoingObjectPress().
  leaving_ = object().get<CanvasGroup>().lock("leaving the formation");
  MenuBadgeInfo::initNewMonsterList();
  // The callback carries a copy of the index, so it does not depend on this screen when the next
  // one is shown.
  game().setUITransition(MENUTYPE::MONSTERTEAMEDIT, [index = deckIndex_](Object& screen) {
    screen.get<UITeamEdit>().SetSelectDeckIndex(index);
  });
}

// Opens a monster's page. This screen is closed; the page keeps the unsaved teams and opens the screen again.
void MonsterDeckFormation::TransitionMonsterDetail(DeckChangeCharBox& cell) {
  // A busy screen and a page that could not be created both end as null and leave everything as it
  // is.
  UIMonsterDetail* page = isBusy() ? nullptr : UIMonsterDetail::Create(object().parent(), 2);
  if (!page) return;
  page->LoadMonster(*cell.cell()._Info, MonsterBoxManager::DeckChengeCollect);
  page->SetKeepDeckData(deckIndex_, changeDeckList_, pages->_NowMonsterPage);
  GameController::getInstance()->preparExcuteUIController({});
}

void MonsterDeckFormation::PassiveCreate() {
  if (isBusy()) return;
  playSE(tapSound);
  Dialog dialog(UIDialog::LARGE);
  // The body can be reached only after the dialog has opened, so the team's index is set last.
  if (dialog.head("ボーナス確認").body(_Dialog_PassiveList).close().locks(object().get<CanvasGroup>()).open())
    dialog.openedBody()->get<DeckPassiveSkillView>().deckIndex = deckIndex_;
}
