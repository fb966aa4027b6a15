#pragma once
#include "engine/ui/Control.h"
#include "game/data/SortObject.h"
#include "game/ui/dialogs/KeptDialog.h"

// The dialog for sorting and filtering a list of monsters. Direction and filters are set in the SortObject at
// once, and there is no cancelling. When the dialog closes, it calls the operation "SortStart" of the screen,
// with the chosen sort key.
class UICharSort : public KeptDialog {
 public:
  static UICharSort& Create(Object& screen);

  std::vector<Ref<Button>> _RareButtonObject, _ElementalObject;  // for rarities and elements 1 to 5
  std::vector<Ref<Button>> _ButtonObject;                        // for the sort keys
  std::vector<Ref<Button>> _SortTypeButton;                      // ascending, descending
  FIELDS(_RareButtonObject, _ElementalObject, _ButtonObject, _SortTypeButton)

  void SetInit(std::vector<Orvane::SortState> keys);  // call it once, then open()
  void SortStart();                                   // closes the dialog
  void operations(Operations& list) override { OPERATION(SortStart) }

  // Looks of the buttons, also for other dialogs: one of several choices, and a filter that
  // leaves something out.
  static void setChosen(Button& button, bool chosen);
  static void setFilterButtonOnOff(Button& button, bool leftOut);

 protected:
  void opening() override;
  void back() override { SortStart(); }

 private:
  void onTap(Button& button, std::function<void()> change);
  void ButtonImageSet();

  std::vector<Orvane::SortState> stateList_;
  Orvane::SortState state_ = Orvane::SortState::Level;
};
