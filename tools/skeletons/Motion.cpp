#include "tools/skeletons/Motion.h"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <stdexcept>

#include "tools/pictures/Expression.h"

namespace {

using Words = std::vector<std::string>;

std::string toText(double number) { return Expression::toText(number); }

bool isNumber(const std::string& word) {
  return !word.empty() &&
         (std::isdigit(static_cast<unsigned char>(word[0])) || word[0] == '-' || word[0] == '.');
}

// The names that match a pattern: "ear_*" means all names with this beginning. A pattern that ends in "?" or
// "*" may match nothing.
template <class List>
Words matching(const List& list, std::string pattern) {
  const char last = pattern.empty() ? ' ' : pattern.back();
  if (last == '*' || last == '?') pattern.pop_back();
  Words found;
  for (const auto& one : list)
    if (last == '*' ? one.name.starts_with(pattern) : one.name == pattern) found.push_back(one.name);
  if (found.empty() && last != '*' && last != '?') throw std::runtime_error("there is no '" + pattern + "'");
  return found;
}

// Whether a bone is on the right side; its movements mirror those of the left side.
bool mirrored(const std::string& bone) { return bone.find("_r") != std::string::npos; }

class Writer {
 public:
  Writer(double seconds, const std::vector<Figure::Bone>& figureBones,
         const std::vector<Figure::Slot>& figureSlots)
      : length_(seconds), bones_(figureBones), slots_(figureSlots) {}

  std::string text;

  void line(const Words& words) {
    const std::string& command = words[0];
    if (command == "wave") {
      wave(words);
    } else if (command == "turn" || command == "move" || command == "scale") {
      for (const std::string& bone : matching(bones_, words.at(1))) key(command, bone, words);
    } else if (command == "tint") {
      for (const std::string& slot : matching(slots_, words.at(1))) copy(command, slot, words);
    } else if (command == "show") {
      for (const std::string& slot : matching(slots_, words.at(1))) show(slot, words);
    } else if (command == "event" || command == "order") {
      copy(command, words.at(1), words);
    } else {
      throw std::runtime_error("'" + command + "' is no motion");
    }
  }

 private:
  // wave ear_* turn 6 2 0.25 0.1: swings by 6 degrees, twice, a quarter of a wave late, and each further bone
  // another tenth later. "move" and "scale" have two amounts.
  void wave(const Words& words) {
    const std::string& kind = words.at(2);
    const bool plain = kind == "turn";
    const std::size_t rest = plain ? 4 : 5;
    const auto number = [&](std::size_t i, double value) {
      return i < words.size() ? Expression::toNumber(words[i]) : value;
    };
    const double x = number(3, 0), y = plain ? 0 : number(4, 0), turns = number(rest, 1),
                 lag = number(rest + 2, 0.09);
    double late = number(rest + 1, 0);
    if (turns <= 0) throw std::runtime_error("a wave turns at least once");
    for (const std::string& bone : matching(bones_, words.at(1))) {
      const double side = mirrored(bone) ? -1 : 1, half = length_ / turns / 2;
      text += kind + ' ' + bone;
      // The keys reach from the last turning point before the start to the first one after the end.
      for (int i = int(std::floor(-late * 2 - 0.5)) - 1;; ++i) {
        const double time = (i + 0.5 + late * 2) * half, sign = i % 2 == 0 ? 1 : -1;
        if (time + half <= 0) continue;
        text += ' ' + toText(time) + ' ';
        if (plain) text += toText(x * sign * side);
        if (kind == "move") text += toText(x * sign * side) + ' ' + toText(y * sign);
        if (kind == "scale") text += toText(1 + x * sign) + ' ' + toText(1 + y * sign);
        text += " inOutQuad";
        if (time >= length_) break;
      }
      text += '\n';
      late += lag;
    }
  }

  void copy(const std::string& command, const std::string& name, const Words& words) {
    text += command + ' ' + name;
    for (std::size_t i = 2; i < words.size(); ++i) text += ' ' + words[i];
    text += '\n';
  }

  // Keys are connected by a soft curve unless they name another one. Of two keys with the same time the later
  // one counts, so that a list of keys may always begin with one at 0.
  void key(const std::string& command, const std::string& bone, const Words& words) {
    const std::size_t values = command == "turn" ? 1 : 2;
    const double side = mirrored(bone) ? -1 : 1;
    std::vector<std::pair<double, std::string>> keys;
    for (std::size_t i = 2; i < words.size();) {
      const double time = Expression::toNumber(words[i++]);
      std::string key = ' ' + toText(time);
      for (std::size_t v = 0; v < values; ++v) {
        const double value = Expression::toNumber(words.at(i++));
        key += ' ' + toText(command != "scale" && v == 0 ? value * side : value);
      }
      key += ' ' + (i < words.size() && !isNumber(words[i]) ? words[i++] : std::string("inOutQuad"));
      if (!keys.empty() && time < keys.back().first) throw std::runtime_error("times must grow");
      if (!keys.empty() && time == keys.back().first) keys.pop_back();
      keys.emplace_back(time, key);
    }
    text += command + ' ' + bone;
    for (const auto& [time, key] : keys) text += key;
    text += '\n';
  }

  // Attachments that this figure does not have are left out.
  void show(const std::string& slot, const Words& words) {
    std::string keys;
    for (std::size_t i = 2; i + 1 < words.size(); i += 2)
      for (const Figure::Slot& owner : slots_)
        if (owner.name == slot && (words[i + 1] == "-" || std::find(owner.looks.begin(), owner.looks.end(),
                                                                    words[i + 1]) != owner.looks.end()))
          keys += ' ' + words[i] + ' ' + words[i + 1];
    if (!keys.empty()) text += "show " + slot + keys + '\n';
  }

  double length_;
  const std::vector<Figure::Bone>& bones_;
  const std::vector<Figure::Slot>& slots_;
};

}  // namespace

std::string writeMotion(const std::string& name, double length, const std::string& lines,
                        const std::vector<Figure::Bone>& bones, const std::vector<Figure::Slot>& slots) {
  Writer writer(length, bones, slots);
  std::istringstream stream(lines);
  for (std::string line; std::getline(stream, line);) {
    std::istringstream parts(line);
    Words words;
    for (std::string word; parts >> word;) words.push_back(word);
    if (words.empty()) continue;
    try {
      writer.line(words);
    } catch (const std::exception& fault) {
      throw std::runtime_error("motion '" + name + "', \"" + line + "\": " + fault.what());
    }
  }
  return "animation " + name + ' ' + toText(length) + '\n' + writer.text;
}
