/*
 * Starts real battles, freezes them and lays the battle's panels over them with extreme values.
 * bringTeam supplies the player's side, begin starts a battle in a given mode and stops its
 * routines, and meetBoss joins the two for a portal boss. Battle data has to be stored in
 * game().battle before begin is called. The last two screens need no battle and build their parts
 * directly.
 */
#include "game/battle_view/MapBattleManager.h"
#include "game/battle_view/MonsterNestEntrance.h"
#include "game/battle_view/boss/PortalBattleManager.h"
#include "game/battle_view/boss/PortalBossChatObject.h"
#include "game/battle_view/boss/PortalBossUIUpdater.h"
#include "game/battle_view/hud/BattleBossHudView.h"
#include "game/battle_view/hud/BattleUIUpdater.h"
#include "game/battle_view/productions/ProductionBattleMonsterJoin.h"
#include "game/core/GameManager.h"
#include "tests/game_screens/Screens.h"

// The battle, and the panels over it in a fight against a portal boss.

namespace {

using namespace Orvane;

// Gives the player five of the strongest monsters, with all battle aids and the largest numbers.
void bringTeam() {
  // The iterator is advanced before use, so the team begins with the second monster in the table.
  // For five members the table needs at least six entries.
  UserGameInfo& user = *game().user;
  const auto team = std::make_shared<DeckInfo>();
  auto kind = game().master.dicMonster->begin();
  for (DeckMember& member : team->member) {
    const auto monster = std::make_shared<MonsterInfo>((++kind)->second.clone(ACTORTYPE::MONSTER));
    // Set before the monster is stored and copied into the team, so that both places start with
    // 19999.
    monster->hp = 19999;
    user.userMonsterInfo.updateMonster(monster);
    member.initMember(*monster);
    member.setOriginMonster(*monster);
  }
  // The same id is among the items added below, so the team's healing item is in stock.
  team->heal_item_id = "503";
  user.userDeckInfo.deckList = {team};
  user.money = 99'999'999;
  for (const char* item : {"503", "602", "603", "604"})
    user.userItemInfo.addValue(*game().master.getItemInfo(item), 999);
}

// The routines are stopped before the coin and damage figures are written, otherwise a running
// battle could overwrite them.
MapBattleManager& begin(BATTLEMODE mode) {
  MapBattleManager::begin(mode);
  MapBattleManager& battle = *MapBattleManager::getInstance();
  battle.stopRoutines();  // keeps the battle in its present state
  battle.uiUpdater->_FadeImage->setEnabled(false);
  battle.uiUpdater->CoinTextUpdate(9999);
  battle.uiUpdater->DPSUpdate(999999);
  closedByItsOwner(battle.object());
  return battle;
}

// The team and boss must be in place before begin starts the battle. The retry cost of 99,900 is
// well within the 99,999,999 coins that bringTeam gives.
PortalBattleManager& meetBoss() {
  bringTeam();
  Net::Api::PortalBattleData::PortalBossDetail boss;
  boss.boss_info.enemy_id = "12000003";
  boss.boss_info.boss_level = 1;
  boss.boss_info.portal_info.name = "あいうえおかきくけこさしすせそたちつてと";
  boss.boss_info.portal_info.city = "あいうえおかきくけこさしすせそ";
  boss.boss_stat = {.remain_hp = 100, .is_find_by_oneself = true, .retry_cost = 99900};
  game().battle->setPortalBossMonster(boss);
  return *begin(BATTLEMODE::PORTALBATTLE).portalManager;
}

}  // namespace

SCREEN(NestEntrance) {
  bringTeam();
  // bringTeam leaves exactly one deck, so front() is that team. Its name holds a size tag, which
  // shows how the panel treats markup in a name.
  game().user->userDeckInfo.deckList.front()->deckname = "<size=99>あ";
  game().user->monsterNestInfo.saveNewRecordCount(9999);
  MonsterNestEntrance::open(Template("bundle:ui/ui/MonsterNestEntrance"), nullptr);
}
SCREEN(NestBattle) {
  bringTeam();
  // Level and time come before setNestBattleInfo, which takes no arguments and so can only work
  // from stored values.
  game().battle->nestChallengeLevel = 13;
  game().battle->nestChallengeTime = 5;
  game().battle->setNestBattleInfo();
  game().battle->progress.deletedEnemy = 9999;
  begin(BATTLEMODE::WAVEBATTLE);
}
SCREEN(BossBattle) {
  PortalBattleManager& boss = meetBoss();
  boss.uiUpdater->UpdateComboCount(999);
  // One very short message and one long message with a size tag, both from the same long name.
  for (const char* words : {"やあ", "<size=99>とてもながいメッセージとてもながいメッセージとても"})
    boss.chat->add(std::string("いちばんながいなまえさん: ") + words);
}
// The next two panels cover the battle's own controls.
SCREEN(BossRetry) {
  meetBoss().offerRetry();
  MapBattleManager::getInstance()->canvasManager->SetActiveBattleCanvas(false);
}
SCREEN(BossEnd) {
  meetBoss().uiUpdater->SetViewingBattleEndUI(false);
  MapBattleManager::getInstance()->canvasManager->SetActiveBattleCanvas(false);
}

// At present, no battle shows this production.
SCREEN(MonsterJoin) {
  auto& join = Template("bundle:ui/battle/BattleMonsterJoin").instantiate<ProductionBattleMonsterJoin>();
  closedByItsOwner(join.object());
  join.Init("101000010");
}
SCREEN(BossPlate) {
  Object& holder = world().create("Holder");
  closedByItsOwner(holder);
  holder.setSize({540, 960});
  holder.add<Canvas>().sortingLayer = "UIFront";
  Object& ground = holder.addChild("Ground");
  ground.setLocalPosition({-320, -600});
  ground.add<BattleBossBGView>().createBG();
  auto& plate = Template("Prefabs/NewBattle/Parts/BossHud").instantiate<BattleBossHudView>(&holder);
  plate.object().setLocalPosition({0, 300});
  plate.setBossName("いちばんながいボス");
  // The two values differ so that the bar is partly filled: 999,999 is about two thirds of
  // 1,500,000.
  plate.setBossHPBar(1'500'000, 999'999);
  Object& heal = Template("Prefabs/NewBattle/Parts/HealSetting").instantiate(&holder);
  heal.setLocalPosition({150, -300});
  // Presses the button from code, so the screen shows the state after a tap.
  heal.child("Now").get<Button>().press();
}
