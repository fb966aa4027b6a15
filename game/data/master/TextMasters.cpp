/*
 * Builds a page's text by joining its lines, taking for each the wording that its flag selects.
 */
#include "game/data/master/TextMasters.h"

namespace Orvane {

std::string textOfPage(const std::vector<MasterScenarioInfo>& lines, std::size_t most) {
  std::string text;
  for (std::size_t i = 0; i < lines.size() && i < most; ++i) {
    if (i > 0) text += '\n';
    text += lines[i].is2ndText ? lines[i].mainText2 : lines[i].mainText;
  }
  return text;
}

}  // namespace Orvane
