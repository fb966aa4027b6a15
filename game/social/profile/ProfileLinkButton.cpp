// A button on the player's own profile, one for each outside service. It links an account of the service, or
// ends the link.
#include "engine/platform/Preferences.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/SetRelationID.h"
#include "game/social/accounts/FBTitleLogin.h"
#include "game/social/accounts/TwitterManager.h"
#include "game/social/profile/ProfileChange.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"

using namespace Orvane;
using namespace Orvane::Net::Api;

namespace {

// The entry for type in the player's relationID decides which button is visible and what a tap
// does. link() and RelationRelease() both go through SetRelationSNSID(), the one place in this
// class that changes the entry.
class ProfileLinkButton : public Component {
 public:
  // Also the key in relationID and the part before the colon in profilImage, so the same text has
  // to be used in all three.
  std::string type;           // the service: "facebook" or "twitter"
  Ref<Object> login, logout;  // only one of them is visible
  FIELDS(type, login, logout)
  void operations(Operations& list) override { OPERATION(OnTap) }

 protected:
  void created() override {
    object().setActive(isTwitter() ? TwitterManager::isOffered() : FBTitleLogin::isOffered());
  }

  // Runs after the profile was loaded. What the server says counts: the account may be linked
  // to another player now.
  void started() override {
    if (!isLinked()) forget();
    show();
  }

 private:
  // Any type other than the Twitter one is handled as Facebook.
  bool isTwitter() const { return type == OrvApiConst::IDRelationType_Twitter; }
  bool isLinked() const { return !linkedAccount(type).empty(); }
  std::string service() const { return isTwitter() ? "Twitter" : "Facebook"; }
  void tell(const std::string& text) const {
    Dialog().head(service() + "連携").text(text).close().locks(object().findInParents<CanvasGroup>()).open();
  }
  void forget() const { isTwitter() ? TwitterManager::Logout() : FBUserInfoManager::RelationRelease(); }
  void show() const {
    login->setActive(!isLinked());
    logout->setActive(isLinked());
  }

  void OnTap() {
    playSE(tapSound);
    // A linked account is released at once; only linking asks first.
    if (isLinked())
      run(RelationRelease());
    else
      Dialog()
          .head(service() + "連携")
          .text(service() + "と連携しますか？")
          .yes(whileAlive([this] { run(link()); }))
          .no()
          .locks(object().findInParents<CanvasGroup>())
          .open();
  }

  // Tells the server the linked account. An empty account ends the link.
  Step<std::shared_ptr<SetRelationID>> SetRelationSNSID(std::string account,
                                                        std::vector<std::string> friends) {
    // account and friends are parameters by value, so the coroutine owns them and they stay valid
    // through the wait.
    const auto call = send<SetRelationID>(nullptr, type, account, friends, true);
    const Connecting busy;
    co_await *call;
    if (call->GetResponse().success) {
      auto& linked = game().user->userInfo.relationID;
      // Erasing first serves both uses: an empty account leaves no entry, and any other account
      // takes the place of the old one. After a failed reply the entry stays as it was.
      linked.erase(type);
      if (!account.empty()) linked[type] = account;
      show();
    }
    co_return call;
  }

  Step<> link() {
    const CanvasGroup::Lock lock = object().findInParents<CanvasGroup>()->lock("an account is linked");
    // Stays empty when the login does not succeed, and then nothing is sent to the server.
    std::string account;
    std::vector<std::string> friends;
    if (isTwitter()) {
      const bool connected = co_await TwitterManager::Connect();
      if (connected) account = TwitterManager::UserID();
    } else {
      const bool signedIn = co_await FBUserInfoManager::CallFBLogin();
      if (signedIn) account = FBUserInfoManager::UserData.id, friends = FBUserInfoManager::GetFriendsIds();
    }
    if (!account.empty()) co_await SetRelationSNSID(account, friends);
    // Covers a failed login and a refused request alike, since only a successful
    // SetRelationSNSID() adds the entry. forget() then clears the service's side, as started()
    // does for an account that is not linked.
    if (!isLinked()) {
      forget();
      co_return tell(service() + "との連携に失敗しました。");
    }
    Preferences::current().set(
        isTwitter() ? TwitterManager::TWITTER_AUTHED_KEY : FBUserInfoManager::PrefsKey_Relation, 1);
    Preferences::current().flush();
    // The picture follows the new account, as "twitter:" plus its id. If saving it fails, the link
    // remains, and the error is reported after the message of success.
    const std::string image = type + ":" + account;
    const ProfileSave save = co_await changeProfile(&UserInfo::profilImage, image);
    tell(isTwitter() ? "Twitterと連携しました" : "Facebookと連携しました。");
    if (!save->GetResponse().success) AppManager::getInstance().checkError({}, {}, &save->GetResponse());
  }

  // Ends the link. If the profile shows the account's picture, that is changed first, so that
  // nobody sees it afterwards.
  Step<> RelationRelease() {
    const CanvasGroup::Lock lock = object().findInParents<CanvasGroup>()->lock("a link is released");
    if (game().user->userInfo.profilImage.starts_with(type + ":")) {
      // The bare word is enough, because changeProfile() adds the colon and the favourite monster.
      const std::string monster = "monster";
      const ProfileSave save = co_await changeProfile(&UserInfo::profilImage, monster);
      // Stops with the link intact. Going on would end the link while the profile still names the
      // account's picture.
      if (!save->GetResponse().success) {
        AppManager::getInstance().checkError({}, {}, &save->GetResponse());
        co_return;
      }
    }
    const std::string nobody;
    const std::vector<std::string> noFriends;
    const auto call = co_await SetRelationSNSID(nobody, noFriends);
    if (!call->GetResponse().success) {
      AppManager::getInstance().checkError({}, {}, &call->GetResponse());
      co_return;
    }
    // Reached only when the server has ended the link, so after a refusal the login on the device
    // is left as it was.
    forget();
    Dialog()
        .head(isTwitter() ? "Twitter連携" : "Facebook連携解除")
        .text(service() + "連携を解除しました")
        .close()
        .locks(object().findInParents<CanvasGroup>())
        .open();
  }
};

}  // namespace

COMPONENT(ProfileLinkButton)
