/*
 * Plays the way from the logo over the title and the sign-up to the download scene, and what can
 * interrupt it: refused names, a full device, a moved account, notices that keep players out and a
 * dead server. The fixture runs one server and one game, and can end the game and start it again
 * on a named device, whose folder keeps the account in between. Small helpers such as tapStart(),
 * agreeToAll() and typeName() each expect the screen that the one before leaves behind, and
 * signUp() chains them. What the server has stored is asked through its interface or read from its
 * database.
 */
#include <SQLiteCpp/SQLiteCpp.h>

#include <fstream>
#include <memory>
#include <sstream>

#include "engine/platform/Location.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/InputField.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/SystemInfo.h"
#include "game/core/AppManager.h"
#include "game/core/OrvaneKey.h"
#include "game/net/api/LoadProfil.h"
#include "game/net/api/OrvApiStats.h"
#include "game/net/api/SetPassword.h"
#include "game/scenes/SignupMain.h"
#include "game/scenes/StateFolder.h"
#include "game/social/accounts/TwitterManager.h"
#include "tests/StartTest.h"

// From the first start of the game to the download, with the real server. Everything is tapped and typed as a
// player would do it.

namespace {

using namespace Orvane;

// A device without free space: write() reports failure, so whatever has to be stored is refused.
// Tests put it in place with Preferences::use() and later replace it with a working one.
struct FullDevice : Preferences {
  bool write(const std::string&) override { return false; }
};

// The order of the bases matters. WithServer is constructed first, because device() needs the
// server's address and certificate for the options given to GameTest, and it is destroyed last, so
// the game ends before its server.
class StartRoadTest : protected WithServer, public GameTest {
 protected:
  StartRoadTest() : GameTest(device("phone")) {}

  App::Options device(const std::string& name) const { return device(name, server); }
  App::Options device(const std::string& name, const ServerProgram& at) const {
    App::Options made = options("Logo");
    made.server = at.address();
    made.trust = at.trust();
    // The name of the device is the name of its folder. The same name finds the account of the
    // last run again, another name is an empty device.
    made.state = server.folder / name;
    return made;
  }
  // Ends the game and starts it again, on this device or on another one.
  void startGame(const std::string& onDevice = "phone") { startGame(onDevice, server); }
  // The old game must be gone before the new one starts, because a state folder in use can't be
  // opened a second time. The new game is built in the same place in memory, so app keeps naming
  // the running one.
  void startGame(const std::string& onDevice, const ServerProgram& at) {
    std::destroy_at(&app);
    std::construct_at(&app, device(onDevice, at));
    player.wait(2);
  }

  void arriveAt(const char* scene) {
    // 900 frames are 30 seconds of play, which leaves time for loading and for answers from the
    // server.
    player.waitFor(
        scene, [scene] { return world().activeScene() == scene; }, 900);
    player.wait(8);  // until the curtain is open
  }
  void tapStart() {
    arriveAt("Title");
    player.tapPath("TitleMain/Start");
  }
  static bool titleIsIdle() { return game().state.CanQuitAppInTitle(); }

  void answerPage(const std::string& question, const char* button) {
    // Both pages use the same dialog, so the question's text tells which one is open. The 15
    // frames before the tap let it finish opening, and those after it let it close.
    player.waitFor(
        question.c_str(), [&question] { return shows(question); }, 900);
    player.wait(15);
    player.tapPath(std::string("UIWebViewDialog(Clone)/window/") + button);
    player.wait(15);
  }
  void agreeToAll() {
    answerPage("利用規約に同意しますか？", "Yes");
    answerPage("プライバシーポリシーに同意しますか？", "Yes");
  }
  void typeName(const std::string& name) {
    player.wait(15);
    player.tapPath("NameInput(Clone)/Name");
    player.type(name);
  }
  InputField& nameField() { return appears("NameInput(Clone)/Name", 30).get<InputField>(); }
  // Needs a device without an account, since the title asks for consent and a name only then. It
  // returns in the download scene, when the account exists on both sides.
  void signUp(const std::string& name) {
    tapStart();
    agreeToAll();
    typeName(name);
    player.tapPath("UIButtonOK");
    answer(name);
    arriveAt("Download");
  }
  // Hides the inherited ask() and adds the check for success. The check does not end the test, so
  // the caller receives the reply even if it failed.
  template <class Call, class... Arguments>
  auto ask(Arguments... arguments) {
    const auto reply = GameTest::ask<Call>(arguments...);
    EXPECT_TRUE(reply.success);
    return reply;
  }

  // Replaces the whole file, so earlier notices are gone, and an empty text withdraws them. The
  // temporary stream is closed when the statement ends, before the game can ask.
  void announce(const std::string& lines) const { std::ofstream(server.folder / "announcements") << lines; }
  // The device has one folder for each server. Here it knows only one.
  std::filesystem::path keptFolder() const {
    // Takes the first folder and skips plain files. With accounts for two servers the choice would
    // be arbitrary, so it must be called while there is just one.
    for (const auto& entry : std::filesystem::directory_iterator(server.folder / "phone"))
      if (entry.is_directory()) return entry.path();
    throw std::runtime_error("nothing is kept");
  }
  std::string kept(const char* file) const {
    std::ostringstream text;
    text << std::ifstream(keptFolder() / file).rdbuf();
    return text.str();
  }
};

TEST_F(StartRoadTest, ANewPlayerGetsAnAccountAndKeepsIt) {
  const double begin = world().time();
  shot("logo");
  // Leaves something behind from an earlier player. Creating the account has to remove it, which
  // is checked after the sign-up.
  Preferences::current().set("BattleReports", "of a player whose account file was deleted");
  arriveAt("Title");
  EXPECT_LT(world().time() - begin, 2) << "the logo shows for a second, and the report takes a moment";
  shot("title");
  player.pressBack();
  answer("アプリケーション終了", "", "window/UIButtonCancel");

  tapStart();
  player.wait(5);
  shot("title_tapped");
  // The start is already under way, so the back key must not bring up the question whether to
  // quit.
  player.pressKey(key::back);
  player.wait(10);
  EXPECT_FALSE(shows("アプリケーション終了"));
  answerPage("利用規約に同意しますか？", "No");
  EXPECT_TRUE(titleIsIdle());
  tapStart();
  answerPage("利用規約に同意しますか？", "Yes");
  answerPage("プライバシーポリシーに同意しますか？", "No");
  EXPECT_TRUE(titleIsIdle());
  // Both pages have been refused once by now, and neither attempt may have created an account.
  EXPECT_EQ(UserInfo::GetUUID(), "");

  tapStart();
  player.waitFor("terms", [] { return shows("利用規約に同意しますか？"); });
  player.wait(20);
  shot("terms");
  agreeToAll();

  // The input field accepts no emoji and no line breaks. A text that is no valid name is refused.
  player.wait(15);
  shot("signup");
  typeName("\U0001F468\u200d\U0001F469\u2665\u3164\n");
  player.wait(10);
  EXPECT_EQ(nameField().text(), "");
  // These are an empty name, blanks, a letter followed by a separate combining mark, and 13
  // letters. A name of 12 letters is accepted in a later test, so 13 is the first length that is
  // too long.
  for (const char* name : {"", "   ", "か\u3099", "あいうえおかきくけこさしす"}) {
    SCOPED_TRACE(name);
    typeName(name);
    player.tapPath("UIButtonOK");
    answer("不正な名前です。");
    nameField().setText("");
  }
  // Only the server knows the forbidden words. The account is there by then, and gets its name later.
  typeName("しねまのひと");
  player.tapPath("UIButtonOK");
  answer("しねまのひと");
  player.waitFor("the refusal", [] { return shows("べつの名前にしてください"); });
  player.wait(15);
  shot("signup_refused");
  answer("べつの名前にしてください");
  EXPECT_EQ(nameField().text(), "しねまのひと");
  // Leaves the sign-up while the account exists without a name. The second attempt has to name
  // this same account; the count of nameless players at the end would otherwise find the first
  // one.
  player.tapPath("UIButtonCancel");
  player.wait(15);
  EXPECT_TRUE(titleIsIdle());
  tapStart();
  agreeToAll();
  player.wait(15);
  nameField().setText("");
  // The wide and the normal space in front must be cut off. The question and the field afterwards
  // show the bare name.
  typeName("\u3000 ソラのともだち");
  player.wait(5);
  shot("signup_name");
  player.tapPath("UIButtonOK");
  player.wait(15);
  shot("signup_check");
  answer("ソラのともだち", "", "window/UIButtonCancel");
  EXPECT_EQ(nameField().text(), "ソラのともだち");
  player.tapPath("UIButtonOK");
  answer("ソラのともだち");
  player.wait(30);
  arriveAt("Download");

  EXPECT_TRUE(SignupMain::isNewPlayer);
  EXPECT_FALSE(Preferences::current().has("BattleReports"));
  const std::string uuid = UserInfo::GetUUID();
  ASSERT_FALSE(uuid.empty());
  // The preferences may be read without revealing the account, so the key has to be missing there
  // and present in the separate account file.
  EXPECT_EQ(kept("preferences.json").find(uuid), std::string::npos) << "the account's key is a secret";
  EXPECT_NE(kept("account").find(uuid), std::string::npos);
  const auto profile = ask<Net::Api::LoadProfil>().profil;
  EXPECT_EQ(profile.name, "ソラのともだち");
  EXPECT_EQ(SQLite::Database(server.folder / "state")
                .execAndGet("SELECT count(*) FROM players WHERE name = ''")
                .getInt(),
            0);

  const GeoPoint place{34.9857, 135.7588};
  Location::instance().setPlace(place);
  // The restart on the same device shows that the account was stored. The title now leads straight
  // to the download, without consent or name, and the server reports the same user.
  startGame();
  EXPECT_EQ(Location::instance().place(), place) << "a desktop does not move between two plays";
  tapStart();
  arriveAt("Download");
  EXPECT_EQ(Location::instance().status(), Location::Status::running) << "the map will ask";
  EXPECT_EQ(ask<Net::Api::LoadProfil>().profil.user_id, profile.user_id);
}

TEST_F(StartRoadTest, EachServerHasAnAccountOfItsOwnOnTheDevice) {
  signUp("たびびと");
  const std::string first = UserInfo::GetUUID();
  EXPECT_THROW(StateFolder(server.folder / "phone", server.address(), server.trust()), std::runtime_error)
      << "nobody else plays with this account meanwhile";

  // The folder as it was when all servers shared one account. The next start connects to another server.
  std::destroy_at(&app);
  // Moves the files from the server's own folder up into the device's folder. The first server's
  // certificate is put beside them, so the old files belong to that server and not to the one used
  // next.
  for (const auto& entry : std::filesystem::directory_iterator(keptFolder()))
    std::filesystem::rename(entry.path(), server.folder / "phone" / entry.path().filename());
  std::filesystem::copy(server.trust(), server.folder / "phone/server.pem");
  const ServerProgram other;
  // startGame() can't be used here, because it would destroy the game a second time. The second
  // server needs to outlive this game, which is ended by the startGame() below.
  std::construct_at(&app, device("phone", other));
  player.wait(2);
  EXPECT_EQ(UserInfo::GetUUID(), "");
  signUp("おきゃくさん");

  // Back on the first server, its old key must be found again, although the device has since
  // signed up on another one.
  startGame();
  EXPECT_EQ(UserInfo::GetUUID(), first);
  tapStart();
  arriveAt("Download");
  EXPECT_EQ(ask<Net::Api::LoadProfil>().profil.name, "たびびと");
}

TEST_F(StartRoadTest, AnAccountThatCannotBeKeptIsNoAccount) {
  Preferences::use(std::make_unique<FullDevice>());
  Preferences::current().set("BattleReports", "of a player whose account file was deleted");
  tapStart();
  agreeToAll();
  typeName("たびびと");
  player.tapPath("UIButtonOK");
  answer("たびびと");
  player.waitFor("the reason", [] { return shows("アカウントを保存できませんでした。"); });
  EXPECT_EQ(UserInfo::GetUUID(), "")
      << "it has to wait until the old player's fights are gone from the device";
  // With a working store the same dialog can be confirmed again. The name field is still open
  // behind the message, so no new start from the title is needed.
  Preferences::use(std::make_unique<Preferences>());
  answer("アカウントを保存できませんでした。");
  player.tapPath("UIButtonOK");
  answer("たびびと");
  arriveAt("Download");
}

TEST_F(StartRoadTest, AnAccountMovesToAnotherDevice) {
  signUp("たびびと");
  const std::int64_t id = Net::Api::OrvApiStats::userid;
  ask<Net::Api::SetPassword>(std::string("himitsu88"));

  startGame("new phone");
  const auto transfer = [this](const std::string& typedId, const std::string& password) {
    player.tapPath("TitleMain/Transfer");
    player.wait(15);
    player.tapPath("DataMigrationInputDialog(Clone)/UserID");
    player.type(typedId);
    player.tapPath("DataMigrationInputDialog(Clone)/Password");
    player.type(password);
    player.wait(5);
    shot("transfer");
    player.tapPath("UIPopupDialog_Medium(Clone)/window/UIButtonOK");
  };
  std::string digits = std::to_string(id);
  // The dialog wants twelve digits, so the number is filled with zeros in front: 42 would become
  // 000000000042.
  digits.insert(0, 12 - digits.size(), '0');

  arriveAt("Title");
  // Each of these is wrong in its form: passwords of 7 and 14 letters, an ID of 11 digits, and one
  // with a letter. They get a different message than the well-formed but wrong password below.
  for (const auto& [typedId, password] : {std::pair(digits, "himitsu"),
                                          {digits, "himitsuhimitsu"},
                                          {digits.substr(1), "himitsu88"},
                                          {"12345678901x", "himitsu88"}}) {
    SCOPED_TRACE(typedId + " " + password);
    transfer(typedId, password);
    answer("入力された情報が不正です");
    EXPECT_TRUE(titleIsIdle());
  }
  transfer(digits, "himitsu89");
  answer("通信に失敗しました");
  EXPECT_TRUE(titleIsIdle());
  EXPECT_EQ(UserInfo::GetUUID(), "");
  Preferences::use(std::make_unique<FullDevice>());
  // The password is right, but the account can't be stored. The same ID and password must work
  // again afterwards, so the failed attempt may not use up the transfer.
  transfer(digits, "himitsu88");
  answer("アカウントを保存できませんでした。");
  EXPECT_TRUE(titleIsIdle());
  Preferences::use(std::make_unique<Preferences>());
  Preferences::current().set(OrvaneCommon::USERMIGRATIONPrefsKey, 1);
  game().user->level = 30;  // level of the player who used this device before
  transfer(digits, "himitsu88");
  player.waitFor("the news", [] { return shows("アカウント引継ぎが完了しました"); });
  EXPECT_FALSE(Preferences::current().has(OrvaneCommon::USERMIGRATIONPrefsKey)) << "the game may end now";
  EXPECT_EQ(game().user->level, 1);
  answer("アカウント引継ぎが完了しました");
  arriveAt("Download");
  EXPECT_EQ(ask<Net::Api::LoadProfil>().profil.user_id, id);

  // The old device has lost the account and begins anew.
  startGame("phone");
  // Plants leftovers of the old player. They must be gone once the game has told him that his
  // account has moved.
  for (const char* old : {OrvaneCommon::MAPSPAWNPrefsKey, "BattleReports"})
    Preferences::current().set(old, "old");
  tapStart();
  player.waitFor("the news", [] { return shows("移行済みのアカウント"); });
  player.wait(15);
  shot("moved");
  answer("移行済みのアカウント");
  for (const char* old : {OrvaneCommon::MAPSPAWNPrefsKey, "BattleReports"})
    EXPECT_FALSE(Preferences::current().has(old)) << old;
  startGame("phone");
  signUp("じゅうにもじのなまえです");
  EXPECT_NE(Net::Api::OrvApiStats::userid, id);
  startGame("phone");
  tapStart();
  arriveAt("Download");
}

TEST_F(StartRoadTest, ATwitterSignInIsLinkedWithTheNewAccountWhenTheOldOneHasMoved) {
  OrvaneKey::load(server.keys());
  // A key that the server does not know as an account is treated like one that has moved, which
  // spares this test a real transfer.
  Preferences::current().set(OrvaneCommon::UUIDPrefsKey, "moved away");
  arriveAt("Title");
  player.tapPath("TitleMain/Twitter");
  appears("Page/Page/name");
  player.wait(20);
  player.tapPath("Page/Page/name");
  player.type("sora");
  // Taps the page 118 units below the name field, where the sign-in is confirmed. The closing of
  // the dialog shows that the tap has hit.
  player.tapAt(ScriptedPlayer::reach(ScriptedPlayer::find("Page/Page/name")) - Vec2{0, 118});
  disappears("UITwitterOAuthDialog(Clone)");
  const std::string id = TwitterManager::UserID();
  ASSERT_FALSE(id.empty());
  tapStart();
  answer("移行済みのアカウント");
  agreeToAll();
  typeName("たびびと");
  player.tapPath("UIButtonOK");
  answer("たびびと");
  arriveAt("Download");
  EXPECT_EQ(TwitterManager::UserID(), id);
  const auto relations = ask<Net::Api::LoadProfil>().profil.relationids;
  ASSERT_TRUE(relations.contains("twitter"));
  EXPECT_EQ(relations.at("twitter"), id);
}

TEST_F(StartRoadTest, TheServerMayKeepPlayersOut) {
  signUp("たびびと");
  // A notice consists of its name, a number and, if wanted, a text, separated by tabs. Without a
  // text the game shows its own, as in the second case. The flag store marks the case whose button
  // opens a page outside the game.
  const struct {
    const char *notice, *told, *picture;
    bool store = false;
  } cases[] = {
      {"NOTICE_SERVER_IN_MAINTENANCE\t1\t18時まで メンテナンス中です", "18時まで メンテナンス中です",
       "maintenance"},
      {"NOTICE_SERVER_IN_MAINTENANCE\t1", "メンテナンス中の為、アプリをプレイできません", nullptr},
      {"NOTICE_APP_NEW_VERSION\t1", "新しいバージョンがあります。", "new_version", true},
      {"NOTICE_SERVICE_CLOSED\t1\tサービスは終了しました", "サービスは終了しました", "closed"},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.notice);
    announce(std::string(one.notice) + "\n");
    startGame();
    tapStart();
    player.waitFor(
        one.told, [&one] { return shows(one.told); }, 900);
    player.wait(15);
    if (one.picture) shot(one.picture);
    // Forgets pages opened in earlier rounds, so the count below belongs to this button alone.
    opened.clear();
    player.tapPath("UIButtonOK");
    player.wait(20);
    EXPECT_FALSE(shows(one.told));
    EXPECT_EQ(opened.size(), one.store ? 1u : 0u);
    arriveAt("Title");
    EXPECT_TRUE(titleIsIdle());
  }
  announce("");
  tapStart();
  arriveAt("Download");
}

TEST_F(StartRoadTest, TheServerGoesAndComesBack) {
  signUp("たびびと");
  server.kill();
  startGame();
  arriveAt("Title");
  // The server's last notices must not hide the failure.
  game().commonEventInfo.setFlag(CommonEventInfo::fNewAssetBundle, 1);
  tapStart();
  player.waitFor(
      "the failure", [] { return shows("通信に失敗しました"); }, 1800);
  player.wait(15);
  shot("server_down");
  player.tapPath("UIButtonOK");
  player.wait(20);
  // The game itself is not restarted. The same run that showed the failure has to reach the server
  // at the next attempt.
  server.start();
  tapStart();
  arriveAt("Download");
}

TEST_F(StartRoadTest, ClearsWhatWasDownloaded) {
  arriveAt("Title");
  // Version and tile are planted so that their loss can be seen. Cancelling keeps the version 7;
  // confirming sets it to 0, deletes the folder of tiles and starts again from the logo.
  SystemInfo::setAssetBundleVersion("7");
  player.tapPath("TitleMain/Cache");
  player.wait(15);
  shot("cache");
  player.tapPath("UIButtonCancel");
  player.wait(15);
  EXPECT_TRUE(titleIsIdle());
  EXPECT_EQ(SystemInfo::AssetBundleVersion(), "7");
  const std::filesystem::path tiles = SystemInfo::temporaryCachePath / "m";
  std::filesystem::create_directories(tiles);
  std::ofstream(tiles / "1030_16_58210_25804.png") << "a tile";
  player.tapPath("TitleMain/Cache");
  answer("キャッシュクリア確認");
  EXPECT_FALSE(std::filesystem::exists(tiles));
  EXPECT_EQ(SystemInfo::AssetBundleVersion(), "0");
  EXPECT_EQ(world().activeScene(), "Logo");
  arriveAt("Title");
}

}  // namespace
