#pragma once

#include "tools/pictures/Picture.h"

// Turns a flat drawing into a soft, rounded body: its outline is blown up like a cushion and lit from the
// upper left, with cool shadows, a rim of light on the far side and a line in its own darker colour around
// it.
struct Light {
  double density = 2;   // pixels a unit
  double line = 1.5;    // width of the line outside the drawing, in units; 0: none
  double relief = 1;    // 0: flat
  double gloss = 0.25;  // strength of the small highlight
  double rim = 0.3;     // strength of the light on the far side

  [[nodiscard]] Picture operator()(const Picture& flat) const;
};
