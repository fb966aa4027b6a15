#pragma once

#include <map>
#include <string>

#include "tools/pictures/Expression.h"

// The gradients and filters of one sprite. Picture sources use them through functions: fill="{down(sky,
// night)}" becomes a reference, and the definition is written into the sprite only once.
class Paints {
 public:
  // Adds the functions. They refer to this object, which must outlive them.
  void addTo(Expression::Functions& functions);

  const std::string& definitions() const { return text_; }
  void clear();

 private:
  std::string gradient(const char* element, const char* attributes, const std::vector<std::string>& colours);
  std::string filter(const std::string& steps);
  std::string define(const std::string& element, const std::string& attributes, const std::string& content);

  std::map<std::string, std::size_t> known_;
  std::string text_;
};
