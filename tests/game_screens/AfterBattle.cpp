/*
 * Puts the pages that follow a battle, and the panels of the scout, on screen with long names and
 * large numbers. The battle pages share one path: a screen names a page member, openPage creates
 * the result view, and that page is filled from fullResult. The scout panels share openScout,
 * which hides three of its parts so that the screen can turn on the one it wants. Both helpers
 * start a new game through initGame, so player data set before them should not be relied on.
 */
#include "game/battle_view/result/BattleResultMonsterLevelUp.h"
#include "game/battle_view/result/BattleResultStageLevel.h"
#include "game/battle_view/result/NewBattleResultView.h"
#include "game/battle_view/result/PlayerRankUpDialog.h"
#include "game/core/GameManager.h"
#include "game/gacha/scout/ScoutAnimationProduction.h"
#include "game/gacha/scout/ScoutTimeManager.h"
#include "game/ui/dialogs/UIDialog.h"
#include "tests/game_screens/Screens.h"

// The result screens and the scout.

using namespace Orvane;

namespace {

// Starts from the first record, so the table must have at least one. The comparison is strict, so
// the first of several equally long names wins. The result refers into the table and lives only as
// long as that record does.
template <class Record>
const Record& withLongestName(const engine::OrderedMap<std::string, Record>& table) {
  const Record* longest = &table.begin()->second;
  for (const auto& [id, record] : table)
    if (record.name.size() > longest->name.size()) longest = &record;
  return *longest;
}

// The state is static because openPage starts a routine and returns while the page may still be
// using it. Each call empties and refills the same object, so a reference from an earlier call
// sees the new contents.
const ResultViewState& fullResult() {
  static ResultViewState state;
  state = {};
  state.newRecord = true;
  // Covers both cases at once: the first entry gains and rises from 0 to 12, the second gains 0
  // and stays at 99.
  state.playerParam = {
      999999, {.get = 99999, .before = 0, .after = 12}, {.get = 0, .before = 99, .after = 99}};
  state.accessParam = {{.get = 999, .before = 0, .after = 12}, {.get = 0, .before = 98, .after = 98}};
  for (const char* id : {"302", "499", "502", "202"})
    state.rewardParam.rewardDrop.emplace_back().reward = {
        std::make_shared<ItemInfo>(*game().master.getItemInfo(id)), "", 99};
  // The three lists end up pointing to the same ItemInfo copies, so changing an item through one
  // list changes it in the others.
  state.rewardParam.rewardFinder = state.rewardParam.rewardAttack = state.rewardParam.rewardDrop;

  game().initGame();
  auto team = std::make_shared<DeckInfo>();
  for (std::size_t place = 0; place < 4; ++place) {
    const MonsterInfo monster = withLongestName(*game().master.dicMonster).clone(ACTORTYPE::MONSTER);
    // The row below finds its monster by this key, so the dictionary key and monster_uuid must
    // both be actorGuid.
    game().user->userMonsterInfo.monsterDic[monster.actorGuid] = std::make_shared<MonsterInfo>(monster);
    team->member[place].initMember(monster);
    auto& row = state.monsterParams.emplace_back();
    row.monster_uuid = monster.actorGuid;
    row.exp_get = 999999;
    // Equal levels before and after mean no level gained, despite the large experience. The four
    // rows differ by place: with a levelMax of 50 they would show 50, 49, 48 and 47.
    row.level_before = row.level_after = monster.levelMax - static_cast<int>(place);
  }
  game().user->userDeckInfo.deckList = {team};

  for (int i = 0; i < 7; ++i) {
    auto& helper = state.helpers.emplace_back();
    helper.user_id = i;
    helper.name = "いちばんながいなまえ";
    helper.level = 100;
    helper.profilImage = "monster:101000010";
    // Helper 1 is a friend, helper 2 has a friend request, and the other five are neither.
    helper.friend_flag = i == 1;
    helper.friend_request_flag = i == 2;
  }
  return state;
}

// Takes a pointer to member, so one function serves the different pages of the view. The page is
// made active and filled before skipAnimation, and show() is run last, on a page that already has
// its data.
void openPage(Ref<ResultPage> NewBattleResultView::*which) {
  auto& view = Template("bundle:ui/battle/NewBattleResultLayer").instantiate<NewBattleResultView>();
  closedByItsOwner(view.object());
  view.m_rehearsal->setActive(false);
  view.m_mapBattleTitle->setActive(true);
  view.m_btNext->object().setActive(true);
  ResultPage& page = *(view.*which);
  page.object().setActive(true);
  page.initialize(fullResult());
  page.skipAnimation();
  page.run(page.show());
}

// Callers must activate the panel they want after this returns, since the three parts are switched
// off here.
ScoutTimeManager& openScout(const EnemyInfo& enemy) {
  game().initGame();
  auto& scout = Template("Prefabs/ScoutTime/ScoutTimeObject").instantiate<ScoutTimeManager>();
  closedByItsOwner(scout.object());
  for (Object* part : {&scout._GiftSelection->object(), &scout._FriendChangeObject->object(),
                       &scout._EnemyComment->object()})
    part->setActive(false);
  scout._enemyNamePlate->SetInit(enemy);
  return scout;
}

}  // namespace

SCREEN(TeamResult) { openPage(&NewBattleResultView::m_deckResView); }
SCREEN(MapResult) { openPage(&NewBattleResultView::m_mapBattleRes); }
SCREEN(NestResult) { openPage(&NewBattleResultView::m_nestBattleRes); }
SCREEN(PortalResult) { openPage(&NewBattleResultView::m_portalBattleRes); }
SCREEN(HelperResult) { openPage(&NewBattleResultView::m_helperResView); }
SCREEN(RankUp) {
  Object& holder = world().create("Holder");
  closedByItsOwner(holder);
  // The numbers agree with each other: 1 plus the 99 gained is 100.
  PlayerRankUpDialog::create(holder, {.get = 99, .before = 1, .after = 100});
}

SCREEN(StageLevel) {
  BattleResultStageLevel::Create(120);
  // Create's result is not used, so the object is looked up by its clone name. Renaming the prefab
  // would break this lookup.
  closedByItsOwner(*Ref(world().find("BattleResultStageLevel(Clone)")));
}
SCREEN(LevelUpBadge) {
  Object& holder = world().create("Holder");
  holder.add<Canvas>().sortingLayer = "UIFront";
  closedByItsOwner(holder);
  BattleResultMonsterLevelUp& badge = *BattleResultMonsterLevelUp::Create(holder, 1.5f);
  badge.run(badge.UpdateLabel());
}

SCREEN(ScoutLight) {
  auto& scenes =
      Template("bundle:ui/battle/ScoutAnimationProduction").instantiate<ScoutAnimationProduction>();
  closedByItsOwner(scenes.object());
  scenes._Ending->run(scenes._Ending->FastAnim());
}

SCREEN(ScoutGifts) {
  const EnemyInfo& enemy = withLongestName(*game().master.dicEnemy);
  GiftSelection& gifts = *openScout(enemy)._GiftSelection;
  UsedGiftInfo attempt(enemy, 12.5f, 100);
  // One gift of each of the four grades, added before SetInit reads the attempt.
  for (const GiftGrade grade : {COMMON, RARE, SUPERARE, CHARISMASTAR}) attempt.ADDUsedItem(grade);
  gifts.object().setActive(true);
  gifts.SetInit(attempt);
}
SCREEN(ScoutFriendHeart) {
  const EnemyInfo& enemy = withLongestName(*game().master.dicEnemy);
  FriendChangeObject& panel = *openScout(enemy)._FriendChangeObject;
  panel.object().setActive(true);
  panel.SetInit(enemy);
}
SCREEN(ScoutComment) {
  // A copy, not a reference, because the loop replaces its comment with the longest one of any
  // enemy. The master table stays as it was, and the longest name and longest comment appear
  // together.
  EnemyInfo enemy = withLongestName(*game().master.dicEnemy);
  for (const auto& [id, other] : *game().master.dicEnemy)
    if (other.pickupFlaver.size() > enemy.pickupFlaver.size()) enemy.pickupFlaver = other.pickupFlaver;
  ScoutTimeManager& scout = openScout(enemy);
  scout._EnemyComment->object().setActive(true);
  scout._EnemyComment->SetInit(enemy);
  scout._EnemyReaction->tell(enemy.name + "が仲間になった！");
}
SCREEN(ScoutDiamonds) {
  Dialog dialog;
  dialog.head("おくりもの").body(Template("Prefabs/ScoutTime/ScoutUseDiaDialog")).yes({}).no().open();
  // The body can be fetched only once open() has built it, so the dialog is kept in a variable.
  dialog.openedBody()->get<ScoutUseDiaDialog>().SetInit(FriendChangeObject::diamondQuestion, 9999999);
}
