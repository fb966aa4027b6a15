#pragma once

#include "tools/pictures/Picture.h"

// Turns a flat drawing into a soft, rounded body: the shape is inflated like a cushion and lit from the upper
// left, with cool shadows, a rim of light on the far side, and an outline in a darker shade of its colour.
struct Light {
  double density = 2;   // pixels for each design unit
  double line = 1.5;    // width of the outline around the drawing, in design units; 0: none
  double relief = 1;    // 0: flat
  double gloss = 0.25;  // strength of the small highlight
  double rim = 0.3;     // strength of the light on the far side

  Picture operator()(const Picture& flat) const;
};
