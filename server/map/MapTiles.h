#pragma once

#include <array>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <utility>

// The map's tiles as PNG, painted at the first request. The most recently used ones are kept.
class MapTiles {
 public:
  static constexpr int perSide = 65536;

  std::shared_ptr<const std::string> tile(int column, int row);

 private:
  using Place = std::pair<int, int>;

  std::array<std::mutex, 8> painters_;
  std::mutex lock_;
  std::list<Place> used_;  // most recently used first
  std::map<Place, std::pair<std::shared_ptr<const std::string>, std::list<Place>::iterator>> kept_;
};
