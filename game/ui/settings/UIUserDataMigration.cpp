/*
 * Shows the transfer id built from the user id, and sets the password that goes with it. The
 * setting button leads to CheckPassword(), which tests both input fields here and then either
 * shows the fault or starts the SetPassword() coroutine that asks the server. Only after a
 * successful reply does a dialog show id and password together. The dialogs lock the screen's
 * CanvasGroup, and both ways back end in Back().
 */
#include "game/ui/settings/UIUserDataMigration.h"

#include <fmt/format.h>

#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/SetPassword.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/navigation/UIPageFooter.h"
#include "game/ui/settings/DataMigrationNotesDialog.h"

using Orvane::AppManager;
using Orvane::UIController;

namespace {

// What the player has to write down.
class TransferAccount : public Component {
 public:
  Ref<Text> id, password;
  FIELDS(id, password)
};

constexpr const char* folder = "Prefabs/UI/MainMenu/UserDataMigration/";

// What is wrong with the password; empty when it is valid.
std::string faultOf(const std::string& password, const std::string& again) {
  // Counted in 16-bit units, not in UTF-8 bytes. Lengths 8 to 12 pass; the empty text is tested
  // first because it would otherwise be reported as too short.
  const int length = units16(password);
  if (length == 0) return "パスワードが入力されていません";
  if (length < 8) return "パスワードが短すぎます";
  if (length > 12) return "パスワードが長すぎます";
  if (password != again) return "入力されたパスワードが一致していません";
  return {};
}

}  // namespace

COMPONENT(TransferAccount)
COMPONENT(UIUserDataMigration)

std::string UIUserDataMigration::transferId() {
  // Padding to twelve digits keeps end - 8 from going below zero. User 123456 becomes
  // "000000123456" and then "0000-0012-3456"; a longer id only lengthens the first group.
  const std::string digits = fmt::format("{:012}", game().user->userInfo.userID);
  const std::size_t end = digits.size();
  return digits.substr(0, end - 8) + "-" + digits.substr(end - 8, 4) + "-" + digits.substr(end - 4);
}

void UIUserDataMigration::started() {
  m_userID->text = transferId();
  m_settingButton->onClick.add(*this, [this] { CheckPassword(); });
  m_notesButton->onClick.add(*this, [this] { ShowNotes(); });
  UIController& screen = object().get<UIController>();
  screen.setReturnEvent([this] { Back(); });
  UIPageFooter::Create(*pivot)->SetReturnEvent([this] { Back(); });
  screen.startFadeIn();
}

void UIUserDataMigration::Back() {
  // The screen and the footer both call this, so a second tap during the transition does nothing.
  if (fadingOut_) return;
  fadingOut_ = true;
  game().setUITransition(Orvane::MENUTYPE::MAINMENU);
}

void UIUserDataMigration::CheckPassword() {
  playSE(tapSound);
  const std::string password = m_password->text();
  if (const std::string fault = faultOf(password, m_passwordConfirm->text()); !fault.empty())
    ShowError(fault);
  else
    run(SetPassword(password));
}

void UIUserDataMigration::ShowError(const std::string& message) {
  // Runs when the dialog closes, so the player has to type both fields again.
  const auto empty = [this] {
    m_password->setText("");
    m_passwordConfirm->setText("");
  };
  Dialog().head("引継ぎ設定").text(message).close(empty).locks(object().get<CanvasGroup>()).open();
}

void UIUserDataMigration::ShowNotes() {
  playSE(tapSound);
  Dialog dialog;
  dialog.head("注意事項").body(Template(folder + std::string("NotesTextDialog"))).close();
  // Without an opened dialog there is no body to fill.
  if (!dialog.locks(object().get<CanvasGroup>()).open()) return;
  auto& notes = dialog.openedBody()->get<DataMigrationNotesDialog>();
  const char* const lines[] = {
      "引継ぎパスワードを設定しないままアプリを削除されますと、お問い合わせ等でも引継ぎ対応はできません。",
      "引継ぎパスワードをお忘れになると、お問い合わせ等でもお答えできません。",
      "パスワードは何回でも設定できますが、最後に設定したパスワードのみが有効となります。"};
  for (const char* line : lines) {
    // An empty item separates the notes, so none goes before the first.
    if (line != lines[0]) notes.SetContentItem("", false);
    notes.SetContentItem("<color=#ffc000>" + std::string(line) + "</color>", true);
  }
}

Step<> UIUserDataMigration::SetPassword(std::string password) {
  CanvasGroup& group = object().get<CanvasGroup>();
  // Shared with the error callback, which needs the lock after this coroutine has ended.
  const auto lock = std::make_shared<CanvasGroup::Lock>(group.lock("SetPassword"));
  const auto call = Orvane::Net::Api::send<Orvane::Net::Api::SetPassword>(nullptr, password);
  co_await replyTo(call);
  if (!call->GetResponse().success) {
    // The screen stays locked until the player has closed the error dialog.
    AppManager::getInstance().checkError([lock] { lock->release(); }, {}, &call->GetResponse());
    co_return;
  }
  Dialog dialog;
  dialog.head("引継ぎ設定").body(Template(folder + std::string("DataMigrationSettingDialog"))).close();
  // The server has accepted the password by now, even if the dialog can't open.
  if (!dialog.locks(group).open()) co_return;
  const auto& account = dialog.openedBody()->get<TransferAccount>();
  account.id->text = transferId();
  account.password->text = password;
}
