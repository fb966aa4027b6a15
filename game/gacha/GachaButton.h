#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/master/GachaMasters.h"

// A button that draws (Prefabs/UI/Gacha/DrawButton): how often, and for how much. Its picture comes from the
// server and is kept for the run; without one it looks like any other button.
class GachaButton : public Component {
 public:
  // Fetches a picture anew; `done` runs also when that fails.
  static void LoadGachaButtonImage(int buttonID, std::function<void()> done);

  Ref<Text> m_rollNum, m_needCost;
  Ref<Image> m_costIcon;
  FIELDS(m_rollNum, m_needCost, m_costIcon)

  void SetGachaInfo(const Orvane::GachaInfo& gacha);
  Event<>& onClick() const { return object().get<Button>().onClick; }
};
