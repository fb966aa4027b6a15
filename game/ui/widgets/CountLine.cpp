/*
 * Adds a summary line by instantiating the template under the list and filling both texts.
 */
#include "game/ui/widgets/CountLine.h"

COMPONENT(CountLine)

void CountLine::add(const Template& line, Object& list, const std::string& name, const std::string& number) {
  auto& made = line.instantiate<CountLine>(&list);
  made.name->text = name;
  made.number->text = number;
}
