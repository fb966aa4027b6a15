#pragma once

#include "server/map/Brush.h"

// Paints what a portal of this theme stands at, about 130 pixels square around the origin. The portal's own
// figure covers the middle and what lies north of it, so what tells the place stands beside and below.
void paintLandmark(Brush& brush, int theme);
