#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/master/GachaMasters.h"

// A button that starts a draw (Prefabs/UI/Gacha/DrawButton). It shows the number of draws and the
// price. Its picture comes from the server and is kept until the game closes; without a picture it
// looks like any other button.
class GachaButton : public Component {
 public:
  // Loads a button's picture from the server. `done` runs also when that fails.
  static void LoadGachaButtonImage(int buttonID, std::function<void()> done);

  Ref<Text> m_rollNum, m_needCost;
  Ref<Image> m_costIcon;
  FIELDS(m_rollNum, m_needCost, m_costIcon)

  void SetGachaInfo(const Orvane::GachaInfo& gacha);
  Event<>& onClick() const { return object().get<Button>().onClick; }
};
