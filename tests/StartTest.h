#pragma once
#include "game/base/OrvHttpSettings.h"
#include "game/core/AppManager.h"
#include "game/net/api/CreateUser.h"
#include "game/net/api/LoadSteps.h"
#include "tests/GameTest.h"
#include "tests/ServerProgram.h"

struct WithServer {
  ServerProgram server;
};

// The game with its real server, and a player who has just signed up.
class StartTest : protected WithServer, public GameTest {
 protected:
  // The server's clock runs independently, unless `serverFollowsClock` is set.
  explicit StartTest(bool serverFollowsClock = false) : GameTest(connected(server, serverFollowsClock)) {
    EXPECT_TRUE(ask<Orvane::Net::Api::CreateUser>("").success);
  }

  static Orvane::App::Options connected(const ServerProgram& server, bool serverFollowsClock = false) {
    forgetServers();
    Orvane::App::Options made = options();
    made.server = server.address();
    made.trust = server.trust();
    if (serverFollowsClock) made.clockFile = server.clockFile();
    return made;
  }
  static void forgetServers() {
    using Settings = Orvane::Net::OrvHttpSettings;
    for (std::string* base : {&Settings::api_url_base, &Settings::critical_url_base,
                              &Settings::asset_url_base, &Settings::web_url_base, &Settings::map_url_base})
      base->clear();
  }

  static void enter(const std::string& scene) { Orvane::AppManager::getInstance().changeScene(scene); }
  void arriveAt(const std::string& scene, int frames = 600) {
    player.waitFor(
        scene.c_str(), [&] { return engine::world().activeScene() == scene; }, frames);
  }
  // The value of a progress step of the player, as stored on the server.
  int stepOnServer(const std::string& name) {
    const auto steps = ask<Orvane::Net::Api::LoadSteps>();
    const int* step = steps.steps.get(name);
    return step ? *step : 0;
  }
};
