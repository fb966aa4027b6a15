#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "tools/sounds/Audio.h"

// The recipe for a sound effect: layers that sound together. content/sounds/README.md describes the notation.
struct Effect {
  struct Layer {
    std::string kind;                // "note", "sweep" or "noise"
    std::vector<std::string> words;  // instrument and notes, or wave form
    std::map<std::string, double> settings;
    int line = 0;

    double number(const std::string& name, double otherwise) const {
      const auto setting = settings.find(name);
      return setting == settings.end() ? otherwise : setting->second;
    }
  };

  std::string name, place;
  double loudness = -17;  // mean LUFS while it sounds
  double loop = 0;        // seconds of an endless loop; 0: plays once
  std::vector<Layer> layers;

  Audio play() const;

  // Throws std::runtime_error("file:line: what").
  static std::vector<Effect> readAll(const std::filesystem::path& file);
};
