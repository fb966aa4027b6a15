/*
 * Fills a row with an item's name, text, icon and count, and runs the item's use when the button
 * is tapped. The count is looked up afresh in the user's items each time, so the row stores none
 * of its own. Using an item goes through a question, the server call and an update of the user's
 * data, with the dialog's buttons off all the while.
 */
#include "game/shop/ContentUseMapItem.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/Belongings.h"
#include "game/core/GameManager.h"
#include "game/map/MapMenuController.h"
#include "game/map/UseMapItemDialog.h"
#include "game/net/api/UseItem.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/icons/RewardItemIcon.h"

using namespace Orvane;

COMPONENT(ContentUseMapItem)

namespace {

Dialog notice(const char* key, const char* head, const char* text) {
  return Dialog().key(key).head(head).text(text).ok(UIPageFooter::ENTER);
}

}  // namespace

void ContentUseMapItem::setItemInfo(UseMapItemDialog& parentDialog, UserItemInfo::Stack ii) {
  parentDialog_ = parentDialog;
  itemInfo_ = ii->itemInfo;
  const ItemInfo& item = *itemInfo_;
  m_itemName->text = item.itemNamePrintable;
  m_desc->text = item.itemDescription;
  showCount();
  // Refreshes the count and the button whenever the belongings are replaced as a whole; the change
  // made after a use is shown by UsedRareRadar() itself.
  belongingsReplaced.add(*this, [this] { showCount(); });
  if (RewardItemIcon* icon = RewardItemIcon::CreateIcon(item.itemID)) {
    icon->object().setParent(m_iconParent.get());
    icon->ChangeIconBGType(RewardItemIcon::BASE_TYPE2);
  }
  m_useButton->onClick.add(*this, [this] { run(UsedItem()); });
}

// The server sends no stack for an item that is used up.
int ContentUseMapItem::held() const {
  const UserItemInfo::Stack stack = game().user->userItemInfo.find(itemInfo_->itemID);
  return stack ? stack->value : 0;
}

void ContentUseMapItem::showCount() {
  m_have->text = std::to_string(held());
  m_useButton->interactable = held() > 0;
}

Step<> ContentUseMapItem::UsedItem() {
  // The buttons come back on after the await, so each early return in UsedRareRadar() restores
  // them too.
  parentDialog_->buttonEventStatus(false);
  playSE(SoundManager::TAP_OK);
  if (itemInfo_->itemCategory == ITEMTYPE::RARERADAR) co_await UsedRareRadar();
  parentDialog_->buttonEventStatus(true);
}

Step<> ContentUseMapItem::UsedRareRadar() {
  Ref<UIDialog> dialog;
  if (const MapSpawnList& spawns = game().user->mapSpawnList;
      spawns.isRareSpawn || spawns.rareSpawnCoolTime == 0) {
    dialog = notice("falseDialog", "失敗", "すでにマップにレアモンスターが出ているときは使えません。").open();
    co_await answerTo(dialog);
    co_return;
  }
  dialog =
      notice("useDialog", "アイテム使用", "レアレーダーを使いますか？").cancel(UIPageFooter::CANCEL).open();
  const bool agreed = co_await answerTo(dialog);
  if (!agreed) co_return;

  // Kept for the comparison after a failure: with 3 before, still holding 3 ends the use, while 2
  // counts as used and goes on to the radar.
  const int before = held();
  const auto call = Net::Api::send<Net::Api::UseItem>(nullptr, itemInfo_->itemID, 1);
  co_await replyTo(call);
  const auto& reply = call->GetResponse();
  if (!reply.success) {
    co_await failureShown(&reply);
    if (held() >= before) co_return;
    // The item was used after all; only the reply was lost.
  }
  if (game().mapMenu) game().mapMenu->useRareRadar();
  game().user->userItemInfo.update(reply.item);
  showCount();
  dialog = notice("usedDialog", "アイテム使用", "レアレーダーを使用しました。").open();
  co_await answerTo(dialog);
}
