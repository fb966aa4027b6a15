#pragma once
#include "engine/text/Text.h"
#include "game/base/Engine.h"

// A line of a summary: what, and how many.
class CountLine : public Component {
 public:
  Ref<Text> name, number;
  FIELDS(name, number)

  // Below the lines that are there.
  static void add(const Template& line, Object& list, const std::string& name, const std::string& number);
};
