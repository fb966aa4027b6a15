#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

// Something that code, a template or a table asks for by name. Kinds: template, asset (in a bundle,
// "bundle:name"), scene, sheet, sprite ("sheet:name"), picture (from the server), text, effect, music,
// skeleton, animation, event, bone, slot ("animation:name"), monster and monsterbone (animation and bone of
// every monster: "asset:name"), scenario, initscenario, string.
struct RequiredName {
  std::string kind, name, who;
};

// Two names of a kind are the same when these are: paths are looked up without regard to letter case.
std::string keyOf(const std::string& kind, const std::string& name);

// Every name that exists.
class Stock {
 public:
  Stock(const std::filesystem::path& data, const std::filesystem::path& content);

  [[nodiscard]] bool has(const std::string& kind, const std::string& name) const;

 private:
  void add(const std::string& kind, const std::string& name);
  void addFiles(const std::filesystem::path& folder, bool bundled);
  void addSheet(const std::filesystem::path& file, const std::string& path);
  void addSkeleton(const std::filesystem::path& file);

  std::map<std::string, std::set<std::string>> names;
};

// "a{1..3}_{x,y}" means a1_x, a1_y, a2_x …
std::vector<std::string> spread(const std::string& pattern);
