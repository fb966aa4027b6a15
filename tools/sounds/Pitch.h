#pragma once

#include <string>
#include <vector>

// "c4", "f#5", "bb3" as a number of half tones, a4 being 69. Throws std::runtime_error when it is no note.
int toPitch(const std::string& note);

double toFrequency(double pitch);

// "Am7", "Fmaj7", "G/B": half tones 0 to 11 above c.
struct Chord {
  int bass = 0;
  std::vector<int> tones;  // from the root upwards

  static Chord read(const std::string& name);  // throws std::runtime_error

  // The chord's n-th tone (from 1) at or above a pitch, going on into the next octaves; 0 is the bass note.
  [[nodiscard]] int tone(int number, int lowest) const;
};
