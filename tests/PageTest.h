#pragma once
#include "engine/platform/Clock.h"
#include "engine/text/Text.h"
#include "game/base/Util.h"
#include "game/net/api/GetItemList.h"
#include "game/net/api/LoadCurrency.h"
#include "game/net/api/PresentCalls.h"
#include "tests/BadLine.h"
#include "tests/MapTest.h"
#include "tests/PreparedWorld.h"

// Plays the menus' full screens as a patient player does, with a server that follows the game's clock.
class PageTest : public HomeTest {
 protected:
  PageTest() : HomeTest(true) {}

  // Opens the screen of a menu type and waits until it accepts touches.
  Object& openPage(MENUTYPE type) {
    player.waitFor("the footer", [] { return !footer().isSliding(); });
    footer().setTransition(type);
    return onPage(type);
  }
  Object& onPage(MENUTYPE type) {
    player.waitFor(
        "the page",
        [type] {
          return footer().selected() == type && screens().size() == 1 &&
                 !screens()[0]->get<CanvasGroup>().blocked() &&
                 screens()[0]->get<Orvane::UIController>().state() == Orvane::UIController::WAIT &&
                 !game().state.isForceEvent();
        },
        600);
    player.wait(2);
    return const_cast<Object&>(*screens().at(0));
  }
  // Taps a target as soon as it can be touched.
  void tap(const std::function<const Object&()>& target) {
    for (int frames = 0;; ++frames, player.wait(1)) {
      try {
        return player.tapAt(ScriptedPlayer::reach(target()));
      } catch (const ScriptFailure&) {
        if (frames > 300) throw;
      }
    }
  }
  void tap(const std::string& path) {
    tap([&]() -> const Object& { return ScriptedPlayer::find(path); });
  }
  void tap(const Object& target) {
    tap([&]() -> const Object& { return target; });
  }

  static std::string textOf(const Object& object, const char* path) {
    return object.child(path).get<Text>().text;
  }

  static int held(const std::string& item) {
    const auto stack = game().user->userItemInfo.find(item);
    return stack ? stack->value : 0;
  }
  void expectServerAgrees() {
    const auto purse = ask<Orvane::Net::Api::LoadCurrency>();
    EXPECT_EQ(game().user->money, purse.money);
    EXPECT_EQ(game().user->medal, purse.medal);
    EXPECT_EQ(game().user->userInfo.gamePurchase, purse.currency.total);
    auto own = game().user->userItemInfo.itemList;
    std::erase_if(own, [](const auto& stack) { return stack->value == 0; });
    const auto items = ask<Orvane::Net::Api::GetItemList>().items;
    EXPECT_EQ(own.size(), items.size());
    for (const auto& stack : items)
      EXPECT_EQ(held(stack->itemInfo->itemID), stack->value) << stack->itemInfo->itemID;
  }

  BadLine network;
  // The server is down when `action` sends its call, and comes back later.
  void withoutServer(const std::function<void()>& action) {
    server.kill();
    action();
    player.wait(100);
    server.start();
  }
  void change(const std::string& statement) {
    SQLite::Database(server.folder / "state", SQLite::OPEN_READWRITE, 5000).exec(statement);
  }
  // Lets every call fail that needs this table of the server, until mend() is called.
  void spoil(const std::string& table) { change("ALTER TABLE " + table + " RENAME TO spoiled"); }
  void mend(const std::string& table) { change("ALTER TABLE spoiled RENAME TO " + table); }

  void letPass(int seconds) {
    app.frame(static_cast<float>(seconds));
    player.wait(2);
  }
  // Moves on to noon of the next day in Japan, when most of the world has the same date.
  void nextDay() { letPass(static_cast<int>(86400 + 43200 - (Orvane::Util::UnixNow() + 9 * 3600) % 86400)); }
};
