/*
 * Turns a text recipe into finished stereo sound effects. Effect::readAll starts an effect at a
 * line with [ and appends the layer lines after it to the latest effect, with readLayer parsing
 * both kinds of line. Effect::play renders the layers, as notes from the instruments or as sweeps
 * and noise computed here, adds them to one Mix and sets the loudness at the end. Errors in a line
 * or a layer come out with file and line number, which is why a layer remembers its line.
 */
#include "tools/sounds/Effect.h"

#include <cmath>
#include <numbers>
#include <random>
#include <sstream>
#include <stdexcept>

#include "tools/Workshop.h"
#include "tools/sounds/Instruments.h"
#include "tools/sounds/Mix.h"
#include "tools/sounds/Pitch.h"

namespace {

constexpr double turn = 2 * std::numbers::pi;

// Volume over time: rises in `attack` seconds and is almost 0 at the end.
double shape(const Effect::Layer& layer, double t, double length) {
  // Halfway through the layer `left` is 0.5, so the default fall of 2 gives a volume of 0.25; a
  // larger fall fades sooner.
  const double attack = layer.number("attack", 0.004), left = std::max(0.0, 1 - t / length);
  return std::min(1.0, t / attack) * std::pow(left, layer.number("fall", 2));
}

// Moves by equal ratios, so that a steady sweep also sounds steady: halfway from 440 to 880 is
// 622, not 660. A bend of 2 holds the change back, and the same point is at 523. Both ends must be
// above 0.
double between(double from, double to, double part, double bend) {
  return from * std::pow(to / from, std::pow(part, bend));
}

Samples sweep(const Effect::Layer& layer, const std::string& wave) {
  const double length = layer.number("length", 0.2), from = layer.number("from", 440);
  Samples out(std::size_t(length * sampleRate));
  double phase = 0;
  for (std::size_t i = 0; i < out.size(); ++i) {
    const double t = double(i) / sampleRate;
    const double sway = 1 + layer.number("sway", 0) * std::sin(turn * layer.number("speed", 6) * t);
    // The phase is summed from sample to sample because the frequency changes; frequency times `t`
    // would give a wrong pitch.
    phase += turn * sway * between(from, layer.number("to", from), t / length, layer.number("bend", 1)) /
             sampleRate;
    double x = std::sin(phase);
    if (wave == "soft")
      x += 0.35 * std::sin(2 * phase) + 0.12 * std::sin(3 * phase);
    else if (wave == "hollow")
      x += 0.3 * std::sin(3 * phase) + 0.12 * std::sin(5 * phase);
    else if (wave == "rough")
      x = std::sin(phase + 1.8 * std::sin(phase * 0.5) + 0.9 * std::sin(3 * phase));
    else if (wave != "sine")
      throw std::runtime_error("no wave form \"" + wave + "\"");
    out[i] = float(0.3 * x * shape(layer, t, length));
  }
  return out;
}

// Noise through a resonance filter that moves from one frequency to another: wind, splashes, sparks, blows.
Samples noise(const Effect::Layer& layer) {
  const double length = layer.number("length", 0.2), from = layer.number("from", 1000);
  const double ring = 1 / layer.number("sharp", 1.2);
  Samples out(std::size_t(length * sampleRate));
  // Seeded from the line number, so an unchanged recipe gives the same noise again, while layers
  // on different lines differ.
  std::minstd_rand random(unsigned(layer.line) * 31u + 5u);
  double low = 0, band = 0;
  for (std::size_t i = 0; i < out.size(); ++i) {
    const double t = double(i) / sampleRate;
    const double frequency = between(from, layer.number("to", from), t / length, layer.number("bend", 1));
    // The filter becomes unstable when its step is too large, so the frequency stops at 7000, a
    // step of about 0.96.
    const double step = 2 * std::sin(std::numbers::pi * std::min(frequency, 7000.0) / sampleRate);
    const double x = double(random()) / 1073741823.5 - 1;
    low += step * band;
    // Needs the `low` updated just above; with the old value the filter could build up instead of
    // settling.
    band += step * (x - low - ring * band);
    out[i] = float(0.5 * band * shape(layer, t, length));
  }
  return out;
}

// Damps the sound soon after the end of its note, because only eight effects can play at the same time.
void damp(Samples& sound, double length, double ring) {
  const std::size_t from = std::size_t(length * sampleRate);
  for (std::size_t i = from; i < sound.size(); ++i)
    sound[i] *= float(std::exp(-double(i - from) / (ring * sampleRate)));
}

// Adds a sequence of notes, one every `step` seconds.
void addNotes(const Effect::Layer& layer, Mix& mix) {
  const double length = layer.number("length", 0.15);
  double time = layer.number("at", 0);
  for (std::size_t i = 1; i < layer.words.size(); ++i) {
    std::istringstream chord(layer.words[i]);
    // Notes joined by + start together, as in c4+e4+g4; the time moves on after the whole word.
    for (std::string one; std::getline(chord, one, '+');) {
      Samples sound = play(layer.words[0], {toFrequency(toPitch(one)), length, layer.number("strength", 0.9),
                                            unsigned(layer.line * 8 + int(i))});
      damp(sound, length, layer.number("ring", 0.12));
      mix.add(sound, time, layer.number("pan", 0), layer.number("gain", 0.5), layer.number("room", 0.15));
    }
    time += layer.number("step", 0.08);
  }
}

Effect::Layer readLayer(const std::string& line, int number) {
  std::istringstream stream(line);
  Effect::Layer layer;
  layer.line = number;
  stream >> layer.kind;
  for (std::string word; stream >> word;) {
    const std::size_t equals = word.find('=');
    if (equals == std::string::npos)
      layer.words.push_back(word);
    else
      layer.settings[word.substr(0, equals)] = std::stod(word.substr(equals + 1));
  }
  // Guarantees the words that are later read by index: an instrument and at least one note, or a
  // wave form.
  const std::size_t needed = layer.kind == "note" ? 2 : layer.kind == "sweep" ? 1 : 0;
  if (layer.kind != "note" && layer.kind != "sweep" && layer.kind != "noise")
    throw std::runtime_error("unknown word \"" + layer.kind + "\"");
  if (layer.words.size() < needed) throw std::runtime_error("too little for a " + layer.kind);
  return layer;
}

}  // namespace

Audio Effect::play() const {
  // A sound that plays once starts short and grows with its layers. The start length must not be
  // 0, because Mix::add divides by it to wrap positions.
  Mix mix(loop > 0 ? loop : 0.05, loop > 0);
  for (const Layer& layer : layers) try {
      if (layer.kind == "note") {
        addNotes(layer, mix);
        continue;
      }
      const int times = int(layer.number("times", 1));
      // Rendered once, so the repeats are identical copies, `step` seconds apart.
      const Samples sound = layer.kind == "sweep" ? sweep(layer, layer.words[0]) : noise(layer);
      for (int i = 0; i < times; ++i)
        mix.add(sound, layer.number("at", 0) + i * layer.number("step", 0.1), layer.number("pan", 0),
                layer.number("gain", 0.5), layer.number("room", 0.1));
    } catch (const std::exception& fault) {
      throw std::runtime_error(place + ":" + std::to_string(layer.line) + ": " + fault.what());
    }
  Audio audio = mix.finish();
  // Comes after mixing, so the gains of the layers mainly set their balance and not the final
  // loudness.
  audio.level(loudness, 0.1);
  // A loop keeps its exact length, or its end would no longer meet its beginning.
  if (loop == 0) audio.trim();
  return audio;
}

std::vector<Effect> Effect::readAll(const std::filesystem::path& file) {
  std::vector<Effect> effects;
  std::istringstream lines(readFile(file));
  int number = 0;
  for (std::string line; std::getline(lines, line);) try {
      // Counted before blank lines and comments are skipped, so that error messages match the
      // file.
      number++;
      if (line.empty() || line[0] == '#') continue;
      if (line[0] != '[') {
        if (effects.empty()) throw std::runtime_error("a layer before the first [name]");
        effects.back().layers.push_back(readLayer(line, number));
        continue;
      }
      const std::size_t end = line.find(']');
      if (end == std::string::npos) throw std::runtime_error("no ]");
      Effect effect;
      effect.name = line.substr(1, end - 1), effect.place = file.string();
      // Settings after the ] are parsed as a noise layer, the kind that needs no words. This layer
      // is not added to the effect.
      const Layer settings = readLayer("noise " + line.substr(end + 1), number);
      effect.loudness = settings.number("loud", effect.loudness);
      effect.loop = settings.number("loop", 0);
      effects.push_back(effect);
    } catch (const std::exception& fault) {
      throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + fault.what());
    }
  return effects;
}
