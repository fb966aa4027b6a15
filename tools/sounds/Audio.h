#pragma once

#include <filesystem>
#include <vector>

constexpr int sampleRate = 44100;

using Samples = std::vector<float>;  // one channel, full scale is -1 to 1

// A finished sound in stereo.
struct Audio {
  Samples left, right;

  double seconds() const { return double(left.size()) / sampleRate; }
  double peak() const;

  // The loudness in LUFS, as broadcasters measure it (ITU-R BS.1770, gated). A sound shorter than `block`
  // seconds is measured as a whole.
  double loudness(double block = 0.4) const;

  // Changes the loudness to `lufs`. Peaks near full scale are rounded off softly.
  void level(double lufs, double block = 0.4);

  // Cuts off the end where the sound is too quiet to be heard.
  void trim();

  void writeOgg(const std::filesystem::path& file, float quality) const;
  static Audio readOgg(const std::filesystem::path& file);
};
