/*
 * Runs the trophy screen from loading to leaving. started() wires the buttons and launches Init,
 * which fetches the trophies unless a status was set beforehand, fills the lists, and plays the
 * celebrations one after another. The status in response_trophy is shared by the loading, the
 * celebrations and the count dialog. Init, receiveAll and ShowGetTrophyList each lock the canvas
 * group for as long as they run.
 */
#include "game/rewards/UITrophy.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/Belongings.h"
#include "game/core/GameManager.h"
#include "game/rewards/TrophyDialogs.h"
#include "game/rewards/TrophyProduction.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"

using namespace Orvane;
using namespace Net::Api;

COMPONENT(UITrophy)

namespace {

void BackButtonEvent() { game().setUITransition(MENUTYPE::MAINMENU); }

}  // namespace

void UITrophy::started() {
  UIPageFooter::Create(object())->SetReturnEvent(BackButtonEvent);
  m_showTraphyCount->object().toLast();  // both buttons are in front of the footer
  m_allReceive->object().toLast();
  m_allReceive->onClick.add(*this, [this] { run(receiveAll()); });
  m_showTraphyCount->onClick.add(*this, [this] { run(ShowGetTrophyList()); });
  for (const bool achieved : {false, true})
    (achieved ? m_tabAcheved : m_tabNoAcheved)->onClick.add(*this, [this, achieved] {
      playSE(tapSound);
      showTab(achieved);
    });
  m_tabController->SetTabActive(0);
  run(Init());
}

Step<> UITrophy::Init() {
  const CanvasGroup::Lock lock = cg().lock("opening the trophies");
  // Stays true when the status was set beforehand, because then nothing has to be reloaded.
  bool m_rewardReflect_Success = true;
  {
    // Goes out of scope before the dialogs below, so the indicator doesn't stay up while the
    // player reads them.
    const Connecting busy;
    if (!response_trophy.success) m_rewardReflect_Success = co_await GetTrophyList();
    if (response_trophy.success) co_await m_achieveListManager->CreateTrophyList(&response_trophy);
  }
  if (!response_trophy.success) {
    co_await failureShown(&response_trophy);
    co_return BackButtonEvent();
  }

  if (!response_trophy.new_trophy.empty()) {
    co_await TrophyProduction::Create(TrophyProduction::GOLD);
    co_await showNewTrophies(response_trophy.new_trophy);
  }
  m_badge->setActive(m_achieveListManager->GetNewAchieve());
  m_allReceive->interactable = m_achieveListManager->hasRewards();
  game().setUIProcessing(false);
  // A failed trophy call has already left above, so false here means that only the purse and items
  // could not be reloaded. The rewards were granted, but the game's figures are out of date, hence
  // the return to the title.
  if (m_rewardReflect_Success) co_return;

  const Ref<UIDialog> notice =
      Dialog()
          .head("報酬受け取り")
          .text("通信エラーが発生した為、タイトルに戻ります\n報酬は正常に付与されています。")
          .open();
  co_await answerTo(notice);
  AppManager::getInstance().changeTitleScene();
}

// Returns false when the player's currencies and items could not be loaded afterwards.
Step<bool> UITrophy::GetTrophyList() {
  const auto call = send<TrophyStatus>(nullptr, true, true, 0);
  co_await *call;
  response_trophy = call->GetResponse();
  if (!response_trophy.success) co_return false;
  // The passive skills are updated after the trophies are stored, and the purse is reloaded only
  // when the trophy call succeeded.
  game().user->userTrophyInfo = UserData::convertUserTrophyFromAPI(response_trophy.have_trophy);
  game().user->userPassiveSkillInfo.updateTrophyPassiveSkill();
  const OrvApiBase::APIResponseBase refreshed = co_await reloadPurseAndItems();
  co_return refreshed.success;
}

void UITrophy::showTab(bool achieved) {
  m_achieveListManager->ChangeAchieveTab(achieved);
  m_tabController->SetTabActive(achieved ? 1 : 0);
  m_typeController->EnableNewAchieveTypeBadge(achieved);
}

Step<> UITrophy::receiveAll() {
  const CanvasGroup::Lock lock = cg().lock("the trophies' rewards");
  m_allReceive->interactable = false;
  co_await m_achieveListManager->ReceiveAllReward();
}

Step<> UITrophy::ShowGetTrophyList() {
  const CanvasGroup::Lock lock = cg().lock("counting trophies");
  playSE(tapSound);
  co_await showTrophyCounts(response_trophy.have_trophy);
}
