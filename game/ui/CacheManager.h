#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/template/Template.h"

namespace Orvane {

// Templates from asset bundles, kept in groups so that a screen gets them at once the next time.
class CacheManager {
 public:
  static CacheManager& getInstance();

  // A kept one is told within the call, any other on a later frame; an empty one when it can't be loaded, or
  // its group has been removed meanwhile.
  void Load(const std::string& key, const std::string& assetBundleName, const std::string& assetName,
            std::function<void(const engine::Template&)> onComplete);
  bool checkKey(const std::string& key) const { return m_dicCacheInfo.contains(key); }
  bool removeCache(const std::string& key) { return m_dicCacheInfo.erase(key) > 0; }
  void removeAllCache() { m_dicCacheInfo.clear(); }

 private:
  std::map<std::string, std::map<std::string, engine::Template>> m_dicCacheInfo;  // by group and asset
};

}  // namespace Orvane
