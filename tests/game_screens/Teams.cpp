// A monster's page, the monster book, the teams and their dialogs.
#include "game/core/GameManager.h"
#include "game/monster/detail/MonsterStatus.h"
#include "game/monster/detail/UIMonsterDetail.h"
#include "game/monster/detail/UIMonsterDetailBook.h"
#include "game/monster/passive/PassiveSkillBonusView.h"
#include "game/monster/team/BattleConfig.h"
#include "game/monster/team/MonsterDeckFormation.h"
#include "game/monster/team/UITeamEdit.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/widgets/BasePanel.h"
#include "tests/GamePage.h"
#include "tests/game_screens/Screens.h"

namespace {

using namespace Orvane;

// A player with all types of monsters except the last ten, at their last level, in three teams.
UserGameInfo& collector() {
  // The reference to the user is taken after initGame, so everything below works on the player
  // that this call leaves behind.
  game().initGame();
  UserGameInfo& user = *game().user;
  user.level = 99;
  user.userMonsterMax = 500;
  for (const auto& [id, kind] : *game().master.dicMonster) {
    // Stops at 50 monsters. Types beyond that are in the master data but not in the player's box
    // or book, which BookUnknown relies on.
    if (user.userMonsterInfo.count() == 50) break;
    MonsterInfo& monster = *user.userMonsterInfo.getMonsterInfo(user.userMonsterInfo.addNewMonster(id));
    // The count already includes the new monster, so every second one is a level short: at count 7
    // it gets levelMax - 1, at count 8 levelMax. Both cases can then be seen on the pages.
    monster.level = monster.levelMax - user.userMonsterInfo.count() % 2;
    monster.activeSkillLevel = 1;
    // Assigns the three values in one step, left to right, from the same three maxima of the type.
    std::tie(monster.hp, monster.attack, monster.defence) =
        std::tie(kind.maxHP, kind.maxAttack, kind.maxDefence);
    // The third value is true below rarity 5 and false from there on, so the book holds entries of
    // both sorts.
    user.userMonsterBookInfo.updateBook({id, true, monster.rare < 5, 0, monster.level});
  }
  // Runs after the loop, when the monsters and their levels are in place.
  user.userPassiveSkillInfo.reflectionPassiveSkill();
  user.userPassiveSkillInfo.StateIDSet();
  while (user.userDeckInfo.deckList.size() < 3) user.userDeckInfo.addDeck();
  DeckInfo& team = *user.userDeckInfo.deckList[0];
  team.deckname = "ああああああああああ";
  // The slots 0 to 3 take the places 4, 13, 22 and 31 of the box, so no monster is in the team
  // twice. std::next doesn't check the end, so at least 32 monsters are needed; the loop above
  // stops at 50.
  for (int slot = 0; slot < 4; ++slot)
    team.getMember(slot)->initMember(
        *std::next(user.userMonsterInfo.monsterDic.begin(), 4 + slot * 9)->second);
  return user;
}

Object& open(const std::string& path) {
  Object& screen = Template(path).instantiate(LayerSet::getParentCanvasPoint("UIPoint"));
  screen.get<UIController>().startFadeIn();
  return screen;
}

// The Dialog is only a builder and ends with this function, while the opened body lives on for the
// caller. openedBody has to come after `open`.
Object& openBody(const char* head, const char* body, bool hideFrame) {
  Dialog dialog(UIDialog::LARGE);
  dialog.head(head).body(Template(body), hideFrame).close().open();
  return *dialog.openedBody();
}

// `place` counts from 0 in the order of the box and must stay below the number of monsters that
// collector makes.
UIMonsterDetail& ownedPage(int place) {
  const auto monster = std::next(collector().userMonsterInfo.monsterDic.begin(), place)->second;
  UIMonsterDetail& page = *UIMonsterDetail::Create(nullptr, 2);
  page.LoadMonster(*monster, MonsterBoxManager::None);
  return page;
}

// Works from an id of the master data, so the monster need not be owned. The call type is set
// after loading and makes it a book page.
UIMonsterDetail& bookPage(const std::string& id) {
  collector();
  UIMonsterDetail& page = *UIMonsterDetail::Create(nullptr, 2);
  page.LoadBookMonster(id);
  page.SetCallType(UIMonsterDetail::BOOK, false, {});
  return page;
}

void bonusCheck(PassiveSkillBonusView::BONUS_TYPE type) {
  collector();
  auto& view =
      openBody("ボーナス確認", "bundle:ui/ui/PassiveSkillBonusView", true).get<PassiveSkillBonusView>();
  // The delay lets the view start before its type is changed. `type` is captured by value, since
  // this function has returned by then.
  after(view.object(), 0.1f, [&view, type] { view.changeType(type); });
}

}  // namespace

SCREEN(MonsterDetail) { ownedPage(4); }
SCREEN(MonsterDetailSkills) {
  ownedPage(33).object().findInChildren<MonsterStatus>()->SwitchLevelSkillInfo();
}
SCREEN(MonsterDetailNew) { ownedPage(10).SetCallType(UIMonsterDetail::GACHA_NEW, true, {}); }
SCREEN(BookProfile) { bookPage("101000030"); }
// The last type in the master data is one that collector leaves out, as long as there are more
// than 50 types.
SCREEN(BookUnknown) { bookPage(std::prev(game().master.dicMonster->end())->first); }
SCREEN(BookSkills) {
  Object& page = bookPage("101000020").object();
  // The event is called by hand after 0.25, when the page has had time to start.
  after(page, 0.25f, [&page] { page.get<UIMonsterDetailBook>().StateChangeAnimationEvent(true); });
}
SCREEN(Book, MONSTERBOOK) {
  collector();
  open("Prefabs/Monster/Book/UIMOnsterBook");
}
SCREEN(TeamEdit, MONSTERTEAMEDIT) {
  collector();
  UITeamEdit& screen = open("bundle:ui/ui/UITeamEdit").get<UITeamEdit>();
  screen.setEnabled(false);  // otherwise it would ask the server
  // The setup is called by hand because the disabled component won't start by itself. It needs the
  // decks that collector has made.
  screen.InitDeckInfo();
}
SCREEN(Formation, MONSTERDECKEDIT) {
  collector();
  // Collector fills the slots 0 to 3 of the first team, so index 4 is the first one it leaves
  // alone.
  open("Prefabs/Monster/Deck/UIDeckFormation").get<MonsterDeckFormation>().SetEditMemberIndex(4);
}
SCREEN(TeamPanel) {
  // The panel is created before collector runs, because C++ evaluates the object of a call before
  // its arguments. The player is ready by the time setElementInfo is entered.
  Template("Prefabs/Monster/Deck/TeamPanel")
      .instantiate<BasePanel>(&addPage("巣"))
      .setElementInfo({}, collector().userDeckInfo.getSelectDeck());
}
SCREEN(BattleConfig) {
  // A copy, so the healing item set below doesn't change the player's own team.
  DeckInfo team = *collector().userDeckInfo.getSelectDeck();
  team.heal_item_id = "503";
  openBody("バトル設定", "bundle:ui/ui/BattleConfig", true).get<BattleConfig>().Init(team);
}
SCREEN(BonusCheck) { bonusCheck(PassiveSkillBonusView::OTHER); }
SCREEN(BonusCheckElement) { bonusCheck(PassiveSkillBonusView::ATTRIBUTE); }
SCREEN(BonusCheckRace) { bonusCheck(PassiveSkillBonusView::RACE); }
SCREEN(BonusList) {
  collector();
  openBody("ボーナス確認", "Prefabs/Monster/Deck/DeckPassiveSkillView", false);
}
SCREEN(BonusTable) {
  collector();
  openBody("ボーナス確認", "Prefabs/Monster/Deck/Dialog_PassiveList", false);
}
