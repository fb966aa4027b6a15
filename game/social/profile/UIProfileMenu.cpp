/*
 * Fills one profile screen for three patterns: the player's own profile, another player's full
 * page and a popup. SetProfilePattern() has to come before LoadProfile(), which picks by the
 * pattern between asking the server and using the data handed over. The player's own values are
 * copied from the game's data in frame(), so the edit dialogs only have to change that data to
 * have it shown. Another player's values are written once, while his friend flags may still change
 * through the button.
 */
#include "game/social/profile/UIProfileMenu.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/LoadCurrency.h"
#include "game/net/api/LoadProfil.h"
#include "game/shop/BreakdownDiamond.h"
#include "game/social/UserID.h"
#include "game/social/profile/EditComment.h"
#include "game/social/profile/ProfileChange.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/icons/CharacterBoxScript.h"
#include "game/ui/icons/ProfileIconFactory.h"
#include "game/ui/navigation/UIController.h"

using namespace Orvane;
using namespace Orvane::Net::Api;

COMPONENT(UIProfileMenu)

namespace {

// The player's picture. When its account is no longer linked, the favourite monster is shown instead.
std::string ownImage() {
  const UserInfo& me = game().user->userInfo;
  const auto image = ProfileIconFactory::split(me.profilImage);
  // An image text that split() cannot take apart ends at the favourite monster, too.
  return image && !linkedAccount(image->kind).empty() ? me.profilImage : "monster:" + me.faviorMonster;
}

}  // namespace

UIProfileMenu* UIProfileMenu::create(const std::string& targetTagName, const std::string& targetObjName,
                                     const OnComplate& callback) {
  Object* screen =
      UIController::create("Prefabs/UI/MainMenu/Profile/UIProfile", targetTagName, targetObjName, callback);
  // Null when no screen was made, so a caller has to test the result before going on to
  // SetProfilePattern().
  return screen ? &screen->get<UIProfileMenu>() : nullptr;
}

void UIProfileMenu::SetProfilePattern(ProfilePattern pattern, Profile frienddata) {
  pattern_ = pattern;
  profileData_ = std::move(frienddata);
}

void UIProfileMenu::operations(Operations& list) {
  OPERATION(BackButtonEvent)
  OPERATION(EditNameButtonEvent)
  OPERATION(EditCommentButtonEvent)
  OPERATION(ProfileIconSettingButtonEvent)
  OPERATION(LeaderMonsterSelectButtonEvent)
  OPERATION(CopyIDToClipboard)
  OPERATION(ShowDiamondBreakDown)
}

Step<> UIProfileMenu::LoadProfile() {
  UIController& screen = object().get<UIController>();
  if (pattern_ == MY_PROFILE) {
    const auto call = send<LoadProfil>(nullptr);
    co_await replyTo(call);
    if (!call->GetResponse().success) {
      // The screen has not faded in yet and has no loaded profile to show, so the player is taken
      // back once the error is dealt with.
      AppManager::getInstance().checkError(whileAlive([this] { BackButtonEvent(); }), {},
                                           &call->GetResponse());
      co_return;
    }
    game().user->userInfo = UserData::convertUserInfoFromAPI(call->GetResponse().profil);
    m_id_text->text = UserID::shown(game().user->userInfo.userID);
  } else {
    show(profileData_.name, profileData_.profilComment, profileData_.profilImage, profileData_.faviorMonster);
    // Passes the member itself, not a copy: the button keeps its address and writes the friend
    // flags into it.
    m_friend->show(profileData_);
  }
  const bool popup = pattern_ == OTHER_PROFILE_SIMPLE;
  // This also switches frame() on or off. For the other patterns it has to be inactive, or frame()
  // would write the player's own values over those shown above.
  m_myProfile->setActive(pattern_ == MY_PROFILE);
  m_otherProfile->setActive(pattern_ == OTHER_PROFILE);
  m_popupProfile->setActive(popup);
  m_titleHeader->setActive(!popup);
  screen.m_bViewBackGround = popup;
  if (!popup) UIPageFooter::Create(object())->SetReturnEvent([this] { BackButtonEvent(); });
  screen.startFadeIn();
}

void UIProfileMenu::frame() {
  const UserInfo& me = game().user->userInfo;
  if (!m_myProfile->activeSelf()) return;
  show(me.userName, me.profilComment, ownImage(), me.faviorMonster);
  m_noComment->setActive(me.profilComment.empty());
}

void UIProfileMenu::show(const std::string& name, const std::string& comment, const std::string& image,
                         const std::string& favourite) {
  m_name_text->text = name;
  m_comment->text = comment;
  // std::exchange() returns the former text, so the icon is rebuilt only when the text differs.
  // Without this test frame() would destroy and create it again each time.
  if (std::exchange(shownImage_, image) != image) {
    m_profileIconParent->destroyChildren();
    ProfileIconFactory::Create(image, [this](Object& icon) { icon.setParent(m_profileIconParent.get()); });
  }
  // Has to stay behind the picture's part, because it leaves the function when the favourite is
  // unchanged.
  if (std::exchange(shownFavourite_, favourite) == favourite) return;
  m_leaderIconParent->destroyChildren();
  // For an id without master data the name is blanked and the place of the icon stays empty.
  const MonsterInfo* monster = game().master.getMonsterInfo(favourite);
  m_monsterName->text = monster ? monster->name : "";
  if (monster) CharacterBoxScript::CreateIcon(m_leaderIconParent.get(), *monster);
}

// --- leaving

void UIProfileMenu::BackButtonEvent() {
  if (pattern_ != OTHER_PROFILE_SIMPLE)
    return game().setUITransition(pattern_ == MY_PROFILE ? MENUTYPE::MAINMENU : MENUTYPE::FRIENDLIST);
  UIController& screen = object().get<UIController>();
  // In any state but WAIT the call ends here, before it can play the sound, start the fade or
  // report the return.
  if (screen.state() != UIController::WAIT) return;
  playSE(cancelSound);
  screen.startFadeOut();
  // The data includes the friend flags as m_friend has left them, so the receiver can bring its
  // own view up to date.
  if (onReturn_) onReturn_(profileData_);
}

// Only the popup takes the back key. The full screens have a footer for it.
bool UIProfileMenu::backPressed() {
  // The key counts as taken by the popup even when BackButtonEvent() does nothing because the
  // screen is not in WAIT.
  if (pattern_ == OTHER_PROFILE_SIMPLE) BackButtonEvent();
  return pattern_ == OTHER_PROFILE_SIMPLE;
}

// --- the dialogs of the player's own profile, one at a time

CanvasGroup* UIProfileMenu::screen() const { return &object().get<CanvasGroup>(); }

void UIProfileMenu::edit(const char* head, const char* body, const std::string& text) {
  playSE(tapSound);
  Dialog form;
  UIDialog* dialog = form.head(head)
                         .body(Template(body))
                         .ok(UIPageFooter::ENTER)
                         .cancel(UIPageFooter::CANCEL)
                         .locks(screen())
                         .open();
  // Without an open dialog there is no body to take the editor from.
  if (!dialog) return;
  EditComment& editor = form.openedBody()->get<EditComment>();
  editor.m_inputField->setText(text);
  // OK must not close the dialog by itself, because the editor works on inside it while the server
  // is asked. refuse() and save() close it when they are done; a deck name's EditEvent() would
  // not.
  dialog->setOKButton(UIDialog::CALLBACK_AND_NOT_CLOSE, [&editor] { editor.EditEvent(); });
}

void UIProfileMenu::EditNameButtonEvent() {
  edit("新しい名前", "Prefabs/UI/MainMenu/Profile/EditName", game().user->userInfo.userName);
}

void UIProfileMenu::EditCommentButtonEvent() {
  edit("コメントを編集", "Prefabs/UI/MainMenu/Profile/EditComment", game().user->userInfo.profilComment);
}

void UIProfileMenu::ProfileIconSettingButtonEvent() {
  playSE(tapSound);
  Dialog()
      .head("プロフィール画像変更")
      .body(Template("Prefabs/UI/MainMenu/Profile/ProfileIconSelect"))
      .close()
      .locks(screen())
      .open();
}

void UIProfileMenu::LeaderMonsterSelectButtonEvent() {
  playSE(tapSound);
  Dialog(UIDialog::MEDIUM)
      .head("リーダーモンスター設定")
      .body(Template("Prefabs/UI/MainMenu/Profile/FavoriteMonsterSelect"), true)
      .close()
      .locks(screen())
      .open();
}

void UIProfileMenu::CopyIDToClipboard() { UserID::copyOwn(screen()); }

Step<> UIProfileMenu::LoadDiamndCurrency() {
  // Held across the wait, so the screen stays locked until the numbers are in the dialog or the
  // call has failed.
  const CanvasGroup::Lock lock = screen()->lock("the diamonds are counted");
  playSE(tapSound);
  const auto call = send<LoadCurrency>(nullptr);
  co_await replyTo(call);
  if (!call->GetResponse().success) {
    AppManager::getInstance().checkError({}, {}, &call->GetResponse());
    co_return;
  }
  Dialog notice;
  notice.head("所持内訳").body(Template("Prefabs/UI/MainMenu/Profile/diamond_breakdown")).close();
  // openedBody() is used only after open() has succeeded, so the amounts are filled in last.
  if (!notice.locks(screen()).open()) co_return;
  BreakdownDiamond& diamonds = notice.openedBody()->get<BreakdownDiamond>();
  diamonds.SetFreeDiamond(call->GetResponse().currency.free);
  diamonds.SetPaidDiamond(call->GetResponse().currency.charged);
}
