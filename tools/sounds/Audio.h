#pragma once

#include <filesystem>
#include <vector>

constexpr int sampleRate = 44100;

using Samples = std::vector<float>;  // one channel, full scale is -1 to 1

// A finished piece of sound.
struct Audio {
  Samples left, right;

  [[nodiscard]] double seconds() const { return double(left.size()) / sampleRate; }
  [[nodiscard]] double peak() const;

  // Loudness in LUFS as broadcasters measure it (ITU-R BS.1770, gated); for sounds shorter than `block`
  // seconds, the loudness of the whole.
  [[nodiscard]] double loudness(double block = 0.4) const;

  // Brings the sound to a loudness. What would go beyond full scale is rounded off softly.
  void level(double lufs, double block = 0.4);

  // Cuts off the end that nobody hears behind the rest.
  void trim();

  void writeOgg(const std::filesystem::path& file, float quality) const;
  [[nodiscard]] static Audio readOgg(const std::filesystem::path& file);
};
