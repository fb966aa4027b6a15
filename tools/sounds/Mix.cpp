#include "tools/sounds/Mix.h"

#include <cmath>
#include <numbers>

namespace {

// One wall of the room: an echo that repeats and loses its high tones.
struct Comb {
  Samples line;
  std::size_t at = 0;
  float soft = 0;
  explicit Comb(int length) : line(std::size_t(length)) {}
  float operator()(float x) {
    const float out = line[at];
    soft += 0.7f * (out - soft);
    line[at] = x + 0.83f * soft;
    at = at + 1 == line.size() ? 0 : at + 1;
    return out;
  }
};

// Spreads an echo over time without changing its tone (an allpass filter).
struct Smear {
  Samples line;
  std::size_t at = 0;
  explicit Smear(int length) : line(std::size_t(length)) {}
  float operator()(float x) {
    const float late = line[at], out = late - x;
    line[at] = x + 0.5f * late;
    at = at + 1 == line.size() ? 0 : at + 1;
    return out;
  }
};

// Adds reverb. `shift` makes the walls a little farther away, to get a different echo for the other ear.
Samples echo(const Samples& sound, int shift, int passes) {
  std::vector<Comb> walls;
  for (const int length : {1116, 1188, 1277, 1356, 1422, 1491, 1557, 1617})
    walls.emplace_back(length + shift);
  std::vector<Smear> smears;
  for (const int length : {556, 441, 341, 225}) smears.emplace_back(length + shift);
  Samples out(sound.size());
  // A loop passes through the reverb twice, so that its beginning contains the reverb of its end.
  for (int pass = 0; pass < passes; ++pass)
    for (std::size_t i = 0; i < sound.size(); ++i) {
      float x = 0;
      for (Comb& wall : walls) x += wall(sound[i]);
      for (Smear& smear : smears) x = smear(x);
      out[i] = x * 0.09f;
    }
  return out;
}

}  // namespace

Mix::Mix(double seconds, bool loop) : loop_(loop) {
  const std::size_t size = std::size_t(std::lround(seconds * sampleRate));
  for (Samples* channel : {&dry_.left, &dry_.right, &wet_.left, &wet_.right}) channel->resize(size);
}

void Mix::add(const Samples& sound, double time, double pan, double gain, double room) {
  std::size_t at = std::size_t(std::max(0.0, time) * sampleRate);
  if (!loop_ && at + sound.size() > dry_.left.size())
    for (Samples* channel : {&dry_.left, &dry_.right, &wet_.left, &wet_.right})
      channel->resize(at + sound.size());
  const double angle = (pan + 1) * std::numbers::pi / 4;
  const float left = float(gain * std::cos(angle) * std::numbers::sqrt2);
  const float right = float(gain * std::sin(angle) * std::numbers::sqrt2), send = float(room);
  at %= dry_.left.size();
  for (const float x : sound) {
    dry_.left[at] += x * left, dry_.right[at] += x * right;
    wet_.left[at] += x * left * send, wet_.right[at] += x * right * send;
    at = at + 1 == dry_.left.size() ? 0 : at + 1;
  }
}

Audio Mix::finish() const {
  Audio out = dry_, in = wet_;
  if (!loop_)  // extends the sound for the reverb
    for (Samples* channel : {&out.left, &out.right, &in.left, &in.right})
      channel->resize(dry_.left.size() + sampleRate * 2);
  const int passes = loop_ ? 2 : 1;
  const Samples left = echo(in.left, 0, passes), right = echo(in.right, 23, passes);
  for (std::size_t i = 0; i < out.left.size(); ++i) {
    out.left[i] += left[i] * 0.8f + right[i] * 0.2f;
    out.right[i] += right[i] * 0.8f + left[i] * 0.2f;
  }
  return out;
}
