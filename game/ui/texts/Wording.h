#pragma once
#include <string>
#include "game/base/DateTime.h"
#include "game/base/OrvaneCommon.h"

// Forms of text that shops, coupons and rewards share.
namespace Orvane {

// "2026年08月31日(月) 23:59 まで"
inline std::string untilText(DateTime end) { return formatDate(end, OrvaneCommon::DATATIME_DEFAULT_FORMAT); }

// A cell of a master table writes a line break as a backslash and an n.
inline std::string withLineBreaks(std::string cell) {
  for (std::size_t at = 0; (at = cell.find("\\n", at)) != std::string::npos;) cell.replace(at, 2, "\n");
  return cell;
}

// It wants a dark ground: see Dialog::dark().
inline std::string inGold(const std::string& text) { return "<color=#ffc000>" + text + "</color>"; }

}  // namespace Orvane
