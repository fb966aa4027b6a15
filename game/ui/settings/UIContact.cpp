/*
 * Builds the contact dialogs around a shared hidden UIDialog and writes the support mail. The
 * connecting animation starts in createDialog() and runs until fetchCode() has its reply or
 * giveUp() ends the attempt. A successful reply stores the inquiry code and fades the dialog in; a
 * failed one replaces the dialog with an error dialog.
 */
#include "game/ui/settings/UIContact.h"

#include "engine/platform/Browser.h"
#include "game/base/OrvHttpSettings.h"
#include "game/base/Util.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/core/OrvaneKey.h"
#include "game/net/api/GetInquiryCode.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/UIController.h"

using Orvane::AppManager;
using Orvane::LoadManager;
using Orvane::Net::Api::GetInquiryCode;

COMPONENT(UIContact)

namespace {

// Unlocks the menu behind the dialog after it has closed. When the dialog was opened without a menu behind
// it, returns to the home or the map.
void giveMenuBack() {
  game().setUIProcessing(false);
  if (!game().footerMenu) return;
  if (game().footerMenu->selected() == Orvane::MENUTYPE::CONTACT)
    return game().footerMenu->returnToMainScene();
  game().footerMenu->setBackMenuActiveScene();
}

using Callback = UIDialog::onReturnCallback;

// Creates the dialog hidden; it fades in when the inquiry code has arrived.
UIDialog* createDialog(const Callback& closed) {
  Connecting_Anim::getInstance()->show(true);
  UIDialog* dialog = UIDialog::create("CanvasPoint", "FrontPoint", {}, UIDialog::MEDIUM);
  if (!dialog) return nullptr;
  // Has to be switched off before the controller's started() runs, or the dialog would appear
  // without its code.
  dialog->object().get<Orvane::UIController>().m_bStartUpFadeIn = false;
  dialog->setScreenKey("ContactDialog");
  dialog->setHeadString("お問い合わせ");
  dialog->setOnlyOK();
  dialog->setOKButton(UIDialog::CALLBACK, closed);
  dialog->setOKButtonLabel(UIPageFooter::CLOSE);
  return dialog;
}

// Accepts a null dialog, because the animation is already showing when the creation of the dialog
// fails.
void giveUp(UIDialog* dialog) {
  Connecting_Anim::getInstance()->hide();
  if (dialog) dialog->object().destroy();
}

}  // namespace

UIContact* UIContact::Create() {
  UIDialog* dialog = createDialog(giveMenuBack);
  const Template content = LoadManager::load("Prefabs/UI/MainMenu/Contact");
  if (!dialog || !content) {
    giveUp(dialog);
    // The OK button that would normally do this will never be tapped, so the menu has to be
    // unlocked here.
    giveMenuBack();
    return nullptr;
  }
  UIContact& contact = dialog->SetViewPrefab(content).get<UIContact>();
  // Kept for fetchCode(), which hands it to the error dialog, so that closing that one unlocks the
  // menu too.
  contact.closed_ = giveMenuBack;
  return &contact;
}

void UIContact::Create_Coupon() {
  // Held as a Ref, because the dialog may be gone by the time the content has loaded; the callback
  // checks it before use.
  const Ref<UIDialog> dialog = createDialog({});
  LoadManager::loadAsync("ui/event", "CouponUserContact", "", Orvane::AssetType::Prefab,
                         [dialog](Orvane::LoadState& state) {
                           if (dialog && state.m_prefab)
                             dialog->SetViewPrefab(state.m_prefab);
                           else
                             giveUp(dialog.get());
                         });
}

Step<> UIContact::fetchCode() {
  const auto call = Orvane::Net::Api::send<GetInquiryCode>(nullptr);
  co_await *call;
  Connecting_Anim::getInstance()->hide();
  UIDialog& dialog = *object().findInParents<UIDialog>();
  const GetInquiryCode::Response& reply = call->GetResponse();
  if (reply.success) {
    SetCode(reply.inquiry_code);
    dialog.object().get<Orvane::UIController>().startFadeIn();
    co_return;
  }
  // The error's dialog takes over the dim background.
  if (const UIDialog* error = AppManager::getInstance().createErrorDialog(closed_, {}, &reply))
    dialog.needUIBG_Object = error->object();
  co_await nextFrame();
  dialog.object().destroy();
}

void UIContact::SetCode(const std::string& code) {
  // Kept apart from the label, because sendMail() puts the code into the mail.
  contactCode_ = code;
  codeText->text = code;
}

void UIContact::sendMail() {
  const Orvane::UserInfo& player = game().user->userInfo;
  const std::string body =
      "■ご記入ください\n→\n\n\n\n\n\n-----------以下編集不要-----------\n\n"
      "アプリ名：【ゴルレン】\nユーザーID：" +
      std::to_string(player.userID) + "\nユーザー名：" + player.userName +
      "\nアプリバージョン：1.01.08\n端末とOS情報：" + Orvane::Net::OrvHttpSettings::userAgent() +
      "\nお問い合わせコード：" + contactCode_ + "\n\n\n";
  // Subject and body are escaped, because line breaks, spaces or an & in a user name would
  // otherwise break up the mailto address.
  Browser::instance().open("mailto:" + Orvane::OrvaneKey::SUPPORT_MAIL() +
                           "?subject=" + Orvane::Util::EscapeURI("お問い合わせ【ゴルレン】") +
                           "&body=" + Orvane::Util::EscapeURI(body));
}

// The result can be ignored, because Create() gives the menu back itself when it fails.
MENU_LOADER(CONTACT, [](auto&, auto&, auto&) { UIContact::Create(); })
