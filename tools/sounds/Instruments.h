#pragma once

#include <cstdint>
#include <string>

#include "tools/sounds/Audio.h"

// One note as an instrument plays it.
struct Tone {
  double frequency = 440, length = 1, strength = 1;
  std::uint32_t seed = 1;  // small differences between notes; equal seeds sound alike
};

// The sound of one note, including what rings on after `length`. All instruments and drums come out equally
// loud at equal strength. Throws std::runtime_error when there is no instrument of that name.
Samples play(const std::string& instrument, const Tone& tone);

// Many players at once: each side of the room hears others of them.
bool isEnsemble(const std::string& instrument);
