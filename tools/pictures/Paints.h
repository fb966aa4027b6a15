#pragma once

#include <map>
#include <string>

#include "tools/pictures/Expression.h"

// The gradients and filters of one sprite. Picture sources ask for them by functions: fill="{down(sky,
// night)}" gives the reference, and the definition is written into the sprite once, however often it is used.
class Paints {
 public:
  // The functions refer to this object.
  void addTo(Expression::Functions& functions);

  [[nodiscard]] const std::string& definitions() const { return text; }
  void clear();

 private:
  std::string gradient(const char* element, const char* attributes, const std::vector<std::string>& colours);
  std::string filter(const std::string& steps);
  std::string define(const std::string& element, const std::string& attributes, const std::string& content);

  std::map<std::string, std::size_t> known;
  std::string text;
};
