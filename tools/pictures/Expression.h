#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

// The small language between braces in picture sources: "{w - 2 * rim}", "{light(gold, 0.3)}".
// Numbers, 'texts', #colours, names, + - * / %, comparisons, && ||, a ? b : c, and functions.
// A value is a text; a number is written with up to three decimals.
class Expression {
 public:
  using Names = std::map<std::string, std::string>;
  using Function = std::function<std::string(const std::vector<std::string>& arguments)>;
  using Functions = std::map<std::string, Function>;

  // The text with every {…} replaced by its value. Throws std::runtime_error on an unknown name and the like.
  static std::string fill(const std::string& text, const Names& names, const Functions& functions);

  static double toNumber(const std::string& text);  // throws when it is none
  static std::string toText(double number);
};

// Functions for numbers, lists and colours ("#rrggbb" or "#rrggbbaa").
const Expression::Functions& basicFunctions();
