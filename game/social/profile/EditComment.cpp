/*
 * Checks text from an edit dialog and saves it as one field of the profile. For a comment or a
 * name, EditEvent() picks the field and calls confirm(), which either turns the text away through
 * refuse() or starts save(); both close the surrounding dialog. A deck name takes neither way: its
 * EditEvent() just clears the input.
 */
#include "game/social/profile/EditComment.h"

#include "engine/text/Utf8.h"
#include "game/core/AppManager.h"
#include "game/social/profile/ProfileChange.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/texts/Emoji.h"
#include "game/ui/texts/SurrogateCheck.h"

using namespace Orvane;

COMPONENT(EditComment)
COMPONENT(EditName)
COMPONENT(EditDeckName)

char16_t EditComment::OnValidateInput(const std::string&, int, char16_t addedChar) {
  // These are the halves of UTF-16 surrogate pairs, so a character beyond U+FFFF is dropped half
  // by half.
  const bool surrogate = addedChar >= 0xd800 && addedChar < 0xe000;
  return surrogate || addedChar == '\r' || addedChar == '\n' || isEmoji(addedChar) || isInvisible(addedChar)
             ? u'\0'
             : addedChar;
}

void EditComment::EditEvent() {
  confirm(&UserInfo::profilComment, "コメントを編集", "コメント編集に失敗しました。");
}

void EditName::EditEvent() {
  const std::string typed = m_inputField->text();
  std::string_view name = typed;
  // nextCodePoint() moves rest forward, and name follows only past a space. Leading spaces go and
  // trailing ones stay: "  Bob " becomes "Bob ".
  for (std::string_view rest = name; !rest.empty() && engine::isSpace(nextCodePoint(rest));) name = rest;
  // confirm() and save() read the field again, so the shortened name has to be put back first.
  m_inputField->setText(std::string(name));
  if (name.empty()) return refuse("新しい名前", "入力されていません。");
  confirm(&UserInfo::userName, "新しい名前", "名前の変更に失敗しました。");
}

void EditDeckName::EditEvent() {
  if (SurrogateCheck::CheckStringIsSurrogate(m_inputField->text())) m_inputField->setText("");
}

void EditComment::confirm(std::string UserInfo::*field, const char* head, const char* failure) {
  if (SurrogateCheck::CheckStringIsSurrogate(m_inputField->text()))
    return refuse(head, "使用できない文字が含まれています。");
  run(save(field, failure));
}

void EditComment::refuse(const char* head, const char* text) {
  Dialog().head(head).text(text).close().open();
  object().findInParents<UIDialog>()->onCloseEventClick(0);
}

Step<> EditComment::save(std::string UserInfo::*field, const char* failure) {
  UIDialog& dialog = *object().findInParents<UIDialog>();
  const CanvasGroup::Lock lock = dialog.object().get<CanvasGroup>().lock("the profile is saved");
  const ProfileSave call = co_await changeProfile(field, m_inputField->text());
  if (!call->GetResponse().success) AppManager::getInstance().checkError({}, failure, &call->GetResponse());
  dialog.onCloseEventClick(0);
}
