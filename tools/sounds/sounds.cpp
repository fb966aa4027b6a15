/*
 * Registers the work that turns tunes and effect recipes into Ogg files. The master tables decide
 * where each sound goes, and the places are looked up while registering, so a sound that no table
 * knows throws before its work is added. Each tune gets an entry of its own, while all effects
 * share one.
 */
#include <algorithm>
#include <map>

#include "tools/Stages.h"
#include "tools/Workshop.h"
#include "tools/sounds/Effect.h"
#include "tools/sounds/Tune.h"
#include "tools/tables/Table.h"

namespace fs = std::filesystem;

namespace {

// The output file of every sound in a master table: in a bundle, or in the game itself when the table names
// no bundle.
std::map<std::string, fs::path> placesOf(const Workshop& workshop, const std::string& name,
                                         const std::string& key) {
  const Table table(workshop.source / "tables" / (name + ".tsv"));
  std::map<std::string, fs::path> places;
  for (const Table::Row& row : table.rows) {
    const std::string& bundle = table.cell(row, "bundleName");
    // When a key occurs in several rows, the last one wins.
    places[table.cell(row, key)] =
        bundle.empty() ? workshop.out / "game" / (table.cell(row, "localPassName") + ".ogg")
                       : workshop.out / "bundles" / bundle / (table.cell(row, "bundlePass") + ".ogg");
  }
  return places;
}

// The result refers into the map, so the map must outlive it; the callers copy the path.
const fs::path& placeOf(const std::map<std::string, fs::path>& places, const std::string& name) {
  const auto place = places.find(name);
  if (place == places.end()) throw std::runtime_error("sounds: no master table knows \"" + name + "\"");
  return place->second;
}

}  // namespace

void addSounds(Workshop& workshop) {
  constexpr double musicLoudness = -16;
  const auto music = placesOf(workshop, "sound_bgm", "soundName"),
             effects = placesOf(workshop, "sound_se", "soundID");
  for (const fs::path& file : filesBelow(workshop.source / "sounds" / "music", ".tune")) {
    const fs::path result = placeOf(music, file.stem());
    // The work holds copies of both paths, since the loop's variables end with each turn.
    workshop.add({"sounds/" + file.stem().string(), {file}, {result}, [file, result] {
                    Audio audio = playTune(file);
                    audio.level(musicLoudness);
                    audio.writeOgg(result, 0.25f);
                  }});
  }
  const fs::path recipes = workshop.source / "sounds" / "effects.txt";
  std::vector<fs::path> results;
  // The recipes are read here for their names only. Results keep the order of the recipes, because
  // the work below pairs all[i] with results[i].
  for (const Effect& effect : Effect::readAll(recipes)) results.push_back(placeOf(effects, effect.name));
  workshop.add({"sounds/effects", {recipes}, results, [recipes, results] {
                  const std::vector<Effect> all = Effect::readAll(recipes);
                  inParallel(all.size(), [&](std::size_t i) { all[i].play().writeOgg(results[i], 0.2f); });
                }});
}
