#pragma once
#include "game/monster/MonsterMenuBase.h"
#include "game/net/api/LoadUser.h"
#include "tests/HomeTest.h"
#include "tests/PreparedWorld.h"

// The screens of the monster menu, for a prepared player.
class BoxTest : public HomeTest {
 protected:
  PreparedWorld prepared{server};

  void tap(const std::string& path) {
    player.tapPath(path);
    player.wait(16);
  }
  void tapCell(const CharacterBoxScript& cell) { player.tapAt(ScriptedPlayer::reach(cell.object())); }
  void back() {
    player.pressBack();
    player.wait(12);
  }

  // From home, as a player goes there: by the n-th row of the monster menu.
  template <class Screen>
  Screen& open(int row) {
    goHome();
    footer().setTransition(MENUTYPE::MONSTERMENU);
    player.wait(20);
    tap("MenuListMonster(Clone)/Entry" + std::to_string(row));
    player.wait(10);
    return *world().findType<Screen>();
  }

  template <class Call, class... Arguments>
  typename Call::Response ask(const Arguments&... arguments) {
    const auto call = Orvane::Net::Api::send<Call>(nullptr, arguments...);
    player.waitFor("the reply", [&] { return !call->isProcessing(); });
    return call->GetResponse();
  }

  // What the game has booked itself is what the server would send.
  void expectPlayerAsLoaded() {
    const std::string booked = describe(*game().user);
    game().ResponseParse(ask<Orvane::Net::Api::LoadUser>());
    EXPECT_EQ(booked, describe(*game().user));
  }

 private:
  static std::string describe(const Orvane::UserGameInfo& user) {
    std::ostringstream out;
    out << user.money << " coins, " << user.medal << " medals\n";
    for (const auto& [key, m] : user.userMonsterInfo.monsterDic) {
      const Orvane::PassiveSkillState bonus = user.userPassiveSkillInfo.getPassiveSkillState(*m);
      out << key << ' ' << m->level << ' ' << m->exp << ' ' << m->activeSkillLevel << ' ' << m->activeSkillExp
          << ' ' << m->hp << ' ' << m->attack << ' ' << bonus.attackValue << ' ' << bonus.HPValue << ' '
          << bonus.defenceValue << ' ' << bonus.attackRate << ' ' << bonus.HPRate << '\n';
    }
    for (const auto& stack : user.userItemInfo.itemList)
      out << stack->itemInfo->itemID << "×" << stack->value << '\n';
    for (const auto& book : user.userMonsterBookInfo.monsterBookList)
      out << book.monsterID << ' ' << book.highestLevel << '\n';
    for (const auto& team : user.userDeckInfo.deckList)
      for (const auto& member : team->member) out << member.m_monsterKey << ' ' << member.m_level << '\n';
    return out.str();
  }
};
