#pragma once
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/template/Template.h"

namespace engine {

// A call that a template binds to a widget: click="UIContact.sendMail" or click="UIDialog.tab(1)" calls that
// operation of the nearest component of the class, from the widget's object upwards.
class Action {
 public:
  // Does nothing when the template names no operation. Throws when no component of the class is found.
  void run(const Object& from) const;
  explicit operator bool() const { return class_ != nullptr; }

 private:
  friend struct Bound<Action>;
  const std::type_info* class_ = nullptr;
  std::string text_, operation_, argument_;
};

template <>
struct Bound<Action> {
  static void bind(Action& action, void* owner, std::string_view text);
};

}  // namespace engine
