/*
 * Gives tests a player at home and a second account, with short cuts for opening screens and
 * reading their texts. The constructor makes both accounts; a call for the second one logs in as
 * him and then back as the player, so the touches that follow still act for the player.
 */
#pragma once
#include "engine/platform/Preferences.h"
#include "game/base/OrvaneCommon.h"
#include "game/net/api/DoLogin.h"
#include "tests/PreparedWorld.h"
#include "tests/WithDialogs.h"

// A player at home who plays by touch, and a second account on the same server for calls in between.
class Social : public WithDialogs<HomeTest> {
 protected:
  Social() {
    pictures = "social/";
    // The SQL after each creation works on the account just made, so each pair has to stay
    // together.
    otherLogin_ = ask<Orvane::Net::Api::CreateUser>("").UUID;
    other = PreparedWorld(server)
                .sql("UPDATE players SET name = ?2, comment = ?3 WHERE id = ?1", "<size=9>はな",
                     "いっしょに歩こう！")
                .player;
    login_ = ask<Orvane::Net::Api::CreateUser>("").UUID;
    Preferences::current().set(Orvane::OrvaneCommon::UUIDPrefsKey, login_);
    me = PreparedWorld(server).sql("UPDATE players SET name = ?2 WHERE id = ?1", "そら").player;
  }

  template <class Call, class... Arguments>
  typename Call::Response otherAsks(const Arguments&... arguments) {
    EXPECT_TRUE(ask<Orvane::Net::Api::DoLogin>(otherLogin_).success);
    const auto reply = ask<Call>(arguments...);
    EXPECT_TRUE(ask<Orvane::Net::Api::DoLogin>(login_).success);
    return reply;
  }

  void open(MENUTYPE menu, const std::string& screen) {
    game().setUITransition(menu);
    at(screen);
  }
  void at(const std::string& screen) {
    appears(screen + "(Clone)");
    player.wait(30);
  }
  static bool reads(const std::string& path, const std::string& words) {
    // An object must exist at the path, so wait for its screen first.
    return textsOf(*world().find(path)).find(words) != std::string::npos;
  }

  std::int64_t me = 0, other = 0;

 private:
  std::string login_, otherLogin_;
};
