#include "game/shop/ContentUseMapItem.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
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
  _ParentDialog = parentDialog;
  m_itemInfo = std::move(ii);
  const ItemInfo& item = *m_itemInfo->itemInfo;
  m_itemName->text = item.itemNamePrintable;
  m_desc->text = item.itemDescription;
  showCount();
  if (RewardItemIcon* icon = RewardItemIcon::CreateIcon(item.itemID)) {
    icon->object().setParent(m_iconParent.get());
    icon->ChangeIconBGType(RewardItemIcon::BASE_TYPE2);
  }
  m_useButton->onClick.add(*this, [this] { run(UsedItem()); });
}

void ContentUseMapItem::showCount() {
  m_have->text = std::to_string(m_itemInfo->value);
  m_useButton->interactable = m_itemInfo->value > 0;
}

Step<> ContentUseMapItem::UsedItem() {
  _ParentDialog->buttonEventStatus(false);
  playSE(SoundManager::TAP_OK);
  if (m_itemInfo->itemInfo->itemCategory == ITEMTYPE::RARERADAR) co_await UsedRareRadar();
  _ParentDialog->buttonEventStatus(true);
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

  const std::string item = m_itemInfo->itemInfo->itemID;
  const int before = m_itemInfo->value;
  const auto call = Net::Api::send<Net::Api::UseItem>(nullptr, item, 1);
  {
    const Connecting busy;
    co_await *call;
  }
  const auto& reply = call->GetResponse();
  if (!reply.success) {
    co_await failureShown(&reply);
    if (const auto left = game().user->userItemInfo.find(item)) m_itemInfo = left;
    if (m_itemInfo->value >= before) co_return;
    // The item was used after all; only the reply was lost.
  }
  if (game().mapMenu) game().mapMenu->useRareRadar();
  if (reply.item.itemInfo) m_itemInfo = game().user->userItemInfo.update(reply.item);
  showCount();
  dialog = notice("usedDialog", "アイテム使用", "レアレーダーを使用しました。").open();
  co_await answerTo(dialog);
}
