#pragma once
#include <string>
#include <vector>

#include "engine/ui/InputField.h"

namespace engine {

// A simple form of a web page: lines of text, passwords, hidden values and buttons that send it.
struct PageForm {
  struct Part {
    enum Kind { text, password, hidden, submit } kind;
    std::string name, value;
    Rect rect;  // on the page, from its upper left
    Ref<InputField> field = {};
  };
  std::string action;  // the full address
  bool post = false;
  std::vector<Part> parts;

  // Lays a field to type in over each line. They are children of the page, and take over the texts and the
  // objects of `before`, the same form as the page was set last.
  void addFields(Object& page, const PageForm* before);
  void removeFields();
  const Part* buttonAt(Vec2 point) const;
  std::string encoded(const Part& button) const;  // "a=1&b=2"
};

}  // namespace engine
