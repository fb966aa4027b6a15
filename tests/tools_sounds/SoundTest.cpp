/*
 * Measures sounds instead of comparing them with stored ones. Instruments are played directly and
 * their pitch is found by trying frequencies near the expected one. Tunes are written as short
 * text files and given to playTune(), either to inspect the loop or to read the fault. The last
 * test decodes the finished files of the build, so they must exist before it runs.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

#include "tools/Workshop.h"
#include "tools/sounds/Effect.h"
#include "tools/sounds/Instruments.h"
#include "tools/sounds/Pitch.h"
#include "tools/sounds/Tune.h"

namespace fs = std::filesystem;

namespace {

// How strong a frequency is in the middle of a note.
double strengthAt(const Samples& sound, double frequency) {
  // Compares the sound with a cosine and a sine of the frequency. Their joint length does not
  // depend on the phase in which the note happens to be.
  double real = 0, imaginary = 0;
  // Skips the attack, which is not yet a steady tone. The sound must be longer than 2000 samples,
  // because the subtraction is unsigned.
  const std::size_t from = 2000, count = std::min<std::size_t>(sound.size() - from, 20000);
  for (std::size_t i = 0; i < count; i++) {
    // Fades the section in and out, so that its cut ends do not add strength at other frequencies.
    const double window = 0.5 - 0.5 * std::cos(2 * std::numbers::pi * double(i) / double(count));
    const double angle = 2 * std::numbers::pi * frequency * double(i) / sampleRate;
    real += window * sound[from + i] * std::cos(angle),
        imaginary += window * sound[from + i] * std::sin(angle);
  }
  return std::hypot(real, imaginary);
}

double centsOff(const Samples& sound, double frequency) {
  // Tries steps of 3 cents, a cent being 1/1200 of an octave. The tolerance of 6 in the test is
  // therefore two steps.
  double best = 0, most = 0;
  for (double cents = -60; cents <= 60; cents += 3)
    if (const double strength = strengthAt(sound, frequency * std::pow(2, cents / 1200)); strength > most)
      most = strength, best = cents;
  return best;
}

fs::path sheet(const std::string& name, const std::string& text) {
  const fs::path file = fs::path(testing::TempDir()) / name;
  writeFile(file, text);
  return file;
}

std::string faultOf(const fs::path& file) {
  try {
    playTune(file);
  } catch (const std::runtime_error& fault) {
    return fs::path(fault.what()).filename();
  }
  return "";
}

}  // namespace

TEST(Instruments, AreInTune) {
  for (const char* instrument :
       {"guitar", "harp", "pizzicato", "bass", "marimba", "celesta", "bell", "kalimba", "flute", "ocarina",
        "clarinet", "strings", "pad", "horn", "trumpet", "piano", "synth", "deep"})
    for (const char* note : {"d3", "a4", "b5"}) {
      const double frequency = toFrequency(toPitch(note));
      EXPECT_NEAR(centsOff(play(instrument, {frequency, 0.6, 0.9, 3}), frequency), 0, 6)
          << instrument << " " << note;
    }
}

TEST(Tune, LoopHasNoSeam) {
  // A long note that starts just before the end must continue at the beginning.
  Audio audio =
      playTune(sheet("loop.tune", "tempo 120\nchords: C | C\nmelody bell gain=0.5: -,4 | -,3.5 c5,.5\n"));
  // Two bars of four beats at 120 beats a minute last 8 * 0.5 = 4 seconds. The ringing of the last
  // note must not lengthen the loop.
  EXPECT_EQ(audio.left.size(), std::size_t(4 * sampleRate));
  float largest = 0;
  for (std::size_t i = 1; i < audio.left.size(); i++)
    largest = std::max(largest, std::abs(audio.left[i] - audio.left[i - 1]));
  // The step from the last sample to the first must be smaller than the largest step within the
  // tune, or the loop would click.
  EXPECT_LT(std::abs(audio.left.front() - audio.left.back()), largest);
  // The melody begins with a rest, so a sound here is the end of the last note. Three samples are
  // added because a single one may lie where the wave crosses zero.
  EXPECT_GT(std::abs(audio.left[200]) + std::abs(audio.left[230]) + std::abs(audio.left[260]), 0.01f);
}

TEST(Tune, FaultsNameTheirLine) {
  const std::string chords = "chords: C\n";
  EXPECT_EQ(faultOf(sheet("a.tune", chords + "melody flute: c5,3\n")),
            "a.tune:2: bar 1 of the melody has 3 beats");
  EXPECT_EQ(faultOf(sheet("b.tune", chords + "\nmelody kazoo: c5,4\n")), "b.tune:3: no instrument \"kazoo\"");
  EXPECT_EQ(faultOf(sheet("c.tune", "chords: H\n")), "c.tune:1: \"H\" is no note");
  EXPECT_EQ(faultOf(sheet("d.tune", chords + "beat hat: 5 5\n")),
            "d.tune:2: the pattern does not fill a bar");
}

// All sounds must be equally loud and undistorted, also after the Vorbis encoding.
TEST(Sounds, OfTheGameAreEquallyLoud) {
  const fs::path data = fs::path(BUILD_DIR) / "data";
  int count = 0;
  for (const fs::path& file : filesBelow(data, ".ogg")) {
    const Audio audio = Audio::readOgg(file);
    // Measured after decoding, since lossy encoding can push peaks above those of the original.
    EXPECT_LE(audio.peak(), 1.0) << file;
    // Only eight effects can play at the same time. A quick finger strikes ten times a second and earns a coin each
    // time, while five monsters hit nearly at once.
    const std::string name = file.stem();
    // At ten a second, a sound shorter than 0.2 seconds takes up at most two of the eight places.
    const bool isTap = name == "SE-10ATTACK1_BLOW" || name == "SE-42PICKUP_COIN";
    const bool isHit = name.starts_with("SE-11DAMAGED") && name != "SE-11DAMAGED1_NONE";
    EXPECT_LT(audio.seconds(), isTap ? 0.2 : isHit ? 0.4 : 120) << file;
    // Only the music goes on to the loudness check; effects are held to the peak and the length.
    if (file.parent_path().filename() != "BGM" && file.parent_path().filename() != "bgm") continue;
    EXPECT_NEAR(audio.loudness(), -16, 0.7) << file;
    count++;
  }
  // Without files the loop would check nothing and the test would pass.
  EXPECT_GE(count, 3);
}
