/*
 * Turns a template's text into a call on a component. The constructor splits the text and checks
 * the names against a temporary sample of the class; run() then climbs from the widget's object
 * through its parents and calls the operation on the first component of that class.
 */
#include "engine/ui/Action.h"

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

Operations operationsOf(Component& component) {
  Operations operations;
  component.operations(operations);
  return operations;
}

auto findOperation(const Operations& operations, std::string_view name) {
  return std::find_if(operations.begin(), operations.end(),
                      [&](const Operation& operation) { return operation.name == name; });
}

}  // namespace

// Looks up the class and the operation now, so that a wrong name is reported when the template is read, not
// when somebody taps.
Action::Action(std::string_view text) {
  // Empty text leaves class_ null, so the action tests as false.
  if (text.empty()) return;
  const std::size_t dot = text.find('.');
  if (dot == std::string_view::npos)
    throw std::invalid_argument("\"" + std::string(text) + "\" is not Class.operation");
  std::string_view operation = text.substr(dot + 1);
  if (const std::size_t bracket = operation.find('('); bracket != std::string_view::npos) {
    if (!operation.ends_with(')')) throw std::invalid_argument("no closing bracket");
    // Taken before the name is shortened below. For "tab(1)" the bracket is at 3 and the size is
    // 6, so one character is taken from position 4: "1".
    argument_ = operation.substr(bracket + 1, operation.size() - bracket - 2);
    operation = operation.substr(0, bracket);
  }
  const std::string name(text.substr(0, dot));
  const std::unique_ptr<Component> sample = ComponentRegistry::make(name);
  if (!sample) throw std::invalid_argument("unknown component " + name);
  const Operations operations = operationsOf(*sample);
  if (findOperation(operations, operation) == operations.end()) {
    std::string known;
    for (const Operation& one : operations) known += " " + std::string(one.name);
    throw std::invalid_argument(name + " has no operation \"" + std::string(operation) + "\"; it has" +
                                known);
  }
  const Component& object = *sample;
  // The reference yields the component's real class, not the base. A type_info lasts until the
  // program ends, so the pointer outlives the sample.
  class_ = &typeid(object);
  text_ = text;
  operation_ = operation;
}

void Action::run(const Object& from) const {
  for (const Object* at = &from; at; at = at->parent())
    for (const auto& component : at->components()) {
      const Component& one = *component;
      // The class must match exactly; a derived class is passed over.
      if (typeid(one) != *class_) continue;
      // Asked of the component that was found, because call() receives just the argument and not
      // the component.
      const Operations operations = operationsOf(*component);
      const auto operation = findOperation(operations, operation_);
      return operation->call(argument_);
    }
  throw std::logic_error(from.path() + ": nothing above takes " + text_);
}

}  // namespace engine
