/*
 * Converts written notes and chord names to numbers: pitches in semitones, where a4 is 69, and
 * frequencies in hertz. Chord::read stores tones without an octave, from 0 to 11, and Chord::tone
 * places them above a chosen lowest pitch.
 */
#include "tools/sounds/Pitch.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

namespace {

// Reads a note's letter with its sharps and flats from position `at`, and moves `at` behind them.
int readLetter(const std::string& text, std::size_t& at) {
  static const std::map<char, int> letters = {{'c', 0}, {'d', 2}, {'e', 4}, {'f', 5},
                                              {'g', 7}, {'a', 9}, {'b', 11}};
  // Setting this bit turns capital letters into small ones.
  const auto letter = at < text.size() ? letters.find(char(text[at] | 0x20)) : letters.end();
  if (letter == letters.end()) throw std::runtime_error("\"" + text + "\" is no note");
  int tone = letter->second;
  // The result can leave the range 0 to 11: cb gives -1.
  for (at++; at < text.size() && (text[at] == '#' || text[at] == 'b'); ++at) tone += text[at] == '#' ? 1 : -1;
  return tone;
}

}  // namespace

int toPitch(const std::string& note) {
  std::size_t at = 0;
  const int tone = readLetter(note, at);
  // Exactly one digit must follow, the octave. So bb3 is 12 * 4 + 10 = 58.
  if (at + 1 != note.size() || note[at] < '0' || note[at] > '9')
    throw std::runtime_error("\"" + note + "\" is no note");
  return 12 * (note[at] - '0' + 1) + tone;
}

double toFrequency(double pitch) { return 440 * std::pow(2, (pitch - 69) / 12); }

Chord Chord::read(const std::string& name) {
  static const std::map<std::string, std::vector<int>> kinds = {
      {"", {0, 4, 7}},         {"m", {0, 3, 7}},         {"7", {0, 4, 7, 10}},      {"m7", {0, 3, 7, 10}},
      {"maj7", {0, 4, 7, 11}}, {"6", {0, 4, 7, 9}},      {"m6", {0, 3, 7, 9}},      {"add9", {0, 2, 4, 7}},
      {"madd9", {0, 2, 3, 7}}, {"sus4", {0, 5, 7}},      {"sus2", {0, 2, 7}},       {"7sus4", {0, 5, 7, 10}},
      {"dim", {0, 3, 6}},      {"aug", {0, 4, 8}},       {"m7b5", {0, 3, 6, 10}},   {"5", {0, 7}},
      {"9", {0, 2, 4, 7, 10}}, {"m9", {0, 2, 3, 7, 10}}, {"maj9", {0, 2, 4, 7, 11}}};
  std::size_t at = 0;
  // Adding 12 first keeps the remainder from being negative: cb becomes 11.
  const int root = (readLetter(name, at) + 12) % 12;
  const std::size_t slash = name.find('/');
  // The kind lies between root and slash: am7/g gives m7, with the tones 9, 0, 4, 7 and the bass
  // 7.
  const auto kind = kinds.find(name.substr(at, slash == std::string::npos ? slash : slash - at));
  if (kind == kinds.end()) throw std::runtime_error("\"" + name + "\" is no chord");
  Chord chord;
  for (const int tone : kind->second) chord.tones.push_back((root + tone) % 12);
  chord.bass = root;
  if (slash != std::string::npos) chord.bass = (readLetter(name, at = slash + 1) + 12) % 12;
  return chord;
}

int Chord::tone(int number, int lowest) const {
  // The lowest pitch at or above `lowest` with this tone. The second remainder is needed because
  // the first can be negative: tone 7 above 48 gives -5, then 7, so 55.
  const auto above = [&](int tone) { return lowest + ((tone - lowest) % 12 + 12) % 12; };
  if (number == 0) return above(bass);
  std::vector<int> sorted;
  for (const int tone : tones) sorted.push_back(above(tone));
  std::sort(sorted.begin(), sorted.end());
  const int count = int(sorted.size());
  // Numbers past the last tone continue an octave higher: in a chord of three, 4 is the first tone
  // plus 12. `number` must not be negative.
  return sorted[std::size_t((number - 1) % count)] + 12 * ((number - 1) / count);
}
