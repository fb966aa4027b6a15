/*
 * Plays through the monster book and the page of a single monster with scripted touches, and
 * compares the result with master data or the server's answer. Each test starts at goHome(). The
 * book tests open the book from there and ask the server what it has stored; the others create the
 * page directly, fill it with LoadMonster() and wait for ready() before they touch it.
 */
#include "engine/skeleton/Skeleton.h"
#include "game/actor/ActorDetector.h"
#include "game/data/master/MasterConvertManager2.h"
#include "game/monster/MonsterMenuBase.h"
#include "game/monster/detail/MonsterStatus.h"
#include "game/monster/detail/UIMonsterDetailBook.h"
#include "game/monster/passive/PassiveSkillIcons.h"
#include "game/net/api/LoadBook.h"
#include "game/net/api/SaveBook.h"
#include "game/ui/navigation/UIFade.h"
#include "tests/game_monster/TeamsTest.h"

namespace {
using namespace Orvane;

constexpr const char* starter = "101000010";

TEST_F(TeamsTest, TheBookShowsWhoIsKnownAndRemembersWhoWasLookedAt) {
  // These 19 and the starter make the 20 records expected at the end; none of them counts as
  // viewed yet.
  PreparedWorld(server).monsters(19).sql("UPDATE book SET viewed = 0 WHERE player = ?1");
  goHome();
  choose("モンスターずかん");
  ready<MonsterMenuBase>();
  shot("teams/book-20");
  EXPECT_EQ(textAt("Rarity5/Known") + textAt("Rarity5/Total"), "1/7");
  std::string seen;
  // The unknown kind comes first, so that seen ends as the known one, the only record that may be
  // marked as viewed.
  for (const bool known : {false, true}) {
    const auto page = cells();
    CharacterBoxScript& cell = **std::ranges::find(page, known, &CharacterBoxScript::_Get);
    // The badge marks a kind that is known but not yet looked at; the visit to its page clears it.
    EXPECT_EQ(cell._BadgeImg->activeSelf(), known);
    seen = cell._MyIntId;
    known ? hold(cell) : (tap(cell), player.tapPath("UIPageFooter(Clone)/Extra2"));
    UIMonsterDetailBook& book = ready<UIMonsterDetailBook>();
    EXPECT_EQ(book.m_notAvailable->active(), !known);
    player.drag({100, -150}, {-100, -150}, 3);
    player.tapPath("Book/Next");  // it is still sliding
    player.wait(10);
    EXPECT_EQ(book.bookState(), UIMonsterDetailBook::SKILL);
    book.StateChangeEvent();
    EXPECT_TRUE(book.m_profileDetail->active() && !book.m_skillDetail->active());
    // Changing the view must leave no offset from the slide.
    EXPECT_EQ(book.m_profileDetail->localPosition().x, 0);
    player.pressBack();
    disappears("N_UIMonsterDetail(Clone)");
    EXPECT_FALSE(cell._BadgeImg->activeSelf());
  }
  player.pressBack();
  atMonsterMenu();
  const auto call = ask<Net::Api::LoadBook>();
  EXPECT_EQ(call.user_monster_book.monsterBookList.size(), 20u);
  for (const MonsterBook& record : call.user_monster_book.monsterBookList)
    EXPECT_EQ(record.viewMonster, record.monsterID == seen);
}

TEST_F(TeamsTest, ASavedBookAddsNoKindThatThePlayerHasNotMet) {
  goHome();
  choose("モンスターずかん");
  ready<MonsterMenuBase>();
  shot("teams/book-1");
  // A copy, so the game's own data stay as they are. It claims level 30 for the starter and adds a
  // kind that the player lacks; the answer keeps level 1 and leaves that kind out.
  UserGameInfo boaster = *game().user;
  boaster.userMonsterBookInfo.monsterBookList = {
      {.monsterID = starter, .viewMonster = true, .highestLevel = 30},
      {.monsterID = "101000050", .getMonster = true, .viewMonster = true, .highestLevel = 30}};
  const auto call = ask<Net::Api::SaveBook>(boaster);
  const auto& book = call.user_monster_book.monsterBookList;
  ASSERT_EQ(book.size(), 1u);
  EXPECT_EQ(std::pair(book[0].viewMonster, book[0].highestLevel), std::pair(true, 1));
}

TEST_F(TeamsTest, ThePageOfANewMonsterRunsItsActionOnceAndKeepsTheBackKey) {
  using enum UIMonsterDetail::CALLER_TYPE;
  goHome();
  for (const auto caller :
       {GACHA_NEW, GACHA_RESULTT, BATTLE_RESULT, PRESENT_NEW, MONPSUMMON_NEW, INITGACHA}) {
    SCOPED_TRACE(caller);
    // The list outlives a page, so without this the mark set for the previous caller would still
    // count.
    MenuBadgeInfo::initNewMonsterList();
    int actions = 0;
    const Ref<UIMonsterDetail> page = UIMonsterDetail::Create(nullptr, 2);
    page->LoadMonster(starter, MonsterBoxManager::None);
    page->SetCallType(caller, true, [&actions] { ++actions; });
    ready<UIMonsterDetail>();
    // The back key must not close the page: its footer is still needed below.
    player.pressBack();
    EXPECT_EQ(MenuBadgeInfo::isNewMosnterID(starter), caller != INITGACHA);
    // Found once and tapped twice at the same point, as the first tap may already take the page
    // away; the action must still run only once.
    const Vec2 next = ScriptedPlayer::reach(ScriptedPlayer::find("UIPageFooter(Clone)/Extra1"));
    player.tapAt(next);
    player.tapAt(next);
    player.wait(20);
    EXPECT_EQ(actions, 1);
    // INITGACHA leaves its page open, so it stands last in the list and no later caller meets that
    // page.
    EXPECT_EQ(static_cast<bool>(page), caller == INITGACHA);
    EXPECT_FALSE(world().find("ScoutBack") || world().find("UIFade(Clone)") || game().state.isDialog);
  }
}

TEST_F(TeamsTest, ThePageTellsGrowthAndSkillsAndAnswersToTouches) {
  goHome();
  MonsterInfo monster = *game().master.getMonsterInfo(starter);
  monster.exp = 3;
  const int need = game().master.getActiveSkillExpInfo(1, 2)->needExp;
  const int last = game().master.getActiveSkillMAXLevel(monster.activeSkillID);
  UIMonsterDetail& page = *UIMonsterDetail::Create(nullptr, 2);
  MonsterStatus& status = *page.object().findInChildren<MonsterStatus>();
  // Integer division keeps the value below 100 until the level is reached: 299 of 300 gives 29900
  // / 300 = 99%. At the highest level no percentage is shown.
  for (const auto& [level, exp, text] :
       {std::tuple(2, need - 1, std::to_string((need - 1) * 100 / need) + "%"),
        std::tuple(last, 5, std::string())}) {
    monster.activeSkillLevel = level;
    monster.activeSkillExp = exp;
    page.LoadMonster(monster, MonsterBoxManager::None);
    EXPECT_EQ(status.m_skillExp->text, text);
  }
  // The page shows what is left, not the total: with 10 required and 3 gathered it would be 7.
  const int toNextLevel = game().master.getMonsterLevelup(monster.growType, monster.rare, 1)->exp - 3;
  EXPECT_EQ(status.m_nextexp->text, std::to_string(toNextLevel));
  ready<UIMonsterDetail>();
  player.tapAt({0, 60});
  EXPECT_EQ(page.figure()->skeletonAnimation()->current(), "st_damage");
  player.wait(8);
  // If this second tap restarted the motion, st_damage would still be running six frames later.
  player.tapAt({0, 60});
  player.wait(6);
  EXPECT_EQ(page.figure()->skeletonAnimation()->current(), "st_stand") << "it has not begun anew";

  player.tapPath("Detail/Skills");
  player.wait(8);
  const auto icons = status.m_PassiveSkillContent->allInChildren<Detail_PassiveSkillIcon>();
  ASSERT_EQ(icons.size(), 3u);
  // Pressed without lifting, because the description shows only while the finger is down.
  input().post(
      {.kind = InputEvent::Kind::press, .position = input().toScreen(icons[2]->object().worldPosition())});
  player.wait(10);
  shot("teams/detail-held");
  EXPECT_EQ(textAt("Description/Learn"), "習得Lv.30");
  EXPECT_LE(page.m_passiveSkillDescription->worldBounds().right(), 270);
  input().post({.kind = InputEvent::Kind::lift, .position = input().position()});
  player.wait(8);
  EXPECT_FALSE(page.m_passiveSkillDescription->active());
  EXPECT_TRUE(icons[2]->active()) << "the cards stay open";
}

TEST_F(TeamsTest, BannersShowWhenTheyHaveComeAndLeadOnlyToWebPages) {
  goHome();
  const std::string picture = game().master.dicBannerInfo->begin()->second.bannerImageName;
  std::string table = "monsterId\timageUrl\tlinkAddress_android\tstartDate\tendDate\n";
  // Two of the four rows are shown: the third names a picture that does not exist, and the fourth
  // ended in 2001. The mailto row has its banner, but a tap on it opens nothing.
  for (const std::string& row :
       {picture + "\thttps://example.com/a\t\t", picture + "\tmailto:a@example.com\t\t",
        std::string("none.png\t\t\t"), picture + "\t\t\t2001/01/01 00:00:00"})
    table += std::string(starter) + '\t' + row + '\n';
  ASSERT_TRUE(MasterConvertManager2::SetByMasterName("monster_banner", table));
  UIMonsterDetail::Create(nullptr, 2)->LoadMonster(starter, MonsterBoxManager::None);
  const auto shown = ready<UIMonsterDetail>().object().child("Banners").allInChildren<Button>();
  shot("teams/detail-banners");
  ASSERT_EQ(shown.size(), 2u);
  for (const Button* banner : shown) player.tapAt(banner->object().worldPosition());
  EXPECT_EQ(opened, std::vector<std::string>{"https://example.com/a"});
}

}  // namespace
