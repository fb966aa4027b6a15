/*
 * Replaces each pair of braces in a text by the value of the expression inside. Expression::fill
 * finds the braces and gives their inside to a Reader, whose methods call one another from the
 * loosest operator to the tightest. All values travel as text and become numbers just where an
 * operator or function needs them, through toNumber and back through toText. basicFunctions
 * supplies functions for arithmetic, text width and colours. Errors of any kind are thrown as
 * exceptions.
 */
#include "tools/pictures/Expression.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <stdexcept>

namespace {

// Only the empty text and exactly "0" are false, so "0.0" written as a literal is true. Computed
// zeros come out of toText() as "0".
bool isTrue(const std::string& value) { return !value.empty() && value != "0"; }

// Parses the inside of one pair of braces by recursive descent, and evaluates it at the same time.
class Reader {
 public:
  Reader(std::string_view text, const Expression::Names& names, const Expression::Functions& functions)
      : text_(text), names_(names), functions_(functions) {}

  std::string read() {
    std::string value = choice();
    // What no rule has consumed is an error: "1 2" stops at '2'.
    if (at_ < text_.size()) fail("unexpected '" + std::string(text_.substr(at_)) + "'");
    return value;
  }

 private:
  [[noreturn]] void fail(const std::string& what) const {
    throw std::runtime_error("{" + std::string(text_) + "}: " + what);
  }

  void skipBlanks() {
    while (at_ < text_.size() && std::isspace(static_cast<unsigned char>(text_[at_]))) ++at_;
  }

  // Skips blanks on both sides of the operator, and those before it even when it does not match.
  // Operators that begin alike must be tried with the longer one first.
  bool take(std::string_view character) {
    skipBlanks();
    if (text_.substr(at_, character.size()) != character) return false;
    at_ += character.size();
    skipBlanks();
    return true;
  }

  // Evaluates both branches whatever the condition is, since parsing and evaluating are one step.
  // An unknown name or a division by zero in the branch not chosen therefore still throws.
  std::string choice() {
    const std::string condition = either();
    if (!take("?")) return condition;
    const std::string yes = choice();
    if (!take(":")) fail("':' is missing");
    const std::string no = choice();
    return isTrue(condition) ? yes : no;
  }

  // A single operand passes through unchanged; "1" or "0" appears only once there is an operator.
  // The right side is evaluated even if the left one has decided, because its text must be
  // consumed.
  std::string either() {
    std::string left = both();
    while (take("||")) {
      const std::string right = both();
      left = isTrue(left) || isTrue(right) ? "1" : "0";
    }
    return left;
  }

  std::string both() {
    std::string left = comparison();
    while (take("&&")) {
      const std::string right = comparison();
      left = isTrue(left) && isTrue(right) ? "1" : "0";
    }
    return left;
  }

  std::string comparison() {
    const std::string left = sum();
    const auto answer = [](bool yes) { return std::string(yes ? "1" : "0"); };
    // Equality compares the texts, so 1.0 == 1 is false while 1.0 + 0 == 1 is true. The order
    // comparisons need numbers. Comparisons do not chain: 1 < 2 < 3 leaves "< 3" over, which
    // read() rejects.
    if (take("==")) return answer(left == sum());
    if (take("!=")) return answer(left != sum());
    if (take("<=")) return answer(number(left) <= number(sum()));
    if (take(">=")) return answer(number(left) >= number(sum()));
    if (take("<")) return answer(number(left) < number(sum()));
    if (take(">")) return answer(number(left) > number(sum()));
    return left;
  }

  // Works from left to right, so 5 - 2 - 1 is 2. Each step goes through toText() and is rounded to
  // three decimals, here as in product(): 1 / 3 * 3 gives 0.999.
  std::string sum() {
    std::string left = product();
    while (true) {
      if (take("+"))
        left = Expression::toText(number(left) + number(product()));
      else if (take("-"))
        left = Expression::toText(number(left) - number(product()));
      else
        return left;
    }
  }

  std::string product() {
    std::string left = factor();
    while (true) {
      if (take("*"))
        left = Expression::toText(number(left) * number(factor()));
      else if (take("/"))
        left = Expression::toText(number(left) / number(factor()));
      else if (take("%"))
        left = Expression::toText(std::fmod(number(left), number(factor())));
      else
        return left;
    }
  }

  // A sign or '!' applies to the next factor alone, so !a == b means (!a) == b.
  std::string factor() {
    if (take("-")) return Expression::toText(-number(factor()));
    if (take("!")) return isTrue(factor()) ? "0" : "1";
    if (take("(")) {
      const std::string value = choice();
      if (!take(")")) fail("')' is missing");
      return value;
    }
    skipBlanks();
    if (at_ == text_.size()) fail("ends too soon");
    if (text_[at_] == '\'') {
      // There is no escape for a quote. A '}' cannot stand in the text either, because fill() ends
      // the expression at the first one.
      const std::size_t end = text_.find('\'', at_ + 1);
      if (end == std::string_view::npos) fail("a quote is missing");
      const std::string value(text_.substr(at_ + 1, end - at_ - 1));
      at_ = end + 1;
      return value;
    }
    // Takes the first character whatever it is, so a stray sign ends up in the message about an
    // unknown name.
    const std::size_t start = at_++;
    const char first = text_[start];
    // A point belongs to numbers and names, as in 1.5 or a.b, but ends a colour.
    const auto partOfWord = [&](char character) {
      return std::isalnum(static_cast<unsigned char>(character)) || character == '_' ||
             (character == '.' && first != '#');
    };
    while (at_ < text_.size() && partOfWord(text_[at_])) ++at_;
    const std::string word(text_.substr(start, at_ - start));
    // Returned as written and not yet checked; number() complains later if arithmetic is tried on
    // something like 12ab.
    if (first == '#' || first == '.' || std::isdigit(static_cast<unsigned char>(first))) return word;
    if (take("(")) return call(word);
    const auto found = names_.find(word);
    if (found == names_.end()) fail("unknown name '" + word + "'");
    return found->second;
  }

  // Starts behind the opening bracket, which factor() has taken. The arguments are full
  // expressions and are evaluated before the function is looked up.
  std::string call(const std::string& name) {
    std::vector<std::string> arguments;
    if (!take(")")) {
      do arguments.push_back(choice());
      while (take(","));
      if (!take(")")) fail("')' is missing");
    }
    const auto function = functions_.find(name);
    if (function == functions_.end()) fail("unknown function '" + name + "'");
    return function->second(arguments);
  }

  static double number(const std::string& value) { return Expression::toNumber(value); }

  // The text, names and functions are only referred to, so they must outlive the Reader.
  std::string_view text_;
  const Expression::Names& names_;
  const Expression::Functions& functions_;
  std::size_t at_ = 0;
};

struct Colour {
  double red, green, blue, alpha;

  explicit Colour(const std::string& text) {
    // The alpha stays 255 when the text gives none, which makes #rgb and #rrggbb opaque.
    unsigned parts[4] = {0, 0, 0, 255};
    const int length = int(text.size());
    const int read = length == 4
                         ? std::sscanf(text.c_str(), "#%1x%1x%1x", parts, parts + 1, parts + 2)
                         : std::sscanf(text.c_str(), "#%2x%2x%2x%2x", parts, parts + 1, parts + 2, parts + 3);
    // Fewer than three parts means a missing '#' or a digit that is not hexadecimal; the lengths
    // leave #rgb, #rrggbb and #rrggbbaa.
    if (read < 3 || (length != 4 && length != 7 && length != 9))
      throw std::runtime_error("'" + text + "' is no colour");
    // Doubles a single digit: f is 15 * 17 = 255, the same as ff. The short form has no alpha, so
    // that is not scaled.
    const double scale = length == 4 ? 17 : 1;
    red = parts[0] * scale, green = parts[1] * scale, blue = parts[2] * scale, alpha = parts[3];
  }

  std::string toText() const {
    char text[10];
    // Mixing with a share outside 0 to 1 can leave the range of a byte, so the limits are applied
    // here, at the end.
    const auto part = [](double value) { return unsigned(std::clamp(std::lround(value), 0l, 255l)); };
    if (part(alpha) == 255)
      std::snprintf(text, sizeof text, "#%02x%02x%02x", part(red), part(green), part(blue));
    else
      std::snprintf(text, sizeof text, "#%02x%02x%02x%02x", part(red), part(green), part(blue), part(alpha));
    return text;
  }
};

// A share of 0 gives from, 1 gives to. Black and white at 0.5 give 127.5, rounded to #808080.
std::string mixColours(const std::string& from, const std::string& to, double share) {
  Colour a(from);
  const Colour b(to);
  a.red += (b.red - a.red) * share;
  a.green += (b.green - a.green) * share;
  a.blue += (b.blue - a.blue) * share;
  a.alpha += (b.alpha - a.alpha) * share;
  return a.toText();
}

// Width of a text in ems: all Japanese characters of the font have the same width, Latin ones half of it.
double ems(const std::string& text) {
  double width = 0;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const auto byte = static_cast<unsigned char>(text[i]);
    // Skips the continuation bytes of UTF-8, so that a character counts once, at its first byte. A
    // Latin letter followed by a Japanese character gives 1.5.
    if ((byte & 0xc0) != 0x80) width += byte < 0x80 ? 0.5 : 1;
  }
  return width;
}

// A random-looking number from 0 to 1. The same seed gives the same number on every machine.
double random(double seed) {
  // Seeds are told apart to a thousandth. The unsigned 32-bit arithmetic wraps around, which is
  // well defined and the reason for equal results everywhere.
  auto bits = static_cast<std::uint32_t>(std::llround(seed * 1000)) * 2654435761u + 12345u;
  bits ^= bits >> 15;
  bits *= 2246822519u;
  bits ^= bits >> 13;
  bits *= 3266489917u;
  bits ^= bits >> 16;
  return bits / 4294967296.0;
}

}  // namespace

// The whole text must be a number: an empty one, a leading blank or plus sign, or anything behind
// the digits throws.
double Expression::toNumber(const std::string& text) {
  double value = 0;
  const char* end = text.data() + text.size();
  const auto [rest, error] = std::from_chars(text.data(), end, value);
  if (error != std::errc{} || rest != end) throw std::runtime_error("'" + text + "' is no number");
  return value;
}

std::string Expression::toText(double number) {
  // Catches infinity as well as the undefined 0 / 0, before either could be printed as a word.
  if (!std::isfinite(number)) throw std::runtime_error("division by zero");
  char text[48];
  std::snprintf(text, sizeof text, "%.3f", number);
  std::string result = text;
  // The point stops the removal of zeros: 2.500 becomes 2.5, and 10.000 becomes "10." and then 10,
  // not 1.
  result.erase(result.find_last_not_of('0') + 1);
  if (result.back() == '.') result.pop_back();
  // A small negative number such as -0.0001 is rounded to -0, which isTrue() would take for true.
  return result == "-0" ? "0" : result;
}

// Text outside the braces is copied as it is: "x{1 + 1}y" becomes "x2y". Braces do not nest.
std::string Expression::fill(const std::string& text, const Names& names, const Functions& functions) {
  std::string result;
  std::size_t at = 0;
  while (true) {
    const std::size_t open = text.find('{', at);
    result.append(text, at, open == std::string::npos ? open : open - at);
    if (open == std::string::npos) return result;
    const std::size_t close = text.find('}', open);
    if (close == std::string::npos) throw std::runtime_error("'}' is missing in \"" + text + "\"");
    result += Reader(std::string_view(text).substr(open + 1, close - open - 1), names, functions).read();
    at = close + 1;
  }
}

// The table is built at the first call and shared afterwards. The functions read their arguments
// with at(), so a missing one throws, while surplus ones are ignored.
const Expression::Functions& basicFunctions() {
  using Arguments = std::vector<std::string>;
  const auto numeric = [](double (*function)(double)) {
    return [function](const Arguments& a) {
      return Expression::toText(function(Expression::toNumber(a.at(0))));
    };
  };
  const auto number = &Expression::toNumber;
  static const Expression::Functions functions = {
      {"sin", numeric([](double degrees) { return std::sin(degrees * M_PI / 180); })},
      {"cos", numeric([](double degrees) { return std::cos(degrees * M_PI / 180); })},
      {"floor", numeric([](double value) { return std::floor(value); })},
      {"round", numeric([](double value) { return std::round(value); })},
      {"abs", numeric([](double value) { return std::abs(value); })},
      {"random", numeric(random)},
      {"min",
       [=](const Arguments& a) { return Expression::toText(std::min(number(a.at(0)), number(a.at(1)))); }},
      {"max",
       [=](const Arguments& a) { return Expression::toText(std::max(number(a.at(0)), number(a.at(1)))); }},
      // Counts from 0: pick(1, 'a', 'b', 'c') is b.
      {"pick", [=](const Arguments& a) { return a.at(1 + std::size_t(number(a.at(0)))); }},
      {"ems", [](const Arguments& a) { return Expression::toText(ems(a.at(0))); }},
      {"mix", [=](const Arguments& a) { return mixColours(a.at(0), a.at(1), number(a.at(2))); }},
      {"light", [=](const Arguments& a) { return mixColours(a.at(0), "#ffffff", number(a.at(1))); }},
      // Mixes cool colours with a deep blue and warm ones with a red-brown, because mixing with black looks
      // dull.
      {"dark",
       [=](const Arguments& a) {
         const Colour colour(a.at(0));
         // Red must exceed blue by 120 for the full red-brown. Grey has a difference of 0 and gets
         // the deep blue.
         const double warmth = std::clamp((colour.red - colour.blue) / 120, 0.0, 1.0);
         return mixColours(a[0], mixColours("#101a4a", "#6e1f12", warmth), number(a.at(1)));
       }},
      {"fade",
       [=](const Arguments& a) {
         Colour colour(a.at(0));
         // Scales the alpha that is already there: #ff000080 faded by 0.5 goes from 128 to 64,
         // giving #ff000040.
         colour.alpha *= number(a.at(1));
         return colour.toText();
       }},
  };
  return functions;
}
