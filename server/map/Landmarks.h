#pragma once

#include "server/map/Brush.h"

// Paints the landmark of a portal with this theme, about 130 pixels square around the origin. The portal's
// figure will cover the middle and the north, so the typical things stand beside and below.
void paintLandmark(Brush& brush, int theme);
