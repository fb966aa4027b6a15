#pragma once
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"

// The base of dialogs that are made with their screen and shown any number of times. The template is inactive
// and has a UIController that does not destroy it. While the dialog is open the game counts as busy, unless its
// screen sees to that itself, and the back key is the dialog's alone. It brings a dim of its own and ignores the
// scene's, which would be put below its screen and go with that.
class KeptDialog : public Component, public BackListener {
 public:
  bool open(bool setsBusy = true);  // false while it is open, or still going
  bool isOpen() const { return isView; }
  bool backPressed() override;

 protected:
  bool close();  // false when it is not open, or still coming
  virtual void opening() {}
  virtual void back() = 0;
  void destroyed() override;

 private:
  void ended();

  bool isView = false, setsBusy_ = false;
};
