#pragma once
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"
#include "game/ui/dialogs/OpenDialog.h"

// Base of dialogs that are created with their screen and can be shown many times. The template must be
// inactive, with a UIController that does not destroy it. While the dialog is open, the game counts as busy
// (unless `setsBusy` is false) and the back key belongs to the dialog. It has a dim background of its own,
// because the scene's background would be placed below the dialog's screen and be destroyed with that screen.
class KeptDialog : public Component, public BackListener {
 public:
  bool open(bool setsBusy = true);  // false while the dialog is open or fading out
  bool isOpen() const { return isOpen_; }
  bool backPressed() override;

 protected:
  bool close();  // false when the dialog is not open or still fading in
  virtual void opening() {}
  virtual void back() = 0;
  void destroyed() override;

 private:
  void ended();

  bool isOpen_ = false;
  std::optional<OpenDialog> busy_;
};
