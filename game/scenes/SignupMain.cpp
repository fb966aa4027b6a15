#include "game/scenes/SignupMain.h"

#include "engine/platform/Preferences.h"
#include "engine/text/Utf8.h"
#include "game/base/OrvaneCommon.h"
#include "game/net/api/CreateUser.h"
#include "game/net/api/LoadProfil.h"
#include "game/net/api/SaveProfil.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/texts/Emoji.h"
#include "game/ui/texts/SurrogateCheck.h"

using namespace Orvane;
using namespace Orvane::Net::Api;

namespace {

// The body of the dialog that shows the name once more.
class NameCheck : public Component {
 public:
  Ref<Text> name;
  FIELDS(name)
};

constexpr const char* headline = "プレイヤー登録";
constexpr int longestName = 12;  // in 16-bit units

}  // namespace

COMPONENT(NameCheck)
COMPONENT(SignupMain)

// --- the name

void SignupMain::ViewDialog() {
  Dialog dialog(UIDialog::SMALL);
  dialog.head(headline).body(PrefInputForm);
  dialog.ok(UIPageFooter::ENTER, [this] { OnInputPlayerName(); });
  dialog.cancel(UIPageFooter::CANCEL, [this] { OnCloseNo.fire(); }).open();
  nameInputField_ = dialog.openedBody()->findInChildren<InputField>();
  nameInputField_->filter = OnValidateInput;
  nameInputField_->setText(name_);
}

char16_t SignupMain::OnValidateInput(const std::string&, int, char16_t unit) {
  const bool surrogate = unit >= 0xd800 && unit < 0xe000;
  return surrogate || isInvisible(unit) || isEmoji(unit) ? u'\0' : unit;
}

std::string SignupMain::CheckInputName(const std::string& typed) {
  if (SurrogateCheck::CheckStringIsSurrogate(typed)) return {};
  std::string_view name = typed;
  for (std::string_view rest = name; !rest.empty() && engine::isSpace(nextCodePoint(rest));) name = rest;
  return std::string(name);
}

void SignupMain::OnInputPlayerName() {
  name_ = CheckInputName(nameInputField_->text());
  if (name_.empty() || units16(name_) > longestName) return refuse("不正な名前です。");
  Dialog dialog(UIDialog::SMALL);
  dialog.head(headline).body(PrefCheckForm);
  dialog.ok(UIPageFooter::YES, [this] { run(OnCreateUser()); });
  dialog.cancel(UIPageFooter::NO, [this] { ViewDialog(); }).open();
  dialog.openedBody()->get<NameCheck>().name->text = name_;
}

// --- the account

Step<> SignupMain::OnCreateUser() {
  std::optional<Connecting> busy(std::in_place);
  if (!account_) {  // otherwise it still waits for a name that the server accepts
    // An account that has moved to another device is replaced by a new one.
    const bool moved = Preferences::current().number(OrvaneCommon::USERMIGRATIONPrefsKey) == 1;
    const auto made = send<CreateUser>(nullptr, moved ? UserInfo::GetUUID() : "");
    co_await *made;
    if (!made->GetResponse().success) co_return fail(made->GetResponse());

    const auto loaded = send<LoadProfil>(nullptr);
    co_await *loaded;
    if (!loaded->GetResponse().success) co_return fail(loaded->GetResponse());
    account_ = UserData::convertUserInfoFromAPI(loaded->GetResponse().profil);
    account_->uuid = made->GetResponse().UUID;
  }
  account_->userName = name_;
  const auto saved = send<SaveProfil>(nullptr, *account_);
  co_await *saved;
  busy.reset();  // the listeners of OnCloseYes show the indicator again
  const SaveProfil::Response& reply = saved->GetResponse();
  if (reply.errorcode == OrvApiConst::ErrorCode::User_Profil_Name_NG)
    co_return refuse("不正な名前です。\n" + reply.message);
  if (!reply.success) co_return fail(reply);

  // An account that can't be stored would be lost when the game ends.
  if (!keepAccount())
    co_return refuse("アカウントを保存できませんでした。\n端末の空き容量をお確かめください。");
  isNewPlayer = true;
  OnCloseYes.fire();
}

bool SignupMain::keepAccount() const {
  Preferences& preferences = Preferences::current();
  // Of a player whose account is gone from this device. The new one must not go on with his fights, even when the
  // game is killed as soon as his key is stored.
  for (const char* old : {OrvaneCommon::MAPSPAWNPrefsKey, "BattleSaveData", "BattleReports"})
    preferences.erase(old);
  return preferences.flush() && preferences.set(OrvaneCommon::UUIDPrefsKey, account_->uuid) &&
         preferences.set(OrvaneCommon::USERIDPrefsKey, account_->userID) &&
         preferences.set(OrvaneCommon::USERMIGRATIONPrefsKey, 0) && preferences.flush();
}

// --- failures

// Shows `message`, then asks for the name again.
void SignupMain::refuse(const std::string& message) {
  AppManager::getInstance().createUserWaitDialog([this] { ViewDialog(); }, headline, message);
}

void SignupMain::fail(const AppManager::Response& response) {
  AppManager::getInstance().checkError([] { AppManager::getInstance().changeScene("Title"); }, {}, &response);
}
