#pragma once
#include <vector>

#include "engine/ui/InputField.h"
#include "game/battle_view/BattleUpdateManager.h"

class UIDialog;

namespace Orvane {

// The additional controls of a boss fight: the call for help, the exit, and the chat.
class PortalBossUIUpdater : public Y_BattleBase, public BackListener {
 public:
  Ref<Text> _NameText, _ComboCountText, endText;
  Ref<Button> _EscapeButton, _HelpButton, _LogOpenButton, _FixedPhraseButton;
  Ref<Object> _BattleEndObject;
  Ref<Button> _EscapeButton2, _ThankYouButton;
  Ref<InputField> _ChatInputField;
  Ref<Button> _FixedPhraseDialogBack;  // background and parent of the phrases; a tap closes them
  Ref<Object> _FixedPhraseList;
  Template phraseButton;
  FIELDS(_NameText, _ComboCountText, endText, _EscapeButton, _HelpButton, _LogOpenButton, _FixedPhraseButton,
         _BattleEndObject, _EscapeButton2, _ThankYouButton, _ChatInputField, _FixedPhraseDialogBack,
         _FixedPhraseList, phraseButton)

  bool isEndCloseFlag = false;  // an attempt is ending: no dialog opens

  void SetInit();
  void SetPortalAddress(const std::string& name, const std::string& address);
  void updateHelpButton();
  void helpAnswered(bool called);
  void CloseDialog();
  void SetViewingBattleEndUI(bool won);
  void UpdateComboCount(int count);

  bool backPressed() override;

 private:
  void initFixedPhrases();
  void SetActiveFixedPhrase(bool isActive);
  void PushFixedPharse(int id);
  void EscapeButtonPress();
  void HelpButtonPress();
  void SendChatMessage(const std::string& text);

  Ref<UIDialog> nowViewingDialog_;
  bool helpCalled_ = false;  // known before the server's state says so
};

}  // namespace Orvane
