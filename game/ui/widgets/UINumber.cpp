#include "game/ui/widgets/UINumber.h"

#include "engine/text/Text.h"

COMPONENT(UINumber)

std::string UINumber::grouped(std::int64_t value) {
  std::string text = std::to_string(value);
  const std::size_t first = value < 0 ? 1 : 0;
  for (std::size_t at = text.size(); at > first + 3;) text.insert(at -= 3, ",");
  return text;
}

void UINumber::setNumber(int value) {
  value_ = value;
  object().get<Text>().text = format(value);
}

void UINumber::setNumber2(int value, int maxValue) {
  setNumber(value);
  object().get<Text>().text += "/" + format(maxValue);
}

void UINumber::setNumberAction(int value) {
  if (useAction) nextValue_ = value;
}

void UINumber::onNumberAction() {
  if (const std::optional<int> value = std::exchange(nextValue_, {})) setNumber(*value);
}
