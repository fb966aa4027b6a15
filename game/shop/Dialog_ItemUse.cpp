// The dialog that offers two kinds of food which restore stamina, and the dialog that shows the result.
#include "game/core/GameManager.h"
#include "game/net/api/UseItem.h"
#include "game/shop/ItemMenuObject.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/icons/ItemIcon.h"
#include "game/ui/navigation/UIController.h"

using namespace Orvane;

namespace {

// One kind of food and the button to use it.
class Dialog_ItemFrame : public Component {
 public:
  Ref<Button> _UseButton;
  Ref<ItemIcon> _ItemIcon;
  Ref<Text> _NameText;
  FIELDS(_UseButton, _ItemIcon, _NameText)

  void SetInit(const UserItemInfo::Stack& info, const ItemInfo& MasterItemData) {
    // A player who owns none of this food has no stack, so the frame shows a count of 0 and its
    // button is off. ItemUse relies on that, because it dereferences the stack without a check.
    const int count = info ? info->value : 0;
    _NameText->text = MasterItemData.itemName();
    _ItemIcon->SetInit(MasterItemData, count);
    _UseButton->interactable = count > 0;
  }
};

// The body of the result dialog: the stamina before and after.
class Dialog_ItemResult : public Component {
 public:
  Ref<Text> ItemName, OldStamina, NewStamina;
  FIELDS(ItemName, OldStamina, NewStamina)

  void SetInit(const UserItem& item, const std::vector<int>& stamina) {
    ItemName->text = item.itemInfo->itemName() + "を使用して";
    // The list holds the stamina before the use, then after it: {20, 70} shows "20" and "70". With
    // fewer than two entries both texts become "-" instead of reading past the end.
    OldStamina->text = stamina.size() < 2 ? "-" : std::to_string(stamina[0]);
    NewStamina->text = stamina.size() < 2 ? "-" : std::to_string(stamina[1]);
  }
};

// The body of the dialog that offers the food.
class Dialog_ItemUse : public Component {
 public:
  using ItemResultDialog = std::function<void()>;

  Template _ResultDialog;
  Ref<Dialog_ItemFrame> _LeftFrame, _RightFrame;
  FIELDS(_ResultDialog, _LeftFrame, _RightFrame)

  void SetInit(UIDialog& dialog) {
    // Kept because ItemUse has to close this dialog from inside its body.
    parentDialog_ = dialog;
    offer(*_LeftFrame, "100");
    offer(*_RightFrame, "101");
  }
  // Adds an action that runs when the player closes the result dialog.
  void setResultDialogAction(ItemResultDialog action) { callback_.push_back(std::move(action)); }

 private:
  void offer(Dialog_ItemFrame& place, const std::string& id) {
    const ItemInfo* food = game().master.getItemInfo(id);
    // Food that the master data doesn't know hides its frame; the other frame still works.
    place.object().setActive(food != nullptr);
    if (!food) return;
    const UserItemInfo::Stack stack = game().user->userItemInfo.find(id);
    place.SetInit(stack, *food);
    place._UseButton->onClick.add(*this, [this, stack] { run(ItemUse(stack)); });
  }

  // Uses one unit of the food. The dialog closes after success and failure alike, but the result
  // dialog follows only a success.
  Step<> ItemUse(UserItemInfo::Stack item) {
    // Not set back later, since both outcomes end by closing the dialog.
    parentDialog_->EventPermission = false;
    const auto call = Net::Api::send<Net::Api::UseItem>(nullptr, item->itemInfo->itemID, 1);
    co_await replyTo(call);
    if (call->GetResponse().success) {
      // Mirrors the single unit sent in the request, so the list needn't be loaded again.
      --item->value;
      // Must be set before the close below, so that the result opens once this dialog has faded
      // out. The handler holds the item and the call by value, because it runs after this
      // coroutine may have ended.
      parentDialog_->object().get<UIController>().setFadeOutEnd(
          [this, item, call](UIController&) { ItemUseResultCreate(*item, call->GetResponse().returns_int); });
    } else {
      co_await failureShown(&call->GetResponse());
    }
    parentDialog_->onCloseEventClick(0);
  }

  void ItemUseResultCreate(const UserItem& item, const std::vector<int>& returnsInt) const {
    Dialog result;
    // Copies the actions, so closing the result doesn't depend on this component, whose dialog is
    // already gone by then.
    const auto closed = [actions = callback_] {
      for (const ItemResultDialog& action : actions) action();
    };
    if (result.head("アイテム使用結果").body(_ResultDialog).close(closed).open())
      result.openedBody()->get<Dialog_ItemResult>().SetInit(item, returnsInt);
  }

  Ref<UIDialog> parentDialog_;
  std::vector<ItemResultDialog> callback_;
};

}  // namespace

COMPONENT(Dialog_ItemFrame)
COMPONENT(Dialog_ItemResult)
COMPONENT(Dialog_ItemUse)

void ItemMenuObject::StaminaRecoveryDialogCreate() {
  Dialog offer(UIDialog::MEDIUM);
  if (UIDialog* dialog = offer.head("確認").body(Template("Prefabs/UI/MainMenu/Item/Dialog_ItemUse")).open())
    offer.openedBody()->get<Dialog_ItemUse>().SetInit(*dialog);
}
