/*
 * Shows an item's picture with or without a count. The overloads of SetInit meet in show(), which
 * switches the count badge and the button together: both on for a stack, both off for a bare
 * picture name.
 */
#include "game/ui/icons/ItemIcon.h"

#include "game/core/GameManager.h"
#include "game/ui/icons/UITexutreSet.h"

using namespace Orvane;

COMPONENT(ItemIcon)

ItemIcon& ItemIcon::Create(Object* parent) {
  return Template("Prefabs/UI/MainMenu/Item/ItemIcon").instantiate<ItemIcon>(parent);
}

void ItemIcon::SetInit(Stack info, int id) {
  _ID = id;
  SetInit(std::move(info));
}

void ItemIcon::SetInit(Stack info) {
  _Info = std::move(info);
  // A stack without item data asks for an empty name, but its count is still shown. The stack
  // itself must not be null.
  show(_Info->itemInfo ? _Info->itemInfo->filePath : "", true);
  SetCountText(_Info->value);
}

void ItemIcon::SetInit(const ItemInfo& info, int value) {
  // Wraps a copy of the item in a new stack with an empty id, so the caller's item need not
  // outlive the icon.
  SetInit(std::make_shared<UserItem>(UserItem{std::make_shared<ItemInfo>(info), "", value}));
}

void ItemIcon::SetInit(const std::string& fileName) { show(fileName, false); }

void ItemIcon::show(const std::string& fileName, bool counted) {
  IconLoad(fileName, _ItemIcon.get());
  _Value->object().parent()->setActive(counted);
  object().get<Button>().setEnabled(counted);
}

// Called on a copy, because the callback may replace touchCallBack_.
void ItemIcon::OnClick() {
  if (const TouchCallBack callback = touchCallBack_) callback(*this);
}

Sprite ItemIcon::IconLoad(const std::string& fileName, Image* ImgObj) {
  const Sprite picture = game().GetTextureSet().GetItemIcon(fileName);
  // When no picture is found, the image keeps its earlier one; the caller can tell from the empty
  // result.
  if (ImgObj && picture) {
    ImgObj->sprite = picture;
    ImgObj->setNativeSize();
  }
  return picture;
}
