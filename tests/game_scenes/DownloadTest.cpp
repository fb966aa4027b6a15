/*
 * Runs the download scene against a server with its own copy of the assets and checks what is
 * fetched, kept and shown. Most tests enter the scene, wait for either the home scene or an error
 * that leads to the title, and then try again, because a failure must not spoil the next attempt.
 * The faults are made by changing files on the server, stopping it, or limiting the disk. The last
 * test leaves the scenes out and drives AssetBundleManager over a connection that keeps breaking.
 * That manager is shared by the whole process, so tests clear, reset or restart it between
 * attempts.
 */
#include "game/scenes/DownloadMain.h"

#include <sys/resource.h>
#include <zlib.h>

#include "engine/draw/View.h"
#include "engine/platform/Resources.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/SystemInfo.h"
#include "game/net/api/GetServers.h"
#include "game/net/api/OrvApiStats.h"
#include "game/ui/icons/UITexutreSet.h"
#include "tests/StartTest.h"

using namespace Orvane;

namespace {

// Reads in binary mode, because a changed byte would change the checksum. A file that cannot be
// opened gives an empty string.
std::string read(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}
// Replaces the whole content and creates the file if it is missing, so it can also bring back what
// a fault has removed.
void write(const std::filesystem::path& file, const std::string& text) {
  std::ofstream(file, std::ios::binary) << text;
}

class DownloadTest : public StartTest {
 protected:
  std::string shown(const std::string& path) { return appears(path, 0).get<Text>().text; }

  // Prepares a player who has played before.
  void returning() {
    game().user->setUserStep(OrvaneCommon::USERSTEP_FirstMovie, 1);
    game().user->setTutorialStep(2);
  }
  // The message only has to begin with told. The reason appears in the output if a check in here
  // fails.
  void backToTitle(const std::string& why,
                   const std::string& told = "通信に失敗しました\nタイトル画面に戻ります") {
    SCOPED_TRACE(why);
    expectedErrors = {"Title"};  // the scene is tested elsewhere
    appears("UITextMain");
    player.wait(20);
    EXPECT_TRUE(shown("UITextMain").starts_with(told)) << shown("UITextMain");
    shot("download_error");
    player.tapPath("UIButtonOK");
    arriveAt("Title");
  }
};

}  // namespace

TEST_F(DownloadTest, ANewPlayerReadsToTheEndWhileAllIsFetched) {
  enter("Download");
  arriveAt("Download");
  appears("dltext");
  player.wait(2);
  shot("download_begin");
  EXPECT_EQ(shown("TalkWIndow/frame/headtxt"), "ソラネ");

  appears("taptext");
  player.wait(2);
  // Tries a tall, a wide and a usual window. The usual one comes last, so the rest of the test
  // runs in it.
  for (const auto& [name, width, height] :
       {std::tuple("download_tall", 540, 1170), {"download_wide", 900, 1200}, {"download_tap", 540, 960}}) {
    setView(View(static_cast<float>(width), static_cast<float>(height)));
    player.wait(1);  // until the layouts have followed the window
    shot(name, width, height);
  }
  // The text consists of two numbers of three digits with one character between them, like
  // 123/123. Equal halves mean that everything has been fetched.
  EXPECT_EQ(shown("Widgets/count").substr(0, 3), shown("Widgets/count").substr(4));
  EXPECT_EQ(static_cast<int>(world().find("bar")->size().x), DownloadMain::BarLength);
  player.wait(60);
  EXPECT_EQ(world().activeScene(), "Download") << "nobody is hurried";
  for (int page = 0; page < 5; ++page) {
    player.tapAt({0, 100});
    player.wait(5);
  }
  shot("download_prepare");
  arriveAt("MyPage");
  EXPECT_EQ(stepOnServer("Tutorial"), 2);
  EXPECT_EQ(stepOnServer("FstMovie"), 1);
  EXPECT_FALSE(game().master.dicMonster->empty());
  EXPECT_TRUE(resources().exists("bundle:monster/hinobil/hinobil", ".xml"));
  EXPECT_EQ(SystemInfo::AssetBundleVersion(), *DownloadMain::DicCRCList.get("AssetBundleVersion"));
  EXPECT_TRUE(world().find("PedometerManager"));
  // Each item's icon must carry the name from the master table, which shows that the picture
  // belonging to it was found.
  for (const auto& [id, item] : *game().master.dicItemInfo)
    EXPECT_EQ(game().GetTextureSet().GetItemIcon(item.filePath).name(), item.filePath);
  EXPECT_TRUE(game().master.dicItemCouponInfo->empty() ||
              game().master.dicItemInfo->contains(game().master.dicItemCouponInfo->begin()->first));

  player.wait(90);  // the music of the home scene is loaded too
  shot("download_home");

  // A second download fetches nothing except the list of checksums.
  for (const auto& file : std::filesystem::recursive_directory_iterator(server.own("assets") / "Android"))
    if (file.is_regular_file() && file.path().filename() != "assets.crc") std::filesystem::remove(file);
  enter("Download");
  arriveAt("Download");
  const double begin = world().time();
  player.wait(3);
  shot("download_tip");
  arriveAt("MyPage");
  // The bundles have been removed from the server, so arriving at all proves that the kept ones
  // were used.
  EXPECT_LT(world().time() - begin, 1.0);
  EXPECT_TRUE(resources().exists("bundle:monster/hinobil/hinobil", ".xml"));
}

TEST_F(DownloadTest, ANewPlayerSeesThatTheServerIsAwaited) {
  server.kill();
  enter("Download");
  arriveAt("Download");
  const auto waits = [] { return game().state.isConnect; };
  player.waitFor("the indicator", waits, 60);
  player.wait(200);
  EXPECT_TRUE(world().find("Connecting(Clone)/Notice")) << "the player is told why it takes so long";
  shot("download_cut_off");
  shot("download_waits");
  // The scene goes on by itself once the server is back; the player has nothing to confirm.
  server.start();
  appears("dltext");
  EXPECT_FALSE(waits());
}

TEST_F(DownloadTest, FaultsOfTheAssetServerLeadToTheTitleAndTheNextTryWorks) {
  returning();
  const std::filesystem::path assets = server.own("assets") / "Android", list = assets / "assets.crc";
  std::filesystem::path bundle, manifest;
  // File names end in a checksum that changes with the content, so the files are found by the
  // beginning of their names.
  for (const auto& file : std::filesystem::recursive_directory_iterator(assets)) {
    if (file.path().filename().string().starts_with("hinobil_")) bundle = file;
    if (file.path().filename().string().starts_with("Android_")) manifest = file;
  }
  const std::string goodList = read(list), goodBundle = read(bundle);
  // Start of the bundle's line in the list. Such a line holds the name, a tab, the checksum and a
  // line break, and one of the faults cuts out exactly this line.
  const std::size_t line = goodList.find("monster/hinobil\t");

  // Each fault is a function that runs only when its turn comes, on files that have been restored
  // since the one before.
  const std::vector<std::pair<const char*, std::function<void()>>> faults = {
      {"a damaged bundle", [&] { write(bundle, std::string(goodBundle).replace(200, 1, "?")); }},
      {"a bundle that was cut off", [&] { write(bundle, goodBundle.substr(0, 300)); }},
      {"a missing bundle", [&] { std::filesystem::remove(bundle); }},
      {"a bundle without a checksum",
       [&] { write(list, std::string(goodList).erase(line, goodList.find('\n', line) + 1 - line)); }},
      {"a list with a line without a tab", [&] { write(list, goodList + "oops\n"); }},
      {"a list that names a bundle twice", [&] { write(list, goodList + "monster/hinobil\t1\n"); }},
      {"no list", [&] { std::filesystem::remove(list); }},
      {"no manifest", [&] { std::filesystem::remove(manifest); }},
  };
  for (const auto& [name, spoil] : faults) {
    // Without this, bundles kept from an earlier round would be used and a fault in the server's
    // file would go unnoticed.
    AssetBundleManager::getInstance().clearCache();
    spoil();
    enter("Download");
    arriveAt("Download");
    backToTitle(name);
    // Restores the list and the bundle, but not the manifest. The fault that removes the manifest
    // therefore has to stay the last one.
    write(list, goodList);
    write(bundle, goodBundle);
  }
  // The manifest was not read beforehand, so it is copied from the build folder under the same
  // name.
  write(manifest, read(BUILD_DIR "/data/assets/Android" / manifest.filename()));
  enter("Download");
  arriveAt("MyPage");
}

TEST_F(DownloadTest, AnUpdateIsSeenWithoutARestart) {
  const Template monster("bundle:monster/hinobil/hinobil");
  returning();
  enter("Download");
  arriveAt("MyPage");
  const float before = monster.instantiate().size().x;
  // Counts the bundles kept on the device, to show later that the update has not left the old one
  // behind.
  const auto keptFiles = [] {
    return std::distance(std::filesystem::directory_iterator(SystemInfo::temporaryCachePath / "bundles"), {});
  };
  const auto kept = keptFiles();

  // Changes the figure's width, and with it the checksum of its bundle.
  const std::filesystem::path assets = server.own("assets") / "Android";
  std::string list = read(assets / "assets.crc");
  // The checksum is both the bundle's entry in the list and the end of its file name, so the
  // update has to change both.
  const std::string name = "monster/hinobil", checksum = *DownloadMain::DicCRCList.get(name);
  std::string bundle = read(assets / (name + "_" + checksum));
  // The searched text has six characters, so this is the first digit of the first size. A 9
  // becomes 8 and any other digit 9, which always changes the content but never its length.
  const std::size_t digit = bundle.find("size=\"") + 6;
  bundle[digit] = bundle[digit] == '9' ? '8' : '9';
  const auto* bytes = reinterpret_cast<const Bytef*>(bundle.data());
  // The checksum is a CRC-32 written as a decimal number. It is computed after the digit was
  // changed, or the download would reject the bundle as damaged.
  const std::string changed = std::to_string(crc32_z(0, bytes, bundle.size()));
  write(assets / (name + "_" + changed), bundle);
  write(assets / "assets.crc", list.replace(list.find(checksum), checksum.size(), changed));

  enter("Download");
  arriveAt("Download");
  arriveAt("MyPage");
  EXPECT_NE(monster.instantiate().size().x, before);
  // One bundle came and one went, so the number stays the same.
  EXPECT_EQ(keptFiles(), kept) << "the old bundle is deleted";
}

TEST_F(DownloadTest, WithoutMasterTablesNobodyEnters) {
  returning();
  // With a token that the server does not accept, the master tables cannot be read. The scene must
  // stay where it is until the player has confirmed the message.
  Net::Api::OrvApiStats::token = "another device has taken the account";
  enter("Download");
  appears("UITextMain");
  player.wait(40);
  EXPECT_EQ(world().activeScene(), "Download");
  player.tapPath("UIButtonOK");
  arriveAt("Title");
}

TEST_F(DownloadTest, ACutConnectionAndAFullDiskLoseNothing) {
  returning();
  // Writing beyond the limit raises this signal, which would end the process. When it is ignored
  // the write just fails, and the game can report it.
  std::signal(SIGXFSZ, SIG_IGN);
  rlimit before{};
  getrlimit(RLIMIT_FSIZE, &before);
  // Only the soft limit is lowered, to 1048576 bytes. The hard limit stays, so that the old value
  // can be set again below.
  const rlimit full{1 << 20, before.rlim_max};  // limits the size of files, so that the music does not fit
  setrlimit(RLIMIT_FSIZE, &full);
  enter("Download");
  arriveAt("Download");
  backToTitle("a full disk", "データを保存できませんでした。");
  setrlimit(RLIMIT_FSIZE, &before);

  // Unlike clearCache() in the other tests, reset() keeps the stored files. More than ten must
  // count as finished at once, which leaves no time to fetch them.
  AssetBundleManager::getInstance().reset();
  enter("Download");
  arriveAt("Download");
  player.waitFor(
      "what had fitted, without fetching it again",
      [] { return AssetBundleManager::getInstance().finished() > 10; }, 12);
  server.kill();
  backToTitle("a cut connection");

  server.start();
  Net::OrvHttpSettings::setServer(server.address());
  forgetServers();
  ask<Net::Api::GetServers>();
  enter("Download");
  arriveAt("MyPage", 3000);
}

TEST_F(DownloadTest, AServerThatStartsAnewIsWaitedForButNotForLong) {
  returning();
  // Starts from an empty cache and stops the server once more than ten files are there, so that
  // both cases below break off in the middle.
  const auto cutOff = [&] {
    AssetBundleManager::getInstance().clearCache();
    enter("Download");
    arriveAt("Download");
    player.waitFor("some files", [] { return AssetBundleManager::getInstance().finished() > 10; });
    server.kill();
  };
  cutOff();
  // A short absence must not bring up the error. When the server returns, the same download
  // carries on to the home scene.
  player.wait(5 * 30);
  EXPECT_FALSE(world().find("UITextMain"));
  server.start();
  arriveAt("MyPage");

  cutOff();
  backToTitle("a server that stays away, though many files have not been tried");
}

// A connection that breaks after every kilobyte, and is away for a moment each time.
class BreakingLine : public Http {
 public:
  std::string file;
  std::size_t carried = 0;
  bool isAway = true;
  void send(HttpRequest request, Done done) override {
    // The flag flips with each request. It starts as true, so the first request is served, the
    // second fails at once, the third is served, and so on.
    if (isAway = !isAway; isAway) return done({.failure = HttpReply::Failure::connection});
    std::size_t from = 0;
    HttpReply reply;
    // A value like "bytes=1000-" loses its first six characters, and the number is read up to the
    // dash, which gives 1000.
    for (const auto& [name, value] : request.headers)
      if (name == "Range") from = std::stoul(value.substr(6)), reply.headers = {{"content-range", "bytes"}};
    reply.body = file.substr(from, 1000);
    carried += reply.body.size();
    // With 10500 bytes, the piece from 9000 still ends in a failure, though its 1000 bytes arrive.
    // The one from 10000 brings the last 500 and succeeds.
    if (from + 1000 < file.size())
      reply.failure = HttpReply::Failure::connection;
    else
      reply.status = 206;
    done(std::move(reply));
  }
};

TEST_F(DownloadTest, GoesOnWhereTheLineBrokeAndKeepsItForEveryServer) {
  BreakingLine line;
  std::string checksum;
  // The prefix "hinobil_" has eight characters, and what follows it in the name is the checksum.
  for (const auto& file : std::filesystem::directory_iterator(BUILD_DIR "/data/assets/Android/monster"))
    if (const std::string name = file.path().filename(); name.starts_with("hinobil_"))
      line.file = read(file), checksum = name.substr(8);
  // Makes sure that the line breaks at least ten times.
  ASSERT_GT(line.file.size(), 10000u);
  Dispatcher frames;
  AssetBundleManager::start(line, frames, server.folder / "kept");
  AssetBundleManager& bundles = AssetBundleManager::getInstance();
  for (const char* address : {"https://localhost:1111/", "https://localhost:2222/"}) {
    bundles.reset();
    bundles.setList(address, {{"monster/hinobil", checksum}});
    bundles.lookUp({"monster/hinobil"});
    frames.settle();
    frames.run(0);
    for (bundles.load("monster/hinobil"); bundles.downloading() > 0;) frames.run(3);
    EXPECT_TRUE(bundles.isLoaded("monster/hinobil"));
    // The count is not set back between the servers. After the first it shows that no byte was
    // carried twice, after the second that the kept bundle was used without fetching anything.
    EXPECT_EQ(line.carried, line.file.size());
  }
  // Stopped here because line and frames, with which the manager was started, end with the test.
  AssetBundleManager::stop();
}
