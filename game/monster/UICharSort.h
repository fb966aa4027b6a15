#pragma once
#include "engine/ui/Control.h"
#include "game/data/SortObject.h"
#include "game/ui/dialogs/KeptDialog.h"

// The dialog in which the player orders and filters a list of monsters. Direction and filters go to the
// SortObject at once. There is no cancelling: on closing, the screen that it stands on gets the operation
// "SortStart" with the chosen key.
class UICharSort : public KeptDialog {
 public:
  static UICharSort& Create(Object& screen);

  std::vector<Ref<Button>> _RareButtonObject, _ElementalObject;  // for 1 to 5
  std::vector<Ref<Button>> _ButtonObject;                        // for the keys
  std::vector<Ref<Button>> _SortTypeButton;                      // rising, falling
  FIELDS(_RareButtonObject, _ElementalObject, _ButtonObject, _SortTypeButton)

  void SetInit(std::vector<Orvane::SortState> keys);  // once; then open()
  void SortStart();                                   // closes it
  void operations(Operations& list) override { OPERATION(SortStart) }

  // The two kinds of button, also for other dialogs: one of several, and one that leaves something out.
  static void setChosen(Button& button, bool chosen);
  static void setFilterButtonOnOff(Button& button, bool leftOut);

 protected:
  void opening() override;
  void back() override { SortStart(); }

 private:
  void onTap(Button& button, std::function<void()> change);
  void ButtonImageSet();

  std::vector<Orvane::SortState> _StateList;
  Orvane::SortState _State = Orvane::SortState::Level;
};
