#include <vector>

#include "engine/ui/Control.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Engine.h"
#include "game/base/Flag.h"
#include "game/base/OrvaneCommon.h"
#include "game/battle/BattleManager.h"
#include "game/battle_view/BattleEndConnect.h"
#include "game/core/AppManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/MyPageUIManager.h"
#include "game/core/SceneSteps.h"
#include "game/data/master/CampaignMasters.h"
#include "game/device/UIWebViewDialog.h"
#include "game/net/api/CheckBadge.h"
#include "game/net/api/LoadUser.h"
#include "game/rewards/LoginBonusView.h"
#include "game/ui/banner/MapBannerLink.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/icons/ProfileIconFactory.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIFade.h"

// The root of the home scene, on the object "MyPageMain". Loads the player behind the curtain; then shows the
// guide, the notices, and the menu that another scene may have asked for.
class MyPageMain : public Component {
 public:
  Ref<Button> TransitionButton;  // to the map
  Ref<Orvane::UIFade> m_fadeObject;
  FIELDS(TransitionButton, m_fadeObject)

  void onClickTransitionButton();
  // Campaigns with a scenario that every player sees once.
  static std::vector<const Orvane::MasterCampaignInfo*> checkEventTutorial();
  void operations(Operations& list) override { OPERATION(onClickTransitionButton) }

 protected:
  void started() override;

 private:
  Step<> Initialize();
  Step<bool> LoadUser();
  Step<> MypageEvent();
  Step<> retryBattle();
  Step<> onInitEvent();
  Step<> onUpdateBadge();
  void onWait();
  void openFirstMenu();

  bool opensMenu_ = false, leaving_ = false;
};

using namespace Orvane;
using Net::Api::send;

COMPONENT(MyPageMain)

namespace {

bool mapSeen() { return game().user->getUserStep(OrvaneCommon::USERSTEP_FirstMap) > 0; }

}  // namespace

void MyPageMain::started() { run(Initialize()); }

Step<> MyPageMain::Initialize() {
  MapBannerLink::Enable = false;
  GameController::getInstance()->createSideUI();
  game().state.setState(StateManager::STATE::INIT);
  game().state.setMapState(StateManager::MAPSTATE::DEFAULT);
  game().layerSet = LayerSet::getLayerSet();
  Connecting_Anim::create();
  std::optional<Connecting> busy(std::in_place);
  m_fadeObject->endPosition();

  co_await checkMaster();
  const bool loaded = co_await LoadUser();
  if (!loaded) co_return;
  game().updateUIHeader();
  game().initSortObject();
  // Before the guide, because she talks about the player's monsters.
  if (MyPageUIManager* home = MyPageUIManager::getInstance()) home->MyPageMonsterLoad();
  ProfileIconFactory::Initialize();
  SoundManager::Instance()->BGMLoad(SoundManager::M_8MyPage1_0);
  co_await seconds(1);

  run(onUpdateBadge());
  const Flag faded;
  m_fadeObject->startFadeIn(faded.raise());
  co_await faded.raised();
  busy.reset();
  co_await MypageEvent();
  co_await retryBattle();
  co_await onInitEvent();
  TransitionButton->onClick.add(*this, [this] { onClickTransitionButton(); });
  TransitionButton->interactable = true;
  onWait();
  if (!opensMenu_) game().state.setState(StateManager::STATE::MYPAGE);
}

// When the player can't be loaded, there is no home: the error dialog leads to the title.
Step<bool> MyPageMain::LoadUser() {
  const auto call = send<Net::Api::LoadUser>(nullptr);
  co_await *call;
  if (call->GetResponse().success) {
    game().ResponseParse(call->GetResponse());
    game().restoreMapSpawnList();
    co_return true;
  }
  m_fadeObject->startFadeIn();
  AppManager& app = AppManager::getInstance();
  app.checkError([&app] { app.changeScene("Title"); }, {}, &call->GetResponse());
  co_return false;
}

// --- guides that are shown once

std::vector<const MasterCampaignInfo*> MyPageMain::checkEventTutorial() {
  std::vector<const MasterCampaignInfo*> told = game().master.getNowCampaignInfo();
  std::erase_if(told, [](const auto* one) { return one->scenarioFlag != 1 || one->scenarioId.empty(); });
  return told;
}

Step<> MyPageMain::MypageEvent() {
  std::vector<std::string> scenarios = {OrvaneCommon::USERSTEP_FirstMyPage};
  for (const MasterCampaignInfo* campaign : checkEventTutorial()) scenarios.push_back(campaign->scenarioId);
  bool save = false;
  for (const std::string& id : scenarios) {
    if (game().user->getUserStep(id) > 0 || !game().master.isTextAsset(id)) continue;
    Step<> telling = tellScenario(id);
    co_await telling;
    game().user->setUserStep(id, 1);
    save = true;
  }
  if (save) co_await saveSteps();
}

// Offers once to resume an interrupted battle. A battle that was already decided is reported in any case.
Step<> MyPageMain::retryBattle() {
  const std::optional<BattleSaveData> save = BattleSaveManager::BattleLoad();
  if (save && !save->CheckResultState()) {
    const Flag over;
    const auto goOn = over.raise();
    Dialog offer;
    offer.head("バトル").text("前回のバトルが途中です。\nバトルを再開しますか？").no(goOn).gone(goOn);
    offer.yes(
        [&save, goOn] { save->SetBattleData() ? AppManager::getInstance().resumeBattle(goOn) : goOn(); });
    offer.open();
    co_await over.raised();
  }
  if (const std::optional<BattleSaveData> left = BattleSaveManager::BattleLoad(); left && left->report) {
    game().battle->report = left->report;
    co_await sendBattleReport();
  } else {
    co_await sendKeptReports();
  }
  game().updateUIHeader();
  BattleSaveManager::BattleDelete();
}

Step<> MyPageMain::onInitEvent() {
  if (!mapSeen()) co_return;
  AppManager::getInstance().showLoginBonus = [](bool changesState) {
    LoginBonusView::Create(changesState, false);
  };
  {
    const Connecting busy;  // until the view shows it itself; the home would flash up for a frame
    LoginBonusView::Create(false, true);
    co_await until([] { return !LoginBonusView::isLoginBonusRunning(); });
  }
  if (!game().state.isInformation) {
    UIWebViewDialog* notices = UIWebViewDialog::createInfomation("CanvasPoint", "FrontPoint", {});
    if (notices) {
      const Flag closed;
      notices->SetAgreeButton(closed.raise());
      co_await closed.raised();
    }
  }
  game().state.isInformation = true;
}

// --- the home is open

void MyPageMain::onWait() {
  if (!mapSeen()) {
    AppManager::getInstance().sendActionLog("HOME", "First");
    TransitionButton->object().setActive(false);
    if (MyPageUIManager* home = MyPageUIManager::getInstance())
      home->SetMypageToMapTutorial([this] { onClickTransitionButton(); });
    return;
  }
  if (MyPageUIManager* home = MyPageUIManager::getInstance()) {
    home->MyPageMovePermission();
    openFirstMenu();
  }
  game().footerMenu->updateBadge(true);
  MapBannerLink::Enable = true;
}

// Opens the menu that another scene asked for, or the home itself.
void MyPageMain::openFirstMenu() {
  FooterMenu& footer = *game().footerMenu;
  const auto asked = std::exchange(game().CallUIMyPage, {});
  const bool ledAway = std::exchange(game().state.isInformationFromTransiton, false) &&
                       game().state.state == StateManager::STATE::UI;
  if (asked && asked->m_callMenuType != MENUTYPE::MYPAGE && findMenuInfo(asked->m_callMenuType)) {
    opensMenu_ = true;
    if (asked->m_callMenuType == MENUTYPE::GACHA) {
      if (asked->m_optionValue1 == "DIAMOND") footer.gachaType = CreateView::DIAMOND;
      if (asked->m_optionValue1 == "COIN") footer.gachaType = CreateView::COIN;
      if (asked->m_optionValue1 == "EVENT") footer.gachaType = CreateView::TICKET;
    }
    footer.setTransition(asked->m_callMenuType);
  } else if (ledAway) {
    // The player has followed a link of the notices to another screen, which stays open.
    opensMenu_ = true;
  } else {
    footer.setTransition(MENUTYPE::MYPAGE);
  }
}

// Sends a call only for the events that come with every reply. A failure is ignored until the next call.
Step<> MyPageMain::onUpdateBadge() {
  for (;; co_await realSeconds(OrvaneCommon::BadgeUpdateWaitTime)) {
    if (game().state.state != StateManager::STATE::MYPAGE) continue;
    const auto call = std::make_shared<Net::Api::CheckBadge>(nullptr);
    call->SetFatalErrorProcess(false);
    call->Request();
    co_await *call;
    if (game().footerMenu) game().footerMenu->updateBadge(false);
  }
}

// --- to the map

void MyPageMain::onClickTransitionButton() {
  if (std::exchange(leaving_, true)) return;
  GameController::getInstance()->savePending();  // the map loads the player anew
  playSE(tapSound);
  m_fadeObject->startFadeOut([] { AppManager::getInstance().changeScene("MainGame"); });
}
