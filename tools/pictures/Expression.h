#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

// The small language between braces in picture sources: "{w - 2 * rim}", "{light(gold, 0.3)}". It has
// numbers, 'texts', #colours, names, + - * / %, comparisons, && ||, a ? b : c, and functions. Every value is
// a text; numbers are written with up to three decimals.
class Expression {
 public:
  using Names = std::map<std::string, std::string>;
  using Function = std::function<std::string(const std::vector<std::string>& arguments)>;
  using Functions = std::map<std::string, Function>;

  // Replaces every {…} in a text by its value. Throws std::runtime_error for an error such as an unknown
  // name.
  static std::string fill(const std::string& text, const Names& names, const Functions& functions);

  static double toNumber(const std::string& text);  // throws when the text is no number
  static std::string toText(double number);
};

// The functions for numbers, lists and colours ("#rrggbb" or "#rrggbbaa").
const Expression::Functions& basicFunctions();
