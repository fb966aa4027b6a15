#pragma once
#include <string>
#include "game/base/DateTime.h"
#include "game/base/OrvaneCommon.h"

// Text formats that shops, coupons and rewards share.
namespace Orvane {

// For example "2026年08月31日(月) 23:59 まで".
inline std::string untilText(DateTime end) { return formatDate(end, OrvaneCommon::DATATIME_DEFAULT_FORMAT); }

// Replaces each "\n" that is written as two characters in a master table by a line break.
inline std::string withLineBreaks(std::string cell) {
  for (std::size_t at = 0; (at = cell.find("\\n", at)) != std::string::npos;) cell.replace(at, 2, "\n");
  return cell;
}

// For texts on a dark background, see Dialog::dark().
inline std::string inGold(const std::string& text) { return "<color=#ffc000>" + text + "</color>"; }

}  // namespace Orvane
