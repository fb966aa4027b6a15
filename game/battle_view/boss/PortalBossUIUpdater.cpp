/*
 * Connects the buttons, the chat field and the back key of a boss fight with the chat object and
 * the server calls. SetInit needs the portal manager with its chat, and the progress info of the
 * fight. Messages, typed or chosen, pass through SendChatMessage to the connection. The two
 * dialogs share nowViewingDialog_, so that one is open at a time, and isEndCloseFlag blocks both
 * from CloseDialog until SetViewingBattleEndUI or the connection clears it.
 */
#include "game/battle_view/boss/PortalBossUIUpdater.h"

#include "engine/text/Utf8.h"
#include "game/audio_fx/SoundManager.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/battle_view/boss/PortalBattleManager.h"
#include "game/battle_view/boss/PortalBossChatObject.h"
#include "game/battle_view/boss/PortalBossConnection.h"
#include "game/core/GameManager.h"
#include "game/ui/dialogs/UIDialog.h"

namespace Orvane {
namespace {

// Counts characters instead of bytes, so that no Japanese character is cut apart. With a limit of
// 16, a text of 16 stays whole, and one of 17 becomes its first 15 characters and three dots. The
// limit must be at least 1.
std::string shortened(const std::string& text, std::size_t longest) {
  const std::u32string characters = toCodePoints(text);
  return characters.size() > longest ? toUtf8(characters.substr(0, longest - 1)) + "..." : text;
}

}  // namespace

COMPONENT(PortalBossUIUpdater)

void PortalBossUIUpdater::SetInit() {
  // Adds the tap sound to a button's action. The phrase buttons do not use it, as PushFixedPharse
  // plays the sound itself.
  const auto on = [this](Button& button, std::function<void()> action) {
    button.onClick.add(*this, [action = std::move(action)] {
      playSE(tapSound);
      action();
    });
  };
  const Ref<PortalBossChatObject> chat = battle().portalManager->chat;
  on(*_EscapeButton, [this] { EscapeButtonPress(); });
  on(*_EscapeButton2, [this] { EscapeButtonPress(); });
  on(*_HelpButton, [this] { HelpButtonPress(); });
  on(*_LogOpenButton, [chat] { chat->PushLogOpenButton(!chat->isLogOpen()); });
  on(*_FixedPhraseButton, [this] { SetActiveFixedPhrase(true); });
  on(*_FixedPhraseDialogBack, [this] { SetActiveFixedPhrase(false); });
  on(*_ThankYouButton, [this] {
    // Thanks can be sent once; nothing in this class enables the button again.
    _ThankYouButton->interactable = false;
    SendChatMessage("ありがとう！！");
  });
  _ChatInputField->backDrops = true;
  _ChatInputField->onEnded.add(*this, [this](std::string text) {
    _ChatInputField->setSilently({});
    SendChatMessage(text);
  });
  initFixedPhrases();
  updateHelpButton();
  const PortalBattleProgressInfo& fight = *battle().session().portalProgressInfo;
  SetPortalAddress(fight.nowPortalName(), fight.nowPortalAddress());
}

void PortalBossUIUpdater::initFixedPhrases() {
  game().userOptionInfo.InitFixedPhrase();
  for (const auto& phrase : game().userOptionInfo.chatPhraseList) {
    auto& button = phraseButton.instantiate<Button>(_FixedPhraseList.get());
    button.object().findInChildren<Text>(true)->text = phrase.value;
    button.onClick.add(*this, [this, id = phrase.id] { PushFixedPharse(id); });
  }
}

void PortalBossUIUpdater::SetActiveFixedPhrase(bool isActive) {
  _FixedPhraseDialogBack->object().setActive(isActive);
}

void PortalBossUIUpdater::PushFixedPharse(int id) {
  const auto& phrases = game().userOptionInfo.chatPhraseList;
  // The button knows just the id, so the phrase is looked up at the press. When the id is gone,
  // nothing is sent, but the phrases still close.
  const auto chosen = std::ranges::find(phrases, id, &ChatFixedPhraseInfo::id);
  if (chosen != phrases.end()) SendChatMessage(chosen->value);
  playSE(tapSound);
  SetActiveFixedPhrase(false);
}

void PortalBossUIUpdater::SetPortalAddress(const std::string& name, const std::string& address) {
  _NameText->text = shortened(name, 16);
  // "不明" means unknown, and such an address is left out. When the name is empty, the address
  // stands alone, without the bar.
  if (!address.empty() && address != "不明")
    _NameText->text += (name.empty() ? "" : " | ") + shortened(address, 12);
}

// Only the player who found the boss can call for help, and only once.
void PortalBossUIUpdater::updateHelpButton() {
  const auto& stat = battle().session().portalProgressInfo->stat;
  _HelpButton->interactable = stat.is_find_by_oneself && !stat.help_called && !stat.finished && !helpCalled_;
}

void PortalBossUIUpdater::SendChatMessage(const std::string& text) {
  if (!text.empty()) battle().portalManager->connection->SendLogMessage(text);
}

// --- dialogs. The fight goes on behind them.

void PortalBossUIUpdater::EscapeButtonPress() {
  if (isEndCloseFlag || nowViewingDialog_) return;
  Dialog question;
  // Once the outcome is known, leaving is no longer a flight. Only the wording differs; both
  // questions lead to the same PortalEscape.
  if (battle().portalManager->connection->isResultCreate())
    question.dark().head("退出確認").text("<color=#FFC000FF>退出しますか？</color>");
  else
    question.dark().head("敵前逃亡").text("<color=#FFC000FF>バトルから逃亡しますか？</color>");
  question.yes(whileAlive([this] { battle().BattleEnd(MapBattleManager::EndPattern::PortalEscape); })).no();
  nowViewingDialog_ = question.open();
}

// After a failed call the player may call for help again.
void PortalBossUIUpdater::helpAnswered(bool called) {
  helpCalled_ = called;
  updateHelpButton();
}

void PortalBossUIUpdater::HelpButtonPress() {
  if (isEndCloseFlag || nowViewingDialog_) return;
  Dialog question;
  question.head("救援要請").text("救援要請を送りますか？").cancel(UIPageFooter::CLOSE).yes(whileAlive([this] {
    // Locks the button before the call, so that a second tap cannot ask again while the answer is
    // on its way. helpAnswered(false) takes this back.
    helpCalled_ = true;
    updateHelpButton();
    battle().portalManager->connection->Start_CallHelp();
  }));
  nowViewingDialog_ = question.open();
}

void PortalBossUIUpdater::CloseDialog() {
  MapBattleManager::dismiss(nowViewingDialog_);
  isEndCloseFlag = true;
}

void PortalBossUIUpdater::SetViewingBattleEndUI(bool won) {
  // CloseDialog has set this flag. Left set, EscapeButtonPress would return at once and the player
  // could not leave.
  isEndCloseFlag = false;
  _EscapeButton->object().setActive(false);
  _HelpButton->object().setActive(false);
  endText->text = won ? "ボスを倒した！" : "ボスは逃げてしまった…";
  _BattleEndObject->setActive(true);
}

void PortalBossUIUpdater::UpdateComboCount(int count) {
  _ComboCountText->object().parent()->setActive(true);
  _ComboCountText->text = std::to_string(std::max(count, 0));
}

// The back key closes the phrases or the log. When neither is open, it asks whether to leave.
bool PortalBossUIUpdater::backPressed() {
  if (game().state.state != StateManager::STATE::BATTLE) return false;  // the result is shown
  PortalBossChatObject& chat = *battle().portalManager->chat;
  if (_FixedPhraseDialogBack->object().activeSelf())
    _FixedPhraseDialogBack->press();
  else if (chat.isLogOpen())
    chat.PushLogOpenButton(false);
  else if (!game().state.isForceEvent())
    EscapeButtonPress();
  // The key counts as handled even during a forced event, when nothing opens.
  return true;
}

}  // namespace Orvane
