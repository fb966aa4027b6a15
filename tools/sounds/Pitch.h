#pragma once

#include <string>
#include <vector>

// Converts "c4", "f#5" or "bb3" to a number of half tones; a4 is 69. Throws std::runtime_error when the text
// is no note.
int toPitch(const std::string& note);

double toFrequency(double pitch);

// A chord such as "Am7", "Fmaj7" or "G/B". Tones are half tones above c, 0 to 11.
struct Chord {
  int bass = 0;
  std::vector<int> tones;  // from the root upwards

  static Chord read(const std::string& name);  // throws std::runtime_error

  // The n-th tone of the chord (from 1) at or above a pitch; higher numbers continue in the next octaves. 0
  // is the bass note.
  int tone(int number, int lowest) const;
};
