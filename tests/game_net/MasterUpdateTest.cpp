/*
 * Tests the update of the game's master tables from a server reply. The fixture registers two
 * tables, one read into a dictionary and one into a list, and runs whole updates: request, reply,
 * then frames until the manager is done. The version stored after an update decides what the next
 * request asks for, so the tests follow it from one update to the next.
 */
#include "game/net/MasterUpdateManager.h"

#include <zlib.h>

#include "engine/platform/Base64.h"
#include "game/base/SystemInfo.h"
#include "game/data/master/MasterConvertManager2.h"
#include "tests/game_net/NetTest.h"

namespace {
using namespace Orvane;

// Packs a table the way the reply carries it: compressed by zlib, then as Base64. The buffer has
// the largest size possible, and compress sets size to the bytes really used, so the rest is cut
// off.
std::string sent(const std::string& text) {
  uLongf size = compressBound(text.size());
  std::string packed(size, '\0');
  compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(text.data()),
           text.size());
  return engine::toBase64(std::string_view(packed).substr(0, size));
}

class MasterUpdate : public NetTest {
 protected:
  void SetUp() override {
    NetTest::SetUp();
    // Replaces the registered tables, so a reply can fill just these two, and the test knows their
    // columns.
    MasterConvertManager2::MASTER_INFOS = {
        {"levels",
         "",
         "",
         "",
         "dicUserLevelTable",
         "MasterUserLevelTable",
         {{"id", "level", "DIC"}, {"need", "needExp", ""}}},
        {"words", "", "", "", "illigalString", "string", {{"word", "-", "LIST"}}}};
  }

  // Runs an update and returns the address that was requested.
  std::string update(const engine::Json& tables, std::int64_t version) {
    MasterUpdateManager& manager = MasterUpdateManager::getInstance();
    EXPECT_TRUE(manager.init());
    EXPECT_TRUE(manager.StartRequestAsync());
    EXPECT_FALSE(manager.init()) << "an update is under way";
    const std::string url = http.calls.at(0).request.url;
    answer(
        engine::Json()
            .set("Status", 0)
            .set(
                "ApiResponse",
                engine::Json().set("errorcode", 0).set("master_list", tables).set("last_check_time", version))
            .dump());
    EXPECT_FALSE(manager.isReading());
    // With an empty list there is nothing to convert, so the second step does not start.
    EXPECT_EQ(manager.StartUpdateMasterAsync(), !tables.object().empty());
    while (manager.isUpdating()) {
      // Conversion needs both: the dispatcher finishes its waiting work, and the frame lets the
      // manager go on.
      dispatcher.settle();
      frame();
    }
    // Drops the query, so the tests can compare how the path ends.
    return url.substr(0, url.find('?'));
  }
  static engine::Json table(const std::string& text) {
    return engine::Json().set("version", 1).set("text", text);
  }

  static const MasterGameInfo& master() { return game().master; }
};

TEST_F(MasterUpdate, OneBadTableLeavesTheOthers) {
  const std::string first = update(engine::Json(engine::Json::Object()), 30);
  EXPECT_TRUE(first.ends_with("/masters/client/0"));
  EXPECT_EQ(SystemInfo::MasterVersion(), 0) << "nothing came, nothing changed";

  // The unknown table is passed over, "many" is no number and spoils the levels, and the words
  // load in spite of the byte order mark before their heading. The version still moves on to 40.
  update(engine::Json()
             .set("unheard-of", table(sent("a\tb\n1\t2\n")))
             .set("levels", table(sent("id\tneed\n1\tmany\n")))
             .set("words", table(sent("\xEF\xBB\xBFword\nばか\n"))),
         40);
  EXPECT_TRUE(MasterUpdateManager::getInstance().isError());
  EXPECT_FALSE(master().dicUserLevelTable.isFilled());
  EXPECT_EQ(*master().illigalString, std::vector<std::string>{"ばか"});
  EXPECT_EQ(SystemInfo::MasterVersion(), 40);

  // Twelve Base64 characters are nine bytes: they decode well, but the zlib stream breaks off. The
  // other sample is not Base64 at all.
  const std::string cut = sent("id\tneed\n1\t9\n").substr(0, 12);
  for (const std::string& damaged : {std::string("§"), cut}) {
    update(engine::Json().set("words", table(damaged)).set("levels", table(sent("id\tneed\n1\t9\n"))), 50);
    EXPECT_TRUE(MasterUpdateManager::getInstance().isError());
    // The levels in this reply are intact, yet they must not be taken over either.
    EXPECT_FALSE(master().dicUserLevelTable.isFilled()) << "a damaged reply ends the update";
    EXPECT_EQ(SystemInfo::MasterVersion(), 40) << "so that the next one asks for the same again";
  }

  // The request starts from 40, the last version that was kept, and the same levels now arrive.
  EXPECT_TRUE(
      update(engine::Json().set("levels", table(sent("id\tneed\n1\t9\n"))), 50).ends_with("/client/40"));
  EXPECT_FALSE(MasterUpdateManager::getInstance().isError());
  EXPECT_EQ(master().getUserLevelTable(1)->needExp, 9);
}

}  // namespace
