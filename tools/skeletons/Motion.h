#pragma once

#include <string>
#include <vector>

#include "tools/skeletons/Figure.h"

// Converts the short lines of a motion to the timelines of a .skel file, for the bones and slots of a figure.
// content/skeletons/README.md describes the lines.
std::string writeMotion(const std::string& name, double length, const std::string& lines,
                        const std::vector<Figure::Bone>& bones, const std::vector<Figure::Slot>& slots);
