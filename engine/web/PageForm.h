#pragma once
#include <string>
#include <vector>

#include "engine/ui/InputField.h"

namespace engine {

// A simple form on a web page: text fields, password fields, hidden values and submit buttons.
struct PageForm {
  struct Part {
    enum Kind { text, password, hidden, submit } kind;
    std::string name, value;
    Rect rect;  // on the page; origin at the page's upper left, y up
    Ref<InputField> field = {};
  };
  std::string action;  // the full address
  bool post = false;
  std::vector<Part> parts;

  // Puts an input field over each text line, as a child of the page. `before` is the same form as it was laid
  // out last; its fields are reused with their text.
  void addFields(Object& page, const PageForm* before);
  void removeFields();
  const Part* buttonAt(Vec2 point) const;
  std::string encoded(const Part& button) const;  // "a=1&b=2"
};

}  // namespace engine
