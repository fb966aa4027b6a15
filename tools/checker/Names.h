#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

// A name that code, a template or a table uses, and where (`who`). Kinds: template, asset (in a bundle,
// "bundle:name"), scene, sheet, sprite ("sheet:name"), picture (from the server), text, effect, music,
// skeleton, animation, event, bone, slot ("animation:name"), monster and monsterbone (an animation and a bone
// that every monster needs, "asset:name"), scenario, initscenario, string.
struct RequiredName {
  std::string kind, name, who;
};

// The form in which two names of a kind are compared: paths are compared without regard to letter case.
std::string keyOf(const std::string& kind, const std::string& name);

// All names that exist in the content.
class Stock {
 public:
  Stock(const std::filesystem::path& data, const std::filesystem::path& content);

  bool has(const std::string& kind, const std::string& name) const;

 private:
  void add(const std::string& kind, const std::string& name);
  void addFiles(const std::filesystem::path& folder, bool bundled);
  void addSheet(const std::filesystem::path& file, const std::string& path);
  void addSkeleton(const std::filesystem::path& file);

  std::map<std::string, std::set<std::string>> names_;
};

// Expands a pattern: "a{1..3}_{x,y}" gives a1_x, a1_y, a2_x …
std::vector<std::string> spread(const std::string& pattern);
