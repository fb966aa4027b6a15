#pragma once
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/fields/Fields.h"

namespace engine {

// A member function that templates and messages from the device call by name, with no argument or with one in
// text form.
struct Operation {
  std::string_view name;
  std::function<void(std::string_view argument)> call;
};
using Operations = std::vector<Operation>;

namespace detail {

template <class C>
void addOperation(Operations& operations, std::string_view name, C* self, void (C::*member)()) {
  operations.push_back({name, [self, member](std::string_view) { (self->*member)(); }});
}

template <class C, class A>
void addOperation(Operations& operations, std::string_view name, C* self, void (C::*member)(A)) {
  operations.push_back({name, [self, member](std::string_view text) {
                          std::remove_cvref_t<A> argument{};
                          if (!setFromText({"", &argument, typeOf<std::remove_cvref_t<A>>()}, text))
                            throw std::invalid_argument("no such argument: \"" + std::string(text) + "\"");
                          (self->*member)(argument);
                        }});
}

}  // namespace detail
}  // namespace engine

// In a component: OPERATION(close) OPERATION(showTab) inside `void operations(engine::Operations& list)
// override`.
#define OPERATION(member) \
  ::engine::detail::addOperation(list, #member, this, &std::remove_pointer_t<decltype(this)>::member);
