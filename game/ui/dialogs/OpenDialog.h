#pragma once
#include "game/core/GameManager.h"

// While any of these exists, the game counts as busy with a dialog: map, menus and back key wait.
class OpenDialog {
 public:
  OpenDialog() { ++open_, game().state.isDialog = true; }
  ~OpenDialog() {
    if (--open_ == 0) game().state.isDialog = false;
  }
  OpenDialog(const OpenDialog&) = delete;
  OpenDialog& operator=(const OpenDialog&) = delete;

 private:
  static inline int open_ = 0;
};
