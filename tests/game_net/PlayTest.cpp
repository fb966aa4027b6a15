/*
 * Plays whole stretches of the game against the real server program, over a network that can
 * refuse calls, lose replies or be slow. ask() and updateMasters() send calls and turn frames
 * until the answer is there, so a test reads as a plain sequence. startGame() forgets the login
 * and the game state while the server keeps its own in its folder, which is how a test shows what
 * outlasts a restart. The server is declared before the network and the HTTP client, because they
 * need its port and its trust file.
 */
#include <gtest/gtest.h>

#include "engine/platform/Dispatcher.h"
#include "engine/platform/HttpCurl.h"
#include "engine/platform/Resources.h"
#include "game/base/SystemInfo.h"
#include "game/core/GameManager.h"
#include "game/data/master/MasterConvertManager2.h"
#include "game/net/MasterUpdateManager.h"
#include "game/net/api/CreateUser.h"
#include "game/net/api/LoadUser.h"
#include "game/net/api/SaveDeck.h"
#include "game/net/api/SaveSteps.h"
#include "game/net/http/OrvHttpManager.h"
#include "tests/ServerProgram.h"
#include "tests/game_net/FaultyNetwork.h"

namespace {
using namespace Orvane;
using namespace Orvane::Net;
using namespace Orvane::Net::Api;
using Fault = FaultyNetwork::Fault;

// The game without its screens, against the real server, on virtual time.
class Play : public testing::TestWithParam<std::vector<Fault>> {
 protected:
  Play() : network(server.port), http(server.trust()) {
    std::filesystem::create_directory(server.folder / "game");
    std::filesystem::copy(SOURCE_DIR "/content/text", server.folder / "game/Text",
                          std::filesystem::copy_options::recursive);
    engine::resources().addFolder(server.folder / "game");
    network.faults = GetParam();
    // The hook reads installation at each call, so a test becomes another phone by changing the
    // string.
    OrvApiHost::getTRID = [this] { return installation; };
    startGame();
  }
  ~Play() override {
    OrvHttpManager::stop();
    OrvApiHost::getTRID = nullptr;
  }

  // Acts as a restart of the application. The cleared base address makes the client ask for the
  // list of servers again.
  void startGame() {
    OrvHttpManager::stop();
    OrvHttpManager::start(http, dispatcher);
    OrvHttpSettings::api_url_base.clear();
    OrvHttpSettings::setServer("https://127.0.0.1:" + std::to_string(network.port));
    OrvApiStats::clear();
    GameManager::renew();
    game().initGame();
  }

  // Turns at most 1800 frames of 1/30 s, a minute of virtual time. A failed ASSERT leaves only
  // this function, so the caller goes on and must check the result itself, as ask() does.
  template <class Condition>
  void waitFor(Condition reached) {
    for (int frames = 0; !reached(); ++frames) {
      ASSERT_LT(frames, 30 * 60) << "nothing happens for a minute";
      dispatcher.settle();
      dispatcher.run(1.0 / 30);
    }
  }
  template <class Call, class... Arguments>
  typename Call::Response ask(const Arguments&... arguments) {
    const auto call = send<Call>(nullptr, arguments...);
    waitFor([&call] { return !call->isProcessing(); });
    EXPECT_TRUE(call->GetResponse().success) << static_cast<int>(call->GetResponse().errorcode);
    return call->GetResponse();
  }

  // The request first finds out whether there is something to fetch, and the update then fetches
  // it. Both return at once and are finished by the frames in waitFor().
  void updateMasters() {
    ASSERT_GT(MasterConvertManager2::LoadMasterSettingFromResource(), 50);
    MasterUpdateManager& update = MasterUpdateManager::getInstance();
    ASSERT_TRUE(update.init());
    ASSERT_TRUE(update.StartRequestAsync());
    EXPECT_FALSE(update.StartRequestAsync()) << "one at a time";
    waitFor([&update] { return !update.isReading(); });
    ASSERT_TRUE(update.needUpdate());
    ASSERT_TRUE(update.StartUpdateMasterAsync());
    waitFor([&update] { return !update.isUpdating(); });
    EXPECT_FALSE(update.isError());
    EXPECT_GT(SystemInfo::MasterVersion(), 0);
  }
  UserGameInfo& loadPlayer() {
    game().ResponseParse(ask<LoadUser>());
    return *game().user;
  }

  std::string installation = "a phone";
  ServerProgram server;
  FaultyNetwork network;
  engine::Dispatcher dispatcher;
  engine::HttpCurl http;
};

TEST_P(Play, APlayerIsStillThereTomorrow) {
  const auto account = ask<CreateUser>(std::string());
  // The tables come before the player, because a monster that no table knows is left out on
  // loading.
  updateMasters();
  EXPECT_GT(game().master.dicMonster->size(), 10u);

  UserGameInfo& newcomer = loadPlayer();
  ASSERT_GT(newcomer.userMonsterInfo.count(), 0);
  ASSERT_EQ(newcomer.userDeckInfo.getSelectDeck()->memberCount(), newcomer.userMonsterInfo.count());
  const std::string first = newcomer.userMonsterInfo.monsterDic.begin()->first;
  DeckInfo& team = *newcomer.userDeckInfo.getSelectDeck();
  team.deckname = "あしたのチーム";
  team.member = {};
  team.member[4].initMember(*newcomer.userMonsterInfo.getMonsterInfo(first));
  ask<SaveDeck>(newcomer);
  newcomer.setTutorialStep(2);
  ask<SaveSteps>(newcomer);

  // The server is killed without a chance to tidy up, so whatever it has confirmed must already be
  // in its state folder.
  server.kill();
  server.start();
  startGame();
  ask<DoLogin>(account.UUID);
  updateMasters();
  const UserGameInfo& player = loadPlayer();
  EXPECT_EQ(player.userInfo.userID, account.user_id);
  EXPECT_EQ(player.getTutorialStep(), 2);
  const DeckInfo& found = *player.userDeckInfo.getSelectDeck();
  EXPECT_EQ(found.deckname, "あしたのチーム");
  EXPECT_EQ(found.memberCount(), 1);
  EXPECT_EQ(found.member[4].m_monsterKey, first);

  // New accounts get consecutive numbers. Had a CreateUser whose reply was lost been carried out
  // again on its second try, it would have used up a number and the difference here would be 2.
  installation = "another phone";
  startGame();
  EXPECT_EQ(ask<CreateUser>(std::string()).user_id, account.user_id + 1) << "no call was carried out twice";
}

// On a slow line the large replies take longer than the normal time limit, but they must still arrive.
class SlowLine : public Play {};
TEST_P(SlowLine, LargeRepliesArriveBitByBit) {
  SystemInfo::setMasterVersion(0);
  ask<CreateUser>(std::string());
  network.bytesASecond = 12'000;
  const auto begun = std::chrono::steady_clock::now();
  updateMasters();
  // This is real time, since the frames' virtual time says nothing about how long the bytes take.
  EXPECT_GT(std::chrono::steady_clock::now() - begun,
            std::chrono::milliseconds(OrvHttpSettings::networkTimeout));
  EXPECT_GT(game().master.dicMonster->size(), 10u);
}
// A derived fixture is a suite of its own and does not take over the instances of Play.
INSTANTIATE_TEST_SUITE_P(Networks, SlowLine, testing::Values(std::vector{Fault::none}));

INSTANTIATE_TEST_SUITE_P(Networks, Play,
                         testing::Values(std::vector{Fault::none},
                                         std::vector{Fault::refused, Fault::replyLost, Fault::slow}));

}  // namespace
