#pragma once

#include <array>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <utility>

// The tiles of the map as PNG, drawn when somebody first asks; the last ones used are kept.
class MapTiles {
 public:
  static constexpr int perSide = 65536;

  std::shared_ptr<const std::string> tile(int column, int row);

 private:
  using Place = std::pair<int, int>;

  std::array<std::mutex, 8> painters;
  std::mutex lock;
  std::list<Place> used;  // the latest first
  std::map<Place, std::pair<std::shared_ptr<const std::string>, std::list<Place>::iterator>> kept;
};
