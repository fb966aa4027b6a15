/*
 * Turns a text of chords and notes into audio. playTune() reads the whole text into a Sheet first,
 * because the length of the mix depends on the chord bars, beats and tempo, which may stand
 * anywhere in it. A Band then plays the parts one after the other into one shared mix, and each
 * sounding word ends in calls of note(), which applies swing, small random shifts and the part's
 * settings. The chords set the harmony of "arp" and "hold" parts, while melodies name their own
 * pitches.
 */
#include "tools/sounds/Tune.h"

#include <cmath>
#include <map>
#include <optional>
#include <random>
#include <sstream>
#include <stdexcept>

#include "tools/Workshop.h"
#include "tools/sounds/Instruments.h"
#include "tools/sounds/Mix.h"
#include "tools/sounds/Pitch.h"

namespace {

struct Part {
  std::string kind, instrument;
  std::map<std::string, std::string> settings;
  std::vector<std::vector<std::string>> bars;
  int line = 0;

  double number(const std::string& name, double otherwise) const {
    const auto setting = settings.find(name);
    return setting == settings.end() ? otherwise : std::stod(setting->second);
  }
  int lowest(const char* otherwise) const {
    const auto setting = settings.find("from");
    return toPitch(setting == settings.end() ? otherwise : setting->second);
  }
};

struct Sheet {
  double tempo = 100, beats = 4, swing = 0;
  bool loop = true;
  std::vector<std::vector<Chord>> chords;  // the chords of each bar
  std::vector<Part> parts;

  // The whole part of beat / beats picks the bar, the fraction the chord: with 4 beats and two
  // chords in the bar, beat 6 gives 1.5, so bar 1 and chord 0.5 * 2 = 1, counted from 0. The 1e-6
  // keeps a product rounded to just under a whole number from picking the chord before.
  const Chord& chordAt(double beat) const {
    const auto& bar = chords.at(std::size_t(beat / beats) % chords.size());
    return bar[std::size_t((beat / beats - std::floor(beat / beats)) * double(bar.size()) + 1e-6)];
  }
};

std::vector<std::string> words(const std::string& text) {
  std::istringstream stream(text);
  std::vector<std::string> all;
  for (std::string word; stream >> word;) all.push_back(word);
  return all;
}

// Bars without words are dropped, so "| a b | c |" gives two bars. chordAt() and playHeld() rely
// on this, as they need at least one chord in every bar.
std::vector<std::vector<std::string>> barsOf(const std::string& text) {
  std::vector<std::vector<std::string>> bars;
  std::istringstream stream(text);
  for (std::string bar; std::getline(stream, bar, '|');)
    if (const auto content = words(bar); !content.empty()) bars.push_back(content);
  return bars;
}

// The head is what stands before the colon, or the whole line when there is none, as in "tempo
// 120".
void readLine(Sheet& sheet, const std::string& line, int number) {
  const std::size_t colon = line.find(':');
  const auto head = words(line.substr(0, colon));
  const std::string rest = colon == std::string::npos ? "" : line.substr(colon + 1);
  if (head.empty()) {  // this line continues the part above
    if (sheet.parts.empty()) throw std::runtime_error("notes without an instrument");
    for (const auto& bar : barsOf(rest)) sheet.parts.back().bars.push_back(bar);
  } else if (head[0] == "tempo") {
    sheet.tempo = std::stod(head.at(1));
  } else if (head[0] == "beats") {
    sheet.beats = std::stod(head.at(1));
  } else if (head[0] == "swing") {
    sheet.swing = std::stod(head.at(1));
  } else if (head[0] == "once") {
    sheet.loop = false;
  } else if (head[0] == "chords") {
    for (const auto& bar : barsOf(rest)) {
      sheet.chords.emplace_back();
      for (const std::string& name : bar) sheet.chords.back().push_back(Chord::read(name));
    }
  } else if (head[0] == "melody" || head[0] == "arp" || head[0] == "hold" || head[0] == "beat") {
    // The part keeps the number of its heading line, which seeds its random numbers and is
    // reported when playing it fails, even if the fault is in a continued line.
    Part part{head[0], head.at(1), {}, barsOf(rest), number};
    for (std::size_t i = 2; i < head.size(); ++i) {
      const std::size_t equals = head[i].find('=');
      if (equals == std::string::npos)
        throw std::runtime_error("expected name=value, not \"" + head[i] + "\"");
      part.settings[head[i].substr(0, equals)] = head[i].substr(equals + 1);
    }
    sheet.parts.push_back(part);
  } else {
    throw std::runtime_error("unknown word \"" + head[0] + "\"");
  }
}

// Plays the parts of a sheet into a mix. Every note is slightly off in time and volume, in the same way at
// each build.
class Band {
 public:
  explicit Band(const Sheet& sheet)
      : sheet_(sheet), mix_(beatTime(double(sheet.chords.size()) * sheet.beats), sheet.loop) {}

  void play(const Part& part) {
    // Bars count from 1 in the text and from 0 here, with last_ exclusive: bar=5 to=8 plays the
    // indices 4 to 7.
    first_ = int(part.number("bar", 1)) - 1;
    last_ = std::min(int(sheet_.chords.size()), int(part.number("to", double(sheet_.chords.size()))));
    // A new seed for each part keeps its random numbers independent of how many notes the parts
    // before it drew.
    random_.seed(unsigned(part.line) * 101u + 7u);
    if (part.kind == "melody")
      playMelody(part);
    else if (part.kind == "hold")
      playHeld(part);
    else
      playPattern(part);
  }

  Audio finish() const { return mix_.finish(); }

 private:
  // The time of a beat in seconds. With swing, the second half of every beat begins late.
  double beatTime(double beat) const {
    // With swing 0.1 the middle of a beat moves to 0.6, so beat 2.5 falls at 2.6 beats, which is
    // 1.3 seconds at tempo 120. Whole beats stay in place.
    const double whole = std::floor(beat), part = beat - whole, middle = 0.5 + sheet_.swing;
    const double bent = part < 0.5 ? part / 0.5 * middle : middle + (part - 0.5) / 0.5 * (1 - middle);
    return (whole + bent) * 60 / sheet_.tempo;
  }

  void note(const Part& part, double pitch, double beat, double beats, double strength) {
    std::uniform_real_distribution<double> some(-1, 1);
    // The length is the difference of two bent times, so swing also makes notes longer or shorter.
    const double start = beatTime(beat), length = beatTime(beat + beats) - start;
    // The shift lies between 0 and 0.01 seconds and is never negative, so no note begins before
    // its beat. The draws for time, volume and seed must keep their order, or every build sounds
    // different from the last version of the tune.
    const double time = start + 0.005 * (1 + some(random_));
    const double loud = strength * (1 + 0.06 * some(random_)), gain = part.number("gain", 0.5);
    const double pan = part.number("pan", 0), room = part.number("room", 0.3);
    Tone tone{toFrequency(pitch), length * part.number("legato", 0.95), loud, unsigned(random_())};
    if (!isEnsemble(part.instrument)) return mix_.add(::play(part.instrument, tone), time, pan, gain, room);
    // An ensemble sounds as two voices, the second slightly higher and with another seed. The
    // spread shrinks as pan nears a side: pan 0.5 gives 0.1 and 0.9, so neither voice passes 1.
    for (const double side : {-0.8, 0.8}) {
      mix_.add(::play(part.instrument, tone), time, pan + side * (1 - std::abs(pan)), gain * 0.7, room);
      tone.seed += 17;
      tone.frequency *= 1.0015;
    }
  }

  void playMelody(const Part& part) {
    // A length holds until another is given, even across bars: "c4,0.5 d4 e4,1 g4,2" lasts 0.5 +
    // 0.5 + 1 + 2 = 4 beats.
    double length = 1;
    for (std::size_t bar = 0; bar < part.bars.size(); ++bar) {
      const double start = (first_ + double(bar)) * sheet_.beats;
      double beat = 0;
      for (const std::string& word : part.bars[bar]) {
        const std::size_t comma = word.find(',');
        if (comma != std::string::npos) length = std::stod(word.substr(comma + 1));
        const std::string name = word.substr(0, comma);
        // The first note of a bar is the loudest, then those on whole beats, then those between.
        const double accent = beat == 0 ? 1 : beat == std::floor(beat) ? 0.92 : 0.84;
        std::istringstream notes(name);
        // Notes joined by "+" start together; a rest adds none but still moves the beat on below.
        for (std::string one; name != "-" && std::getline(notes, one, '+');)
          note(part, toPitch(one) + part.number("up", 0), start + beat, length, accent);
        beat += length;
      }
      // The tolerance allows for lengths such as 0.333, three of which make 0.999.
      if (std::abs(beat - sheet_.beats) > 0.01) {
        std::ostringstream message;
        message << "bar " << bar + 1 << " of the melody has " << beat << " beats";
        throw std::runtime_error(message.str());
      }
    }
  }

  // Plays every chord for its whole duration.
  void playHeld(const Part& part) {
    const int lowest = part.lowest("g3");
    for (int bar = first_; bar < last_; ++bar) {
      const auto& chords = sheet_.chords[std::size_t(bar)];
      // The chords of a bar share it equally: two chords in 4 beats last 2 beats each.
      const double length = sheet_.beats / double(chords.size());
      for (std::size_t i = 0; i < chords.size(); ++i)
        for (int tone = 1; tone <= int(chords[i].tones.size()); ++tone)
          note(part, chords[i].tone(tone, lowest), bar * sheet_.beats + double(i) * length, length, 0.8);
    }
  }

  // Plays a pattern in every bar. For "arp", numbers are tones of the chord; for "beat", numbers from 1 to 9
  // are volumes. "-" is a rest, and "~" extends the note before it.
  void playPattern(const Part& part) {
    const double step = part.number("step", 0.5);
    const int lowest = part.lowest("c3");
    for (int bar = first_; bar < last_; ++bar) {
      // A part with fewer bars than its range starts over, counted from its own first bar.
      const auto& pattern = part.bars.at(std::size_t(bar - first_) % part.bars.size());
      if (std::abs(double(pattern.size()) * step - sheet_.beats) > 0.01)
        throw std::runtime_error("the pattern does not fill a bar");
      for (std::size_t i = 0; i < pattern.size(); ++i) {
        if (pattern[i] == "-" || pattern[i] == "~") continue;
        double length = step;
        // With step 0.5, "1 ~ ~ 5" holds the first note for 1.5 beats. The search ends with the
        // bar, so a "~" at the start of a bar extends nothing.
        for (std::size_t more = i + 1; more < pattern.size() && pattern[more] == "~"; ++more) length += step;
        const double beat = bar * sheet_.beats + double(i) * step;
        const int value = std::stoi(pattern[i]);
        if (part.kind == "beat")
          note(part, 60, beat, length, value / 9.0);
        else
          note(part, sheet_.chordAt(beat).tone(value, lowest), beat, length, i == 0 ? 1 : 0.85);
      }
    }
  }

  // Must stay declared before mix_: members are initialized in this order, and the length of the
  // mix comes from beatTime(), which reads sheet_. The sheet must outlive the band.
  const Sheet& sheet_;
  Mix mix_;
  int first_ = 0, last_ = 0;  // bars of the current part
  std::minstd_rand random_;
};

}  // namespace

Audio playTune(const std::filesystem::path& file) {
  int number = 0;
  try {
    Sheet sheet;
    std::istringstream lines(readFile(file));
    for (std::string line; std::getline(lines, line);) {
      number++;
      if (!line.empty() && line[0] != '#') readLine(sheet, line, number);
    }
    if (sheet.chords.empty()) throw std::runtime_error("no chords");
    Band band(sheet);
    for (const Part& part : sheet.parts) {
      // From here on, errors name the part's heading line instead of the last line read.
      number = part.line;
      band.play(part);
    }
    Audio audio = band.finish();
    if (!sheet.loop) audio.trim();
    return audio;
  } catch (const std::exception& fault) {
    throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + fault.what());
  }
}
