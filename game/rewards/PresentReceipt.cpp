// Receiving presents, and telling the player what became of each.
#include <algorithm>
#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/gacha/GachaNotices.h"
#include "game/gacha/GachaSteps.h"
#include "game/rewards/PresentMenuManager.h"
#include "game/rewards/PresentReceiveDialog.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/texts/Wording.h"

using namespace Orvane;
using namespace Net::Api;

namespace {

constexpr const char* summaryHead = "プレゼントうけとり";

// Returns null when no monster was merged into another or sold.
UIDialog* openMergeNotice(std::vector<UserData::UserMonster> monsters) {
  // Filters its own copy, so the receipt still holds all monsters for the summary.
  std::erase_if(monsters, [](const auto& monster) { return !monster.eaten && !monster.sold; });
  if (monsters.empty()) return nullptr;
  return monsters.size() == 1 ? SingleGachaReinfoce::open(monsters.front())
                              : MultiGachaReinfoce::open(monsters);
}

// The short message is for exactly one received present with nothing left behind; one received and
// two expired already opens the full list.
UIDialog* openSummary(const PresentMenuManager::Receipt& receipt) {
  if (receipt.received_presents.size() != 1 || receipt.failed_counts + receipt.expired_counts > 0)
    return PresentReceiveDialog::open(receipt);
  const UserItem& item = receipt.received_presents.front().item;
  const std::string& name = item.itemInfo->itemNamePrintable;
  // An amount below 2 is left out together with the line break, so a single item stays on one line
  // with the words that follow.
  const std::string what =
      item.value < 2 ? inGold(name) : inGold(name + "×" + std::to_string(item.value)) + "\n";
  return Dialog()
      .dark()
      .key("present_received")
      .head(summaryHead)
      .text(what + "をうけとりました！")
      .ok(UIPageFooter::ENTER)
      .open();
}

void LoadUserGameData(const PresentMenuManager::Receipt& receipt) {
  if (!receipt.updated_info) return;
  // Comes before the two refreshes so that they work on the new data.
  receipt.updated_info->apply();
  game().updateUIHeader();
  game().user->userPassiveSkillInfo.addPassiveSkillFromDic();
}

}  // namespace

Step<> PresentMenuManager::ReceivePresentAsync(std::vector<std::int64_t> ids) {
  // Held by the coroutine across all its waits and released on each way out.
  const CanvasGroup::Lock lock = object().get<CanvasGroup>().lock("receiving presents");
  const auto call = send<ReceivePresent>(nullptr, ids);
  co_await replyTo(call);
  // Refers into `call`, which the coroutine keeps alive until it ends.
  const Receipt& receipt = call->GetResponse();
  Ref<UIDialog> dialog;
  // Tested before `success`, so that this code gets its own message instead of the general failure
  // one.
  if (receipt.errorcode == OrvApiConst::ErrorCode::Present_Receive_All_Failed) {
    dialog =
        Dialog().head(summaryHead).text("持ちきれないか、期限が切れたため、\nうけとれませんでした。").open();
  } else if (!receipt.success) {
    co_await failureShown(&receipt);
    if (isUnanswered(receipt)) co_await RecievePresentList();  // the server may have carried out the call
    co_return;
  } else {
    LoadUserGameData(receipt);
    co_await showNewMonsters(&receipt);
    // Null when nothing was merged or sold; the wait below is then given null too.
    dialog = openMergeNotice(receipt.received_monsters);
    co_await answerTo(dialog);
    playSE(SoundManager::USE_CURRENCY);
    dialog = openSummary(receipt);
    // Runs while the summary is open, so the rows have already moved when the player closes it.
    moveToHistory(receipt.received_presents);
  }
  co_await answerTo(dialog);
  // Reached after a receipt and after the message that nothing could be received, since expired
  // presents may have to leave the list as well.
  co_await RecievePresentList();
}

Step<> PresentMenuManager::showNewMonsters(const Receipt* receipt) {
  // Returns before the menu slides, so the screen stays put when no monster is new.
  if (std::ranges::none_of(receipt->received_monsters, &UserData::UserMonster::is_new)) co_return;
  HidePresentMenu(true);
  // Waits for each introduction, so several new monsters appear one after another.
  for (const UserData::UserMonster& monster : receipt->received_monsters)
    if (monster.is_new) co_await introduceMonster(monster.monster_type, false, UIMonsterDetail::PRESENT_NEW);
  HidePresentMenu(false);
}
