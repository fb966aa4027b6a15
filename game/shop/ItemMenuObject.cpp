/*
 * Lets the player browse their items as pages of icons on two tabs. The list is loaded first and
 * stored as the player's own, then Init builds the pages and cells of both tabs from it and fades
 * in. After that isGiftMode_ decides which tab the handlers work on, through tab(). Pages are only
 * shown, hidden and moved, and a single selection frame travels from icon to icon.
 */
#include "game/shop/ItemMenuObject.h"
#include "engine/ui/Layout.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/Util.h"
#include "game/core/GameManager.h"
#include "game/net/api/GetItemList.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/icons/ItemIcon.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/texts/Wording.h"

using namespace Orvane;

COMPONENT(ItemMenuObject)

namespace {

// Cell number i lies on page i / 15, so cell 15 is the first one on the second page.
constexpr std::size_t cellsOnPage = 15;
constexpr float slideSeconds = OrvaneCommon::UIMoveTime;

void leave() { game().setUITransition(MENUTYPE::MAINMENU); }

}  // namespace

void ItemMenuObject::started() {
  // Init gives each tab at least one page, so a tab with pages means that the screen was already
  // built and needs no loading.
  if (items_.pages.empty()) run(loadItem());
}

Step<> ItemMenuObject::loadItem() {
  const auto call = Net::Api::send<Net::Api::GetItemList>(nullptr);
  co_await replyTo(call);
  if (call->GetResponse().success) {
    // Must come before Init, which builds the tabs from this list.
    game().user->userItemInfo.itemList = call->GetResponse().items;
    Init();
  } else {
    co_await failureShown(&call->GetResponse());
    leave();
  }
}

void ItemMenuObject::Init() {
  // Init must run only once, since fill adds to the pages and cells that are there.
  UIPageFooter::Create(object())->SetReturnEvent(leave);
  fill(items_, *_ItemListPoint, false);
  fill(gifts_, *_GiftListPoint, true);
  // The first pass connects tab 0 and the right arrow, the second tab 1 and the left arrow.
  for (const bool first : {true, false}) {
    m_tabController->m_tabs.at(first ? 0 : 1)->object().get<Button>().onClick.add(*this, [this, first] {
      playSE(SoundManager::TAP_OK);
      TabButtonPush(first);
    });
    (first ? _RightArrow : _LeftArrow)->onClick.add(*this, [this, first] { run(ScrollStart(first)); });
  }
  TabButtonPush(true);
  object().get<UIController>().startFadeIn();
}

// A tab without anything has one empty page.
void ItemMenuObject::fill(Tab& filled, Object& point, bool gifts) {
  filled.pages.push_back(_ItemListContent.instantiate(&point));
  for (const UserItemInfo::Stack& stack : game().user->userItemInfo.itemList) {
    // Stacks without master data are left out, which lets ItemButtonPush dereference itemInfo
    // unchecked.
    if (!stack->itemInfo || (stack->itemInfo->itemCategory == ITEMTYPE::GIFT) != gifts) continue;
    // Checked before a cell is added: the 16th item finds 15 cells on one page and opens the
    // second. Exactly 15 items leave no empty page behind.
    if (filled.cells.size() == filled.pages.size() * cellsOnPage)
      filled.pages.push_back(_ItemListContent.instantiate(&point, false));
    ItemIcon& icon = _ItemIconObject.instantiate<ItemIcon>(
        &filled.pages.back()->findInChildren<GridLayout>(true)->object());
    icon.SetInit(stack, static_cast<int>(filled.cells.size()));
    filled.cells.push_back({icon.object(), stack});
    // The callback keeps a copy of the cell, because the vector may move its elements as it grows.
    icon.SetCallBack([this, cell = filled.cells.back()](ItemIcon&) {
      playSE(tapSound);
      ItemButtonPush(cell);
    });
  }
}

// Each tab remembers its page; the first item on that page gets selected.
void ItemMenuObject::TabButtonPush(bool itemTab) {
  // Comes first because tab() below depends on it.
  isGiftMode_ = !itemTab;
  m_tabController->SetTabActive(itemTab ? 0 : 1);
  _ItemListPoint->setActive(itemTab);
  _GiftListPoint->setActive(!itemTab);
  const bool empty = tab().cells.empty();
  itemText->setActive(empty && itemTab);
  giftText->setActive(empty && !itemTab);
  _DetailObject->setActive(!empty);
  _SelectFrame->setActive(false);
  // On page 2 this selects cell 30. The cell exists, since a further page is made only when there
  // is an item to put on it.
  if (!empty) ItemButtonPush(tab().cells.at(tab().page * cellsOnPage));
  ArrowCheck();
}

void ItemMenuObject::ItemButtonPush(const Cell& cell) {
  _SelectFrame->setParent(cell.icon.get());
  _SelectFrame->toFirst();  // behind the item's count
  _SelectFrame->setActive(true);
  // After quick taps the earlier animation could still be running and would fight with the new
  // scale.
  cancelTweens(*_SelectFrame);
  _SelectFrame->setScale(1.15f);
  scaleTo(*_SelectFrame, 1, 0.15f).ease(Ease::outQuad);

  const ItemInfo& item = *cell.stack->itemInfo;
  _ItemName->text = item.itemName();
  _ItemDescription->text = item.itemDescription;
  _ItemValue->text = std::to_string(cell.stack->value);
  _DateObject->setActive(item.dateDispFlag);
  _EndDate->text = untilText(Util::fromJapan(item.endDate));
  _DialogImage->sprite = game().GetTextureSet().GetItemIcon(item.filePath);
}

Step<> ItemMenuObject::ScrollStart(bool moveRight) {
  playSE(tapSound);
  const CanvasGroup::Lock lock = object().get<CanvasGroup>().lock("turning the page");
  Object& from = *tab().pages.at(tab().page);
  // ArrowCheck hides the arrow that would lead past either end; this keeps the unsigned page
  // number from wrapping below 0.
  moveRight ? ++tab().page : --tab().page;
  Object& to = *tab().pages.at(tab().page);
  ArrowCheck();
  // No item on the new page is selected until the player taps one; the details of the last
  // selection stay.
  _SelectFrame->setActive(false);

  // With pages 600 wide, moving right starts the new page at 600 and sends the old one to -600.
  // Both slide together, as only the second move is awaited.
  const float way = moveRight ? to.size().x : -to.size().x;
  to.setLocalPosition({way, 0});
  to.setActive(true);
  moveX(from, -way, slideSeconds).ease(Ease::outQuad);
  co_await moveX(to, 0, slideSeconds).ease(Ease::outQuad);
  from.setActive(false);
}

void ItemMenuObject::ArrowCheck() {
  const std::size_t page = tab().page, pages = tab().pages.size();
  _LeftArrow->object().setActive(page > 0);
  _RightArrow->object().setActive(page + 1 < pages);
  _HaveText->text = std::to_string(page + 1) + "/" + std::to_string(pages);
}
