/*
 * Confirms a sale, carries it out and shows the result. RequestMonsterSell() starts
 * StartMonsterSellAPI(), which sells in parts and then runs loadDeck() to fetch box and teams and
 * open the result; a failed part goes through refused(), which either frees the buttons or loads
 * as well. selling_ blocks both buttons from "yes" until the player may be asked again. gained_ is
 * summed from the replies, or worked out from the balance when unsure_ says that a reply can't be
 * relied on. The screen's _NowDialogMode stays set from this dialog through to the closing of the
 * result.
 */
#include "game/strengthen/sale/UISellDialog.h"

#include <algorithm>

#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/LoadCurrency.h"
#include "game/net/api/LoadDeck.h"
#include "game/net/api/MonsterSell.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/navigation/MenuBadgeInfo.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/widgets/UINumber.h"

using namespace Orvane;
using namespace Orvane::Net::Api;

namespace {

// The lowest rarity that brings up the warning: 3 keeps the template's message, 4 replaces it.
constexpr int rareFrom = 4;

// The result of a sale: the coins and medals.
class UISellResultDialog : public Component, public BackListener {
 public:
  Ref<Text> mCoinText, mMedalText;
  FIELDS(mCoinText, mMedalText)

  void setText(UIMonsterSell& monsterSell, SalePrice gained) {
    screen_ = monsterSell;
    screen_->_NowDialogMode = true;
    mCoinText->text = UINumber::grouped(gained.coins);
    mMedalText->text = UINumber::grouped(gained.medals);
    playSE("SE-15EARNING");
  }

  void onButtonNo() {
    UIController& controller = object().get<UIController>();
    // Ignored unless the dialog is at rest and no forced event runs. backPressed() still reports
    // the key as handled, so it goes no further.
    if (controller.state() != UIController::WAIT || game().state.isForceEvent()) return;
    playSE(cancelSound);
    controller.startFadeOut();
    screen_->_NowDialogMode = false;
  }
  bool backPressed() override { return onButtonNo(), true; }
  void operations(Operations& list) override { OPERATION(onButtonNo) }

 private:
  Ref<UIMonsterSell> screen_;
};

}  // namespace

COMPONENT(UISellDialog)
COMPONENT(UISellResultDialog)

UISellDialog& UISellDialog::Create(UIMonsterSell& screen) {
  auto& dialog =
      Template("Prefabs/Monster/Sell/UISellDialog").instantiate<UISellDialog>(screen.object().parent());
  dialog.screen_ = screen;
  screen._NowDialogMode = true;
  return dialog;
}

void UISellDialog::setSellDataList(const MonsterDic& sellMonsterInfoList) {
  // The dialog keeps its own map, so the sale does not depend on the screen's choice, which may be
  // cleared meanwhile.
  _DicMonster = sellMonsterInfoList;
  CreateMonsterList(MonsterBoxManager::None);
  setListContentSpacing({3, 2});
  const SalePrice price = getCoinAndMedal(_DicMonster);
  coinText->text = UINumber::grouped(price.coins);
  medalText->text = UINumber::grouped(price.medals);
  sellCountText->text = std::to_string(_DicMonster.size());
  if (std::ranges::any_of(_DicMonster, [](const auto& entry) { return entry.second->rare >= rareFrom; }))
    messageText->text =
        "引き取るモンスターの中に<color=#ffc000ff>★4以上</color>の<color=#ffc000ff>レアなモンスター</color>"
        "が含まれているけど本当にいいかしら？";
}

bool UISellDialog::waitsForAnswer() const {
  return !selling_ && object().get<UIController>().state() == UIController::WAIT &&
         !game().state.isForceEvent();
}

void UISellDialog::onButtonNo() {
  if (!waitsForAnswer()) return;
  playSE(cancelSound);
  object().get<UIController>().startFadeOut();
  screen_->_NowDialogMode = false;
}

void UISellDialog::RequestMonsterSell() {
  if (!waitsForAnswer()) return;
  playSE(tapSound);
  selling_ = true;
  const UserGameInfo& user = *game().user;
  // The balance before the first part, from which loadDeck() can work out the whole gain. gained_
  // starts again at zero because the player may say yes again after a refusal.
  had_ = {user.money, user.medal};
  gained_ = {};
  run(StartMonsterSellAPI());
}

// Sells the monsters, in several calls when there are more than the server accepts at once.
Step<> UISellDialog::StartMonsterSellAPI() {
  // next moves on as keys are collected: with a limit of 40, 99 monsters would go as 40, 40 and
  // 19. It is held across the waits, so _DicMonster must not change before the loop ends.
  for (auto next = _DicMonster.begin(); next != _DicMonster.end();) {
    std::vector<std::string> keys;
    while (next != _DicMonster.end() && keys.size() < MonsterSell::most) keys.push_back(next++->first);
    const auto sale = send<MonsterSell>(nullptr, keys);
    co_await replyTo(sale);
    const MonsterSell::Response& reply = sale->GetResponse();
    if (!reply.success) co_return refused(reply);
    // Each part is booked as soon as it succeeds, so a later failure does not lose what was
    // already earned.
    soldAny_ = true;
    for (const std::string& key : keys) MenuBadgeInfo::removeNewMosnterID(_DicMonster.at(key)->id);
    gained_.coins += reply.sold_results.money_get;
    gained_.medals += reply.sold_results.medal_get;
    screen_->applyCointMedal(reply.sold_results.money_get, reply.sold_results.medal_get);
  }
  co_await loadDeck();
}

// Handles a failed sale. When the server has clearly refused the first call, nothing has changed and the
// player is asked again. Otherwise the game loads what is left: a sale is never sent twice.
void UISellDialog::refused(const Reply& reply) {
  using enum OrvApiConst::ErrorCode;
  // Codes after Monster_Sell_Not_Having, up to and including Monster_Sell_UnKnown, are clear
  // refusals. Any other code leaves open whether the monsters were sold.
  unsure_ = reply.errorcode <= Monster_Sell_Not_Having || reply.errorcode > Monster_Sell_UnKnown;
  onError(reply, [this] {
    // After a clear refusal of a later part, gained_ is already right, so loadDeck() runs without
    // asking for the balance.
    if (soldAny_ || unsure_)
      run(loadDeck());
    else
      selling_ = false;
  });
}

Step<> UISellDialog::loadDeck() {
  const auto again = [this] { run(loadDeck()); };
  const auto decks = send<LoadDeck>(nullptr);
  const auto purse = unsure_ ? send<LoadCurrency>(nullptr) : nullptr;
  {
    // Ends with this block, so the waiting display is gone before an error or the result appears.
    const Connecting busy;
    co_await *decks;
    if (purse) co_await *purse;
  }
  const LoadDeck::Response& reply = decks->GetResponse();
  // Nothing is stored until both replies are good, so a retry starts from unchanged data.
  if (!reply.success) co_return onError(reply, again);
  if (purse && !purse->GetResponse().success) co_return onError(purse->GetResponse(), again);

  UserGameInfo& user = *game().user;
  // Monsters come first, because the teams are converted with them.
  user.userMonsterInfo = UserData::convertMonsterInfoFromAPI(reply.monsters);
  user.userDeckInfo =
      UserData::convertDeckInfoFromAPI(reply.decks, user.userMonsterInfo, reply.selected_decks);
  if (purse) {
    const SalePrice now{purse->GetResponse().money, purse->GetResponse().medal};
    // Suppose 1000 coins at the start, 200 booked from the first part and a second part worth 150
    // whose reply was lost. The server says 1350, so gained_ becomes 350, while only the missing
    // 150 is added to the local 1200.
    gained_ = {now.coins - had_.coins, now.medals - had_.medals};
    screen_->applyCointMedal(now.coins - user.money, now.medals - user.medal);
  }
  const auto isStillThere = [&user](const auto& entry) {
    return user.userMonsterInfo.monsterDic.contains(entry.first);
  };
  // A single missing monster is enough to go on to the result.
  if (std::ranges::all_of(_DicMonster, isStillThere)) {  // nothing was sold: the player is asked again
    selling_ = unsure_ = false;
    co_return;
  }
  screen_->reloadMonsterDeck();
  auto& result =
      Template("Prefabs/Monster/Sell/UISellResultDialog").instantiate<UISellResultDialog>(object().parent());
  // Sets _NowDialogMode again, which is why this dialog fades out without clearing it.
  result.setText(*screen_, gained_);
  result.object().get<UIController>().startFadeIn();
  object().get<UIController>().startFadeOut();
}

// then uses the dialog, so whileAlive ties it to the dialog's life.
void UISellDialog::onError(const Reply& reply, std::function<void()> then) {
  AppManager::getInstance().checkError(whileAlive(std::move(then)), "", &reply);
}
