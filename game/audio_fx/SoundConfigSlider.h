#pragma once
#include "game/base/Engine.h"

// Binds the slider on its object to one of the two volumes. Every change is heard and stored at once.
class SoundConfigSlider : public Component {
 public:
  enum NowObject { BGM, SE };
  int _ThisMode = BGM;
  FIELDS(_ThisMode)

 protected:
  void started() override;
};
