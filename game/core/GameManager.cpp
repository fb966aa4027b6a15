#include "game/core/GameManager.h"

#include "game/base/SystemInfo.h"
#include "game/base/Util.h"
#include "game/battle/BattleManager.h"
#include "game/core/AppManager.h"
#include "game/data/SortObject.h"
#include "game/data/player/UserGameInfoSerialize.h"
#include "game/net/api/LoadUser.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/HeaderMenu.h"

namespace Orvane {
namespace {
std::unique_ptr<GameManager> instance;
}

GameManager::GameManager() : textures_(std::make_unique<UITexutreSet>()) {
  battle = std::make_shared<BattleManager>();
}
GameManager::~GameManager() = default;

GameManager& GameManager::getInstance() {
  if (!instance) renew();
  return *instance;
}
GameData& gameData() { return game(); }

void GameManager::renew() {
  instance.reset(new GameManager);
  SystemInfo::restart();
}

void GameManager::initGame() {
  if (user) return;
  user = std::make_shared<UserGameInfo>();
  user->initUserData(false);
}

void GameManager::initSortObject() {
  if (!sortObject_) sortObject_ = std::make_unique<SortObject>();
}

void GameManager::restoreMapSpawnList() {
  MapSpawnList& list = user->mapSpawnList;
  bool changed = false;
  if (!list.isStartSpawn && !(UserGameInfoSerialize::loadMapSpawnList() && list.isStartSpawn)) {
    // The last spawn is set to long ago, so that the first monsters appear at once.
    list = {};
    list.init(minimumDate, Util::inJapan(user->lastRareAttacked), Util::inJapan(user->lastNestAttacked));
    changed = true;
  }
  if (list.repair(user->level) || changed) UserGameInfoSerialize::saveMapSpawnList();
}

// The order matters: teams need the monster box; passive skills need the monster book, the trophies and
// `user`.
void GameManager::ResponseParse(const Net::Api::LoadUserResponse& response) {
  using Net::Api::UserData;
  const auto loaded = UserData::convertUserGameInfoFromAPI(response.user_info);
  loaded->userInfo = UserData::convertUserInfoFromAPI(response.profil);
  loaded->userMonsterInfo = UserData::convertMonsterInfoFromAPI(response.monsters);
  loaded->userDeckInfo =
      UserData::convertDeckInfoFromAPI(response.decks, loaded->userMonsterInfo, response.selected_decks);
  loaded->userMonsterBookInfo = response.user_monster_book;
  loaded->userInfo.gamePurchase = response.currency.total;
  loaded->userItemInfo.itemList = UserData::convertUserItemFromAPI(response.items);
  loaded->userTrophyInfo = UserData::convertUserTrophyFromAPI(response.trophy);
  loaded->monsterNestInfo = UserData::convertMonstersNestRecordFromAPI(response.nest_my_record);
  user = loaded;
  user->userPassiveSkillInfo.reflectionPassiveSkill();
  user->userPassiveSkillInfo.StateIDSet();
}

void GameManager::initMapGame() {
  state.setState(StateManager::STATE::INIT);
  state.setMapState(StateManager::MAPSTATE::DEFAULT);
  state.isConnect = state.isDialog = state.isUIProcessing = false;
  initSortObject();
}

// --- menus

void GameManager::setUITransition(MENUTYPE menutype, std::function<void(engine::Object&)> action,
                                  bool bChangeForce) {
  if (footerMenu) footerMenu->setTransition(menutype, std::move(action), bChangeForce);
}

void GameManager::setUITransitionMainScene() {
  const std::string& scene = AppManager::getInstance().getActiveScene();
  if (scene == "MyPage") setUITransition(MENUTYPE::MYPAGE);
  if (scene == "MainGame") setUITransition(MENUTYPE::MAP);
}

MenuBadgeInfo& GameManager::badge() { return footerMenu->menuBadgeInfo; }

void GameManager::updateUIHeader() {
  if (!headerMenu || !user) return;
  HeaderMenu& header = *headerMenu;
  header.setUserRank(user->level);
  header.setUserRankExpBar(user->nextexp, user->exp);
  header.setHaveDiamond(user->userInfo.gamePurchase);
  header.setHaveCoin(user->money);
  header.setAccessLevel(user->portalAccessLevel);
  const auto* level = master.getPortalAccessLevelInfo(user->portalAccessLevel);
  header.setAccessLevelGauge(level ? level->PortalAccessLvExp : 0, user->portalAccessLevelExp);
}

}  // namespace Orvane
