#include "tools/sounds/Instruments.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <random>
#include <stdexcept>

namespace {

constexpr double turn = 2 * std::numbers::pi;

struct Noise {
  std::minstd_rand random;
  explicit Noise(std::uint32_t seed) : random(seed * 7919u + 1) { random.discard(3); }
  double operator()() { return double(random()) / 1073741823.5 - 1; }
};

// A filter that gently reduces frequencies above a limit; `x - filter(x)` reduces those below it.
struct Soft {
  double factor, state = 0;
  explicit Soft(double frequency) : factor(1 - std::exp(-turn * std::min(frequency, 20000.0) / sampleRate)) {}
  double operator()(double x) { return state += factor * (x - state); }
};

Samples silence(double seconds) { return Samples(std::size_t(std::max(0.01, seconds) * sampleRate)); }

// Volume of a held note: rises to 1 in `attack` seconds, stays while the note is held, then fades.
double held(double t, double length, double attack, double release) {
  const double rise = std::min(1.0, t / attack);
  return rise * rise * (3 - 2 * rise) * (t < length ? 1 : std::exp(-(t - length) / release));
}

struct Partial {
  double ratio, size, decay;  // ratio to the note's frequency; volume; seconds to fade to a third
};

// Struck instruments: a few partials that fade, the high ones first, and the knock of the mallet.
Samples struck(const Tone& tone, std::initializer_list<Partial> partials, double knock, double knockTone) {
  const double low = std::pow(440 / tone.frequency, 0.4);  // low notes ring longer
  double longest = 0;
  for (const Partial& partial : partials) longest = std::max(longest, partial.decay * low);
  Samples out = silence(longest * 5);
  for (const Partial& partial : partials) {
    const double step = turn * tone.frequency * partial.ratio / sampleRate;
    if (step > 2.6) continue;
    const double bright = partial.ratio > 1.5 ? 0.4 + 0.6 * tone.strength : 1;
    const double fade = std::exp(-1 / (partial.decay * low * sampleRate));
    double size = partial.size * bright, phase = 0;
    for (float& x : out) x += float(size * std::sin(phase)), phase += step, size *= fade;
  }
  Noise noise(tone.seed);
  Soft soft(knockTone);
  const std::size_t end = std::min(out.size(), std::size_t(0.03 * sampleRate));
  for (std::size_t i = 0; i < end; ++i)
    out[i] += float(knock * tone.strength * soft(noise()) * std::exp(-double(i) / (0.004 * sampleRate)));
  return out;
}

// A plucked string: noise circulates in a delay as long as one wave, and gets smoother in every round.
Samples plucked(const Tone& tone, double ring, double softness, double release) {
  const double period = sampleRate / tone.frequency - 0.5;
  // The remaining 0.3 to 1.3 samples are the delay of the allpass filter.
  const std::size_t size = std::size_t(period - 0.3);
  const double part = period - double(size), allpass = (1 - part) / (1 + part);
  Samples wave(size);
  Noise noise(tone.seed);
  Soft finger(softness * (0.5 + 0.8 * tone.strength));
  for (int warm = 0; warm < 64; ++warm) finger(noise());
  for (float& x : wave) x = float(finger(noise()));
  // Plucked near the end of the string, which weakens some partials.
  const std::size_t pick = std::max<std::size_t>(1, size / 6);
  Samples first = wave;
  for (std::size_t i = 0; i < size; ++i) wave[i] = first[i] - 0.7f * first[(i + size - pick) % size];
  double mean = 0;
  for (const float x : wave) mean += x / double(size);
  for (float& x : wave) x -= float(mean);

  const double seconds = ring * std::pow(330 / tone.frequency, 0.5);
  const double keep = std::pow(0.001, 1 / (tone.frequency * seconds));
  Samples out = silence(std::min(seconds, tone.length + release * 5));
  double last = 0, in = 0, allpassed = 0;
  std::size_t at = 0;
  for (std::size_t i = 0; i < out.size(); ++i) {
    const double t = double(i) / sampleRate, x = wave[at];
    const double smooth = keep * 0.5 * (x + last);
    last = x;
    allpassed = allpass * (smooth - allpassed) + in;
    in = smooth;
    wave[at] = float(allpassed);
    at = at + 1 == size ? 0 : at + 1;
    out[i] = float(x * held(t, tone.length, 0.001, release));
  }
  return out;
}

// Wind and bowed instruments: partials (more of them with a higher `brightness`), a slow swell, vibrato and
// breath noise.
struct Breath {
  double brightness, attack, release, vibrato, air;
  bool oddOnly = false;
};

Samples blown(const Tone& tone, const Breath& kind) {
  // Swell and vibrato change slowly, so they are computed once a block and interpolated.
  constexpr std::size_t block = 32;
  Samples out = silence(tone.length + kind.release * 5);
  Noise noise(tone.seed);
  Soft airLow(tone.frequency * 2), airLower(tone.frequency * 2), airHigh(tone.frequency * 0.8);
  const double drift = 1 + 0.0012 * noise(), speed = 5.1 + 0.5 * noise();
  double phase = noise() * 0.5 + 0.5, step = 0, size = 0, swell = 0, bright = 0, air = 0;
  for (std::size_t i = 0; i < out.size(); ++i) {
    if (i % block == 0) {
      const double t = double(i) / sampleRate, next = t + double(block) / sampleRate;
      const double sway = kind.vibrato * std::min(1.0, t / 0.5) * std::sin(turn * speed * t);
      step = tone.frequency * drift * (1 + sway) / sampleRate;
      swell = (held(next, tone.length, kind.attack, kind.release) - size) / double(block);
      bright = kind.brightness * (0.6 + 0.4 * tone.strength) * (0.5 + 0.5 * size);
      air = kind.air * (1 + 3 * std::exp(-t / 0.04));
    }
    size += swell, phase += step;
    // Adds partials of decreasing volume, by the recurrence sin(n a) = 2 cos(a) sin((n-1) a) - sin((n-2) a).
    const double angle = turn * phase, twice = 2 * std::cos(angle);
    double before = 0, sine = std::sin(angle), weight = 1, x = 0;
    for (int n = 1; n <= 14 && tone.frequency * n < 15000 && weight > 0.002; ++n) {
      if (!kind.oddOnly || n % 2 == 1) x += weight * sine;
      weight *= bright;
      const double next = twice * sine - before;
      before = sine, sine = next;
    }
    const double wind = airLower(airLow(noise()));
    out[i] = float(size * (x + air * (wind - airHigh(wind))));
  }
  return out;
}

// An electric piano by frequency modulation: one sine wave bends another, strongly at first and then less.
Samples bentSine(const Tone& tone, double ratio, double bend, double bendDecay, double decay,
                 double release) {
  const double low = std::pow(330 / tone.frequency, 0.35);
  Samples out = silence(std::min(decay * low * 5, tone.length + release * 6));
  for (std::size_t i = 0; i < out.size(); ++i) {
    const double t = double(i) / sampleRate, angle = turn * tone.frequency * t;
    const double depth = bend * (0.3 + tone.strength) * (0.25 + 0.75 * std::exp(-t / bendDecay));
    const double size = held(t, tone.length, 0.003, release) * std::exp(-t / (decay * low));
    out[i] = float(size * (std::sin(angle + depth * std::sin(ratio * angle)) +
                           0.15 * tone.strength * std::exp(-t / 0.06) * std::sin(7 * angle)));
  }
  return out;
}

// Drums: a falling tone and a burst of noise between two frequencies.
struct Skin {
  double from, to, fall, toneDecay, toneSize, noiseLow, noiseHigh, noiseDecay, noiseSize;
};

Samples drum(const Tone& tone, const Skin& skin) {
  Samples out =
      silence(std::max(skin.toneDecay * skin.toneSize, skin.noiseDecay * skin.noiseSize) * 7 + 0.02);
  Noise noise(tone.seed);
  Soft high(skin.noiseHigh), higher(skin.noiseHigh), low(skin.noiseLow), lower(skin.noiseLow);
  double phase = 0;
  for (std::size_t i = 0; i < out.size(); ++i) {
    const double t = double(i) / sampleRate;
    phase += (skin.to + (skin.from - skin.to) * std::exp(-t / skin.fall)) / sampleRate;
    double air = higher(high(noise()));
    air -= low(air);
    air -= lower(air);
    out[i] = float(std::min(1.0, t / 0.001) *
                   (skin.toneSize * std::exp(-t / skin.toneDecay) * std::sin(turn * phase) +
                    skin.noiseSize * std::exp(-t / skin.noiseDecay) * air));
  }
  return out;
}

using Player = Samples (*)(const Tone&);

const std::map<std::string, Player> players = {
    {"guitar", [](const Tone& t) { return plucked(t, 4.0, 2600, 0.12); }},
    {"harp", [](const Tone& t) { return plucked(t, 5.0, 3200, 0.7); }},
    {"pizzicato", [](const Tone& t) { return plucked(t, 0.9, 2200, 0.06); }},
    {"bass", [](const Tone& t) { return plucked(t, 3.5, 700, 0.08); }},
    {"marimba",
     [](const Tone& t) {
       return struck(t, {{1, 1, .32}, {3.98, .22, .07}, {9.8, .06, .025}}, .5, 1800);
     }},
    {"celesta",
     [](const Tone& t) {
       return struck(t, {{1, 1, .7}, {2.01, .16, .4}, {4.1, .22, .16}, {9.2, .05, .05}}, .25, 5000);
     }},
    {"bell",
     [](const Tone& t) {
       return struck(t, {{1, 1, 1.3}, {1.003, .5, 1.1}, {2.76, .35, .5}, {5.4, .18, .2}, {8.9, .07, .08}}, .2,
                     7000);
     }},
    {"kalimba",
     [](const Tone& t) {
       return struck(t, {{1, 1, .55}, {2.0, .08, .3}, {5.9, .14, .06}}, .6, 1400);
     }},
    {"flute",
     [](const Tone& t) {
       return blown(t, {.28, .055, .07, .0045, .45});
     }},
    {"ocarina",
     [](const Tone& t) {
       return blown(t, {.12, .04, .06, .004, .25});
     }},
    {"clarinet",
     [](const Tone& t) {
       return blown(t, {.62, .035, .05, .0025, .12, true});
     }},
    {"strings",
     [](const Tone& t) {
       return blown(t, {.6, .16, .22, .005, .08});
     }},
    {"pad",
     [](const Tone& t) {
       return blown(t, {.42, .5, .6, .002, .05});
     }},
    {"choir",
     [](const Tone& t) {
       return blown(t, {.35, .3, .4, .006, .5});
     }},
    {"horn",
     [](const Tone& t) {
       return blown(t, {.52, .06, .1, .003, .05});
     }},
    {"trumpet",
     [](const Tone& t) {
       return blown(t, {.7, .03, .06, .004, .04});
     }},
    {"piano", [](const Tone& t) { return bentSine(t, 1, 1.1, .35, 1.6, .12); }},
    {"synth", [](const Tone& t) { return bentSine(t, 2, 1.6, .15, 1.2, .06); }},
    {"deep", [](const Tone& t) { return bentSine(t, 1, 1.4, .2, 1.5, .07); }},
    {"kick",
     [](const Tone& t) {
       return drum(t, {150, 48, .03, .11, 1, 200, 3000, .006, .4});
     }},
    {"tom",
     [](const Tone& t) {
       return drum(t, {190, 95, .05, .16, 1, 200, 2000, .02, .4});
     }},
    {"taiko",
     [](const Tone& t) {
       return drum(t, {120, 62, .06, .32, 1, 80, 900, .05, .9});
     }},
    {"snare",
     [](const Tone& t) {
       return drum(t, {240, 180, .02, .06, .5, 900, 7500, .07, 2});
     }},
    {"brush",
     [](const Tone& t) {
       return drum(t, {200, 180, .02, .02, .05, 1500, 7000, .09, 2});
     }},
    {"clap",
     [](const Tone& t) {
       return drum(t, {900, 900, .01, .004, .1, 900, 3200, .05, 3});
     }},
    {"hat",
     [](const Tone& t) {
       return drum(t, {900, 900, .01, .004, 0, 7000, 15000, .025, 3});
     }},
    {"shaker",
     [](const Tone& t) {
       return drum(t, {900, 900, .01, .004, 0, 4500, 10000, .04, 3});
     }},
    {"cymbal",
     [](const Tone& t) {
       return drum(t, {900, 900, .01, .004, 0, 4000, 14000, .6, 3});
     }},
    {"block",
     [](const Tone& t) {
       return struck(t, {{1, 1, .03}, {2.7, .4, .02}}, .6, 3000);
     }},
};

// Makes all instruments equally loud, measured at the loudest twentieth of a second, because the ear compares
// that and not the peak.
void even(Samples& out) {
  constexpr std::size_t window = sampleRate / 20;
  double sum = 0, most = 1e-9;
  for (std::size_t i = 0; i < out.size(); ++i) {
    sum += double(out[i]) * out[i];
    if (i >= window) sum -= double(out[i - window]) * out[i - window];
    most = std::max(most, sum / window);
  }
  const float gain = float(0.2 / std::sqrt(most));
  for (float& x : out) x *= gain;
}

}  // namespace

Samples play(const std::string& instrument, const Tone& tone) {
  const auto player = players.find(instrument);
  if (player == players.end()) throw std::runtime_error("no instrument \"" + instrument + "\"");
  Samples out = player->second(tone);
  even(out);
  // High notes are made quieter, because at equal power they sound shrill.
  const double gain = tone.strength * std::pow(std::min(1.0, 500 / tone.frequency), 0.3);
  for (float& x : out) x *= float(gain);
  return out;
}

bool isEnsemble(const std::string& instrument) {
  return instrument == "strings" || instrument == "pad" || instrument == "choir" || instrument == "horn";
}
