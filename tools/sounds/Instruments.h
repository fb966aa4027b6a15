#pragma once

#include <cstdint>
#include <string>

#include "tools/sounds/Audio.h"

// One note for an instrument.
struct Tone {
  double frequency = 440, length = 1, strength = 1;
  std::uint32_t seed = 1;  // makes small differences between notes; equal seeds sound the same
};

// The sound of one note, including its fading after `length`. All instruments and drums are equally loud at
// the same strength. Throws std::runtime_error for an unknown instrument.
Samples play(const std::string& instrument, const Tone& tone);

// Whether the instrument stands for many players, who are spread over both stereo channels.
bool isEnsemble(const std::string& instrument);
