#pragma once
#include <optional>

#include "game/base/Engine.h"

// Shows a number, or a value and its maximum, in the text of its object.
class UINumber : public Component {
 public:
  static std::string grouped(std::int64_t value);  // 1,234,567

  bool isComma = false;
  bool useAction = false;  // otherwise setNumberAction() has no effect
  FIELDS_AS("isComma, useAction, value", isComma, useAction, value_)

  void setNumber(int value);
  void setNumber2(int value, int maxValue);
  void setNumberAction(int value);  // shows the number in the next frame
  void onNumberAction();            // shows that number at once
  void operations(Operations& list) override { OPERATION(onNumberAction) }

 protected:
  void created() override { setNumber(value_); }
  void frame() override { onNumberAction(); }

 private:
  std::string format(int value) const { return isComma ? grouped(value) : std::to_string(value); }

  int value_ = 0;
  std::optional<int> nextValue_;
};
