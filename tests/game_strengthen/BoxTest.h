#pragma once
#include <random>

#include "game/monster/MonsterMenuBase.h"
#include "game/net/api/LoadUser.h"
#include "game/ui/dialogs/UIDialog.h"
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

  // Opens a screen as a player does: from home, by the n-th row of the monster menu.
  template <class Screen>
  Screen& open(int row) {
    goHome();
    footer().setTransition(MENUTYPE::MONSTERMENU);
    player.wait(20);
    tap("MenuListMonster(Clone)/Entry" + std::to_string(row));
    player.wait(10);
    return *world().findType<Screen>();
  }

  // Taps anywhere in quick succession, and sometimes presses the back key. If that leaves the screen, it is
  // opened again. In the end, the back key and OK must lead to the menu.
  void fumble(MENUTYPE screen, int touches) {
    std::mt19937 random(GTEST_FLAG_GET(random_seed));
    const auto between = [&](int low, int high) { return std::uniform_int_distribution(low, high)(random); };
    const auto left = [] { return footer().selected() == MENUTYPE::MONSTERMENU; };
    for (int i = 0; i < touches; ++i) {
      if (left()) {
        player.wait(20);
        footer().setTransition(screen);
      }
      Vec2 at{static_cast<float>(between(-260, 260)), static_cast<float>(between(-470, 300))};
      const int what = between(0, 29);
      if (what > 10) at = someButton(random).value_or(at);
      if (what == 0) player.pressKey(key::back);
      if (what == 1) player.drag(at, {-at.x, at.y}, 3);
      if (what == 2) player.drag(at, at, 34);
      if (what > 2) player.tapAt(at);
      if (between(0, 1)) player.wait(between(1, 8));
    }
    for (int i = 0; i < 30 && !left(); ++i) {
      player.wait(20);
      if (UIDialog* dialog = world().findType<UIDialog>())
        dialog->InvokeOKButton();
      else if (!left())
        player.pressKey(key::back);
    }
    player.wait(30);
    EXPECT_TRUE(left());
    EXPECT_EQ(Orvane::App::locks(), "");
  }

  // The data that the game has updated by itself must equal what the server would send.
  void expectPlayerAsLoaded() {
    const std::string booked = describe(*game().user);
    game().ResponseParse(ask<Orvane::Net::Api::LoadUser>());
    EXPECT_EQ(booked, describe(*game().user));
  }

 private:
  // A random button that can be touched, but no cell, because there are too many, and not the way out.
  static std::optional<Vec2> someButton(std::mt19937& random) {
    std::vector<Button*> buttons = Orvane::LayerSet::getLayerSet()->object().allInChildren<Button>();
    std::ranges::shuffle(buttons, random);
    for (const Button* button : buttons) {
      const Object& object = button->object();
      if (object.find<CharacterBoxScript>() || object.find<Orvane::UIButtonReturn>()) continue;
      if (!view().world().contains(object.worldPosition())) continue;
      const Object* hit = hitAt(object.worldPosition());
      if (hit && hit->findInParents<Button>() == button) return object.worldPosition();
    }
    return {};
  }

  static std::string describe(const Orvane::UserGameInfo& user) {
    std::ostringstream out;
    out << user.money << " coins, " << user.medal << " medals\n";
    for (const auto& [key, m] : user.userMonsterInfo.monsterDic) {
      const Orvane::PassiveSkillState bonus = user.userPassiveSkillInfo.getPassiveSkillState(*m);
      out << key << ' ' << m->level << ' ' << m->exp << ' ' << m->activeSkillLevel << ' ' << m->activeSkillExp
          << ' ' << m->hp << ' ' << m->attack << ' ' << bonus.attackValue << ' ' << bonus.HPValue << ' '
          << bonus.defenceValue << ' ' << bonus.attackRate << ' ' << bonus.HPRate << '\n';
    }
    std::map<std::string, int> items;  // sorted by id, because the player may have sorted them differently
    for (const auto& stack : user.userItemInfo.itemList) items[stack->itemInfo->itemID] = stack->value;
    for (const auto& [id, count] : items) out << id << "×" << count << '\n';
    for (const auto& book : user.userMonsterBookInfo.monsterBookList)
      out << book.monsterID << ' ' << book.highestLevel << '\n';
    for (const auto& team : user.userDeckInfo.deckList)
      for (const auto& member : team->member) out << member.m_monsterKey << ' ' << member.m_level << '\n';
    return out.str();
  }
};
