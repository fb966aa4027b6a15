#pragma once
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/template/Template.h"

namespace engine {

// What a template names for a widget's event: click="UIContact.sendMail" or click="UIDialog.tab(1)" calls that
// operation of the nearest component of the class, from the widget's object upwards.
class Action {
 public:
  Action() = default;
  // Throws when the class or its operation does not exist.
  explicit Action(std::string_view text);
  // Throws when no component of the class is found.
  void run(const Object& from) const;
  explicit operator bool() const { return class_ != nullptr; }

 private:
  const std::type_info* class_ = nullptr;
  std::string text_, operation_, argument_;
};

}  // namespace engine
