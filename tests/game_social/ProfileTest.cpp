/*
 * Plays the profile page by touch and then asks the server, through a second account, what others
 * get to see. The fixture types into dialogs, signs in on the services' pages and waits for the
 * answers of coroutines. The tests use this to change names, comments, favourites and pictures, to
 * link and release Twitter and Facebook accounts, and to go through refusals and lost connections.
 * Tests that sign in load the server's keys before they open a screen. The OAuth test at the end
 * uses no fixture and checks a signature on its own.
 */
#include "engine/platform/Preferences.h"
#include "engine/ui/InputField.h"
#include "game/core/OrvaneKey.h"
#include "game/device/WebRequest.h"
#include "game/monster/MonsterPages.h"
#include "game/net/api/CheckUser.h"
#include "game/net/api/LoadProfil.h"
#include "game/net/api/SaveProfil.h"
#include "game/net/api/SetRelationID.h"
#include "game/social/accounts/FBTitleLogin.h"
#include "game/social/accounts/TwitterAPI.h"
#include "game/social/accounts/TwitterManager.h"
#include "game/social/accounts/TwitterOAuthWebView.h"
#include "game/ui/icons/CharacterBoxScript.h"
#include "tests/BadLine.h"
#include "tests/game_social/SocialTest.h"

namespace {

using namespace Orvane;
using namespace Orvane::Net::Api;

// Carries the result of a coroutine out to ordinary code. The pointer must stay valid until the
// question is answered, so hear keeps the optional in its own frame and waits there.
Step<> answerTo(Step<bool> question, std::optional<bool>* answer) { *answer = co_await question; }

class Profile : public Social {
 protected:
  void openProfile() {
    goHome();
    open(MENUTYPE::PROFILE, "UIProfile");
  }
  // The old text is cleared in code, but the new one is typed as a player would, so it goes
  // through the input field's filter.
  void retype(const std::string& text) {
    dialog().object().findInChildren<InputField>()->setText("");
    player.tapPath("Field");
    player.type(text);
  }
  // Signs in on the page of a stand-in for a service; the buttons are below the name's input field.
  void signIn(const std::string& name, bool allow, const std::string& picture = {}) {
    appears("Page/Page/name");
    player.wait(20);
    player.tapPath("Page/Page/name");
    player.type(name);
    if (!picture.empty()) shot("social/" + picture);
    // Subtracting moves down the screen: 118 below the name field is the button that allows, 216
    // below it the one that refuses.
    player.tapAt(ScriptedPlayer::reach(ScriptedPlayer::find("Page/Page/name")) -
                 Vec2{0, allow ? 118.f : 216.f});
    disappears("UITwitterOAuthDialog(Clone)");
  }
  // Runs the question on the game's own step runner and lets the game go on until the answer is
  // there. What is passed as meanwhile runs after the start and before the wait, for questions
  // that cannot end until the player does something.
  bool hear(Step<bool> question, const std::function<void()>& meanwhile = {}) {
    std::optional<bool> answer;
    world().steps().start(*GameController::getInstance(), answerTo(std::move(question), &answer),
                          StepRunner::AtSwitchOff::lasts);
    if (meanwhile) meanwhile();
    player.waitFor("the answer", [&answer] { return answer.has_value(); });
    return *answer;
  }
  // Asks through the second account, so the result is what the server has stored and not the copy
  // this client holds.
  UserData::UserProfilData asSeen() { return otherAsks<CheckUser>(me).profil; }
};

TEST_F(Profile, WhatThePlayerChangesIsSeenByOthers) {
  PreparedWorld(server).monsters(30);
  openProfile();
  // No keys have been loaded here, so the page must offer no service to link.
  EXPECT_FALSE(world().find("Links/Twitter") || world().find("Links/Facebook"));
  player.tapPath("EditNameButton");
  // Among the letters are an ideographic space, a zero-width space, a right-to-left override, a
  // heart and an emoji. Only あおぞら may be left when the other account looks.
  retype("　あお\u200b\u202eぞ\u2764ら\U0001f601");
  answer("新しい名前", true, "10-name");
  player.tapPath("Own/EditComment");
  retype("きょうも<b>1万歩</b>！");
  answer("コメント", true, "11-comment");
  player.tapPath("EditLeader");
  // The Ref turns false when the dialog is destroyed, and the wait for the choice below depends on
  // that.
  const Ref<UIDialog> box = dialog();
  Object& picker = box->object().allInChildren<CharacterBoxScript>().at(0)->object();
  const std::string first = picker.get<CharacterBoxScript>()._MyIntId;
  for (const SortState order : {SortState::Atack, SortState::ID}) {
    // Climbs from the first cell to the nearest ancestor that takes SortStart, and hands it the
    // order as a number in text form.
    for (Object* at = &picker; at; at = at->parent())
      if (at->callIfTaken("SortStart", std::to_string(static_cast<int>(order)))) break;
    // Sorting gives the cells other monsters, so the frame has to move to the cell that now shows
    // the favourite.
    const auto* framed =
        box->object().findInChildren<MonsterPages>()->_SelectFrame->findInParents<CharacterBoxScript>();
    EXPECT_TRUE(framed && framed->_MyIntId == game().user->userInfo.faviorMonster);
  }
  EXPECT_NE(picker.get<CharacterBoxScript>()._MyIntId, first) << "the cells stay, with other monsters";
  shot("social/12-favourite");
  const MonsterPages& pages = *box->object().findInChildren<MonsterPages>();
  // A drag of 200 to the left turns to page 1, one of 24 to the right is too short to turn back,
  // and one of 200 to the right returns to page 0.
  for (const auto& [way, page] : {std::pair(-200.f, 1), {24.f, 1}, {200.f, 0}}) {
    player.drag({0, -400}, {way, -400});  // far below the dialog
    player.wait(10);
    EXPECT_EQ(pages._NowMonsterPage, page) << way;
  }
  CharacterBoxScript& cell = *box->object().allInChildren<CharacterBoxScript>().at(7);
  // Copied before the tap, because the cell goes away with the dialog.
  const std::string favourite = cell._MyIntId;
  player.tapAt(cell.object().toWorld()({0, 0}));
  player.waitFor("the choice", [box] { return !box; });
  player.wait(20);
  shot("social/13-own");
  player.tapPath("Own/Diamonds");
  answer("無償ダイヤ", true, "14-diamonds");

  const auto seen = asSeen();
  EXPECT_EQ(seen.name, "あおぞら");
  EXPECT_EQ(seen.profilComment, "きょうも<b>1万歩</b>！");
  EXPECT_EQ(seen.faviorMonster, favourite);
  // No picture was chosen in this test, yet the image has to follow the new favourite.
  EXPECT_EQ(seen.profilImage, "monster:" + favourite);
  // The report on the locks says "locked by" for one that is held, so none may be left over from
  // the dialogs.
  EXPECT_EQ(App::locks().find("locked by"), std::string::npos);
}

TEST_F(Profile, AChangeThatOnlyAnErrorAnsweredIsShown) {
  openProfile();
  player.tapPath("Own/EditComment");
  retype("はれ");
  BadLine network;
  // Set only after the typing, so that it hits the next request, which is the save sent by the
  // confirming tap. The player sees the connection message, but the new comment must end up both
  // in the client's copy and on the server.
  network.loseNext(502);
  answer("コメント");
  answer("通信");
  EXPECT_EQ(game().user->userInfo.profilComment, "はれ");
  EXPECT_EQ(asSeen().profilComment, "はれ");
}

TEST_F(Profile, ANameThatCannotBeHadIsExplainedAndTheOldOneStays) {
  openProfile();
  // Each case has its own message: a name of blanks only, a letter followed by the separate
  // combining mark U+3099, and a word that is refused as a name.
  for (const auto& [name, words] : {std::pair(" 　", "入力されていません"),
                                    {"か\u3099", "使用できない文字"},
                                    {"しね", "名前の変更に失敗しました"}}) {
    player.tapPath("EditNameButton");
    dialog();
    retype(name);
    // The position is taken before the first tap, as the button may be gone by the second. That
    // second tap, on a dialog already closing, must not leave a lock behind.
    const Vec2 ok = ScriptedPlayer::reach(dialog().okButton().object());
    player.tapAt(ok);
    player.tapAt(ok);
    disappears("EditName(Clone)");
    answer(words);
    EXPECT_TRUE(reads("Card/name", "そら"));
  }
  EXPECT_EQ(App::locks().find("locked by"), std::string::npos);

  // The server checks the texts too, and does not rely on the input field's filter.
  for (const auto& [field, text] : {std::pair(&UserInfo::userName, " 　"),
                                    {&UserInfo::userName, "そ\u202eら"},
                                    {&UserInfo::profilComment, "し\u200bね"},
                                    {&UserInfo::profilComment, "一\n二"}}) {
    // Starts afresh from the valid profile in each round, so the one field set below is the only
    // reason for a refusal.
    UserInfo changed = game().user->userInfo;
    changed.*field = text;
    EXPECT_FALSE(ask<SaveProfil>(changed).success) << text;
  }

  // A name that was allowed once keeps nobody from changing the rest. A blank one does.
  for (const auto& [name, taken] : {std::pair("しね", true), {" 　", false}}) {
    // Written past the server's checks. The save then repeats the stored name, and only the
    // comment is new.
    PreparedWorld(server).sql("UPDATE players SET name = ?2 WHERE id = ?1", name);
    UserInfo changed = game().user->userInfo;
    changed.userName = name;
    changed.profilComment = "はれ";
    EXPECT_EQ(ask<SaveProfil>(changed).success, taken) << name;
  }
}

TEST_F(Profile, ItNamesOnlyMonstersThatExistAndAccountsThatAreLinked) {
  goHome();
  // A picture must name a monster or a linked account that can be found. Nothing is linked here,
  // and an address of another site has neither form.
  for (const char* image : {"monster:7", "twitter:7", "https://elsewhere.example"}) {
    UserInfo changed = game().user->userInfo;
    changed.profilImage = image;
    EXPECT_FALSE(ask<SaveProfil>(changed).success) << image;
  }
  UserInfo changed = game().user->userInfo;
  changed.faviorMonster = "7";
  EXPECT_FALSE(ask<SaveProfil>(changed).success);
}

TEST_F(Profile, AccountsAreLinkedShowTheirPicturesAndAreReleased) {
  OrvaneKey::load(server.keys());
  openProfile();
  player.tapPath("Links/Twitter/Button");
  answer("連携しますか");
  // A refusal must leave the account unlinked and the button usable, since the loop below links
  // Twitter with the same button.
  signIn("sora", false);
  answer("失敗しました");
  for (const auto& [service, kind] :
       {std::pair<std::string, std::string>("Facebook", "facebook:"), {"Twitter", "twitter:"}}) {
    // The picture of each newly linked service is taken at once, so after this loop it is
    // Twitter's, the one that is lost below.
    player.tapPath("Links/" + service + "/Button");
    answer("連携しますか");
    signIn("そら & co", true, "15-" + service);
    answer("と連携しました");

    player.wait(10);
    EXPECT_TRUE(world().find("Card/Icon")->children().back()->child("Image").get<Image>().sprite);
    EXPECT_TRUE(asSeen().profilImage.starts_with(kind));
  }
  shot("social/16-linked");
  player.tapPath("EditIcon");
  player.wait(20);
  answer("プロフィール画像", true, "17-pictures");

  // Another player links the same account, so the picture must go too.
  otherAsks<SetRelationID>("twitter", TwitterManager::UserID(), std::vector<std::string>(), true);
  // Facebook is still linked at this point, but the picture goes back to a monster and not to
  // Facebook's.
  EXPECT_TRUE(asSeen().profilImage.starts_with("monster:"));
  for (const std::string service : {"Facebook", "Twitter"}) {
    // The button that linked now releases, without a question first. Twitter's link has already
    // gone to the other account, but this device still holds the sign-in, so the release has to
    // work for it too.
    player.tapPath("Links/" + service + "/Button");
    answer("連携を解除しました");
  }
  EXPECT_EQ(TwitterManager::UserID(), "");
  EXPECT_EQ(App::locks().find("locked by"), std::string::npos);
}

TEST_F(Profile, TheTitleLinksTwitterAfterTheLogin) {
  OrvaneKey::load(server.keys());
  beKnown({"FstMyPage", "FstMap"});
  enter("Title");
  arriveAt("Title");
  player.wait(40);
  shot("social/18-title");
  player.tapPath("TitleMain/Twitter");
  signIn("sora", true);
  player.tapPath("TitleMain/Start");
  // The sign-in comes before the login, so the link can be made only after Start is tapped. The
  // flag in the preferences shows that it was.
  player.waitFor("the link",
                 [] { return Preferences::current().number(TwitterManager::TWITTER_AUTHED_KEY) == 1; });
}

TEST_F(Profile, ASignInThatAnswersAnotherRequestIsNotTaken) {
  OrvaneKey::load(server.keys());
  openProfile();
  player.tapPath("Links/Twitter/Button");
  answer("連携しますか");
  appears("Page/Page/name");
  // Replaces the page with one for a request token the game never asked for. The sign-in there
  // succeeds, but its answer does not belong to the game's own request, so no user may be stored.
  world().findType<TwitterOAuthWebView>()->_webView->load(Twitter::API::AuthorizationURL("foreign"));
  player.wait(5);
  signIn("mallory", true);
  answer("失敗しました");
  EXPECT_EQ(TwitterManager::UserID(), "");
}

TEST_F(Profile, TheBackKeyAndTheGameEndASignInAndAServiceThatIsDownIsToldOf) {
  OrvaneKey::load(server.keys());
  openProfile();
  player.tapPath("Links/Facebook/Button");
  answer("連携しますか");
  // Waits for the dialog only and not for its page, so the back key may come while the page is
  // still loading.
  appears("UITwitterOAuthDialog(Clone)");
  player.wait(2);
  player.pressBack();
  answer("失敗しました");
  player.tapPath("Links/Facebook/Button");
  answer("連携しますか");
  appears("Page/Page/name");
  // This time the game closes the view itself, with the page fully there. The player gets the same
  // message as after the back key.
  world().findType<TwitterOAuthWebView>()->ViewClosefromApplication();
  answer("失敗しました");
  // With the server gone two messages come in turn, first about the connection and then about the
  // link that failed.
  server.kill();
  player.tapPath("Links/Twitter/Button");
  answer("連携しますか");
  answer("通信");
  answer("Twitterとの連携に失敗しました");
  EXPECT_EQ(App::locks().find("locked by"), std::string::npos);
}

// At present, no screen uses these functions.
TEST_F(Profile, TwitterTellsOfFriendsAndTakesAWord) {
  OrvaneKey::load(server.keys());
  openProfile();
  player.tapPath("Links/Twitter/Button");
  answer("連携しますか");
  signIn("sora", true);
  answer("と連携しました");

  const auto access = TwitterManager::AccessTokenInfo();
  // The emoji counts as two, so with 138 letters this is exactly 140, the most a tweet may have
  // here. One more x makes 141 and is refused, as is an empty text.
  const std::string longest = "\U0001f601" + std::string(138, 'x');
  for (const auto& [text, taken] :
       {std::pair(longest, true), {longest + "x", false}, {"", false}, {"そら & <error>", true}}) {
    std::optional<bool> posted;
    Twitter::API::PostTweet(text, access, [&posted](bool success) { posted = success; });
    player.waitFor("Twitter", [&posted] { return posted.has_value(); });
    EXPECT_EQ(*posted, taken) << text;
  }
  // Hides the fixture's hear for the rest of this test, because these requests answer through a
  // callback and not as a coroutine.
  const auto hear = [this](const auto& ask) {
    std::optional<Twitter::TwitterApiResult> result;
    ask([&result](const Twitter::TwitterApiResult& came) { result = came; });
    player.waitFor("Twitter", [&result] { return result.has_value(); });
    EXPECT_TRUE(result->IsSucceeded) << result->data;
    return *result;
  };
  const std::string friendId = hear(TwitterManager::FriedsidsRequest).ids.at(0);
  const std::string follower = hear(TwitterManager::FollowersidsRequest).ids.at(0);
  EXPECT_NE(friendId, follower);
  const auto both = hear([&](const Twitter::API::ResultCallback& callback) {
    Twitter::API::UserLookup({friendId, follower}, access, callback);
  });
  ASSERT_EQ(both.users.size(), 2u);
  EXPECT_TRUE(Twitter::API::OpenAuthorizationPage("a b"));
  EXPECT_EQ(opened.back(), Twitter::API::AuthorizationURL("a b"));
  // The users come back in the order in which their ids were given, so the second is the follower.
  EXPECT_EQ(both.users[1].id, follower);
}

TEST_F(Profile, ALinkEndedOnFacebookEndsHereTooAtTheNextSignIn) {
  OrvaneKey::load(server.keys());
  openProfile();
  player.tapPath("Links/Facebook/Button");
  answer("連携しますか");
  signIn("sora", true);
  answer("と連携しました");
  const std::vector<std::string> friends = FBUserInfoManager::GetFriendsIds();
  EXPECT_EQ(friends.size(), 1u);
  // Exists only in the list on this device, so the update from Facebook has to drop it again.
  FBUserInfoManager::AddFriendsData("7", "nobody");
  EXPECT_TRUE(hear(FBUserInfoManager::UpdateFriendData()));
  EXPECT_EQ(FBUserInfoManager::GetFriendsIds(), friends);

  // Looks at the link in three places that must agree: the profile on the server, the flag on the
  // device, and whether the friends can still be fetched.
  const auto expectLink = [this](bool stays) {
    EXPECT_EQ(ask<LoadProfil>().profil.relationids.contains("facebook"), stays);
    EXPECT_EQ(FBUserInfoManager::GetRelationFlag(), stays);
    EXPECT_EQ(hear(FBUserInfoManager::UpdateFriendData()), stays);
  };
  EXPECT_TRUE(hear(FBTitleLogin::CheckFacebookLogin())) << "the player is signed in";
  expectLink(true);
  FBUserInfoManager::RelationRelease();  // signs out on this device
  // Puts back the flag that the release cleared. The device now believes in a link but has no
  // session, so the next check must ask the player to sign in.
  Preferences::current().set(FBUserInfoManager::PrefsKey_Relation, 1);
  // The sign-in has to be passed as meanwhile, since the check cannot answer before it is done.
  EXPECT_FALSE(hear(FBTitleLogin::CheckFacebookLogin(), [&] { signIn("leaver", true); }));
  expectLink(false);
}

TEST_F(Profile, FacebookIsAskedInTheNameOfTheGameOnlyWithATokenOfItsOwn) {
  std::vector<std::string> asked;
  // Swaps the sender for one that only notes the address, so nothing leaves the device. The real
  // one must be put back below, or later tests would send nothing.
  const auto real = std::exchange(
      WebRequest::send, [&asked](const HttpRequest& request, const auto&) { asked.push_back(request.url); });
  for (const char* token : {"", "FACEBOOK_APP_TOKEN=12|a_b\n"}) {
    // The stream is a temporary that closes at the end of this statement, so the file is complete
    // before the keys are read from it.
    std::ofstream(server.folder / "keys") << "FACEBOOK_GRAPH_URL=https://graph.example/\n" << token;
    OrvaneKey::load(server.folder / "keys");
    FBTitleLogin::FBAPI_UseAppAccessToken({.name = "そら", .id = "34"});
  }
  WebRequest::send = real;
  // The round without a token must send nothing. In the other, the | in 12|a_b has to be escaped,
  // which gives 12%7Ca_b.
  EXPECT_EQ(asked, std::vector<std::string>{"https://graph.example/34?access_token=12%7Ca_b"});
}

// The example in RFC 5849, 1.2.
TEST(OAuth, SignsAsTheStandardDoes) {
  // The two secrets travel in the same list as the other parameters, but they belong in the
  // signing key and must stay out of the signed text.
  const Twitter::API::Parameters all = {{"file", "vacation.jpg"},
                                        {"size", "original"},
                                        {"oauth_consumer_key", "dpf43f3p2l4k3l03"},
                                        {"oauth_token", "nnpp935s01sl7vtp"},
                                        {"oauth_signature_method", "HMAC-SHA1"},
                                        {"oauth_timestamp", "137131202"},
                                        {"oauth_nonce", "chapoH"},
                                        {"oauth_consumer_secret", "kd24iq12o263ja94"},
                                        {"oauth_token_secret", "pfsferu6ol9j7j98"}};
  // Port 80 is the default for http and must drop out of the signed address. The file parameter is
  // both in the query and in the list, and may count only once.
  EXPECT_EQ(
      Twitter::API::GenerateSignature("GET", "http://photos.example.net:80/photos?file=vacation.jpg", all),
      "MdpQcU8iPSUjWoN/UDMsK2sui9I=");
}

}  // namespace
