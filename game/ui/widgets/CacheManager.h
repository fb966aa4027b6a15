#pragma once
#include <functional>
#include <string>

#include "game/core/LoadManager.h"

namespace Orvane {

// Templates from asset bundles, kept in groups so that a screen gets them at once the next time. The game does not
// use it at present.
class CacheManager {
 public:
  struct CacheState {
    std::string m_assetBundleName, m_assetName;
    AssetType m_type = AssetType::Prefab;
    Template m_object;
  };
  using Group = OrderedMap<std::string, CacheState>;  // by asset

  static CacheManager& getInstance();
  const OrderedMap<std::string, Group>& dicCacheInfo() const { return m_dicCacheInfo; }

  // A kept one is told within the call, any other on a later frame; an empty one when it can't be loaded, or
  // its group has been removed meanwhile.
  void Load(const std::string& key, const std::string& assetBundleName, const std::string& assetName,
            std::function<void(const Template&)> onComplete);

  bool checkKey(const std::string& key) const { return m_dicCacheInfo.contains(key); }
  void createKey(const std::string& key) { m_dicCacheInfo[key]; }
  const CacheState* getObject(const std::string& key, const std::string& assetName) const;
  // Null when there is no such group, or it has that asset already.
  const CacheState* addObject(const std::string& key, const LoadState& state);
  bool removeCache(const std::string& key) { return m_dicCacheInfo.erase(key) > 0; }
  void removeAllCache() { m_dicCacheInfo.clear(); }
  std::string debugCacheInfo() const;  // for a log

 private:
  OrderedMap<std::string, Group> m_dicCacheInfo;
};

}  // namespace Orvane
