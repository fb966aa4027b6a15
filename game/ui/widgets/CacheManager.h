#pragma once
#include <functional>
#include <string>

#include "game/core/LoadManager.h"

namespace Orvane {

// Templates from asset bundles, cached in groups so that screens get them at once the next time. Unused at
// present.
class CacheManager {
 public:
  struct CacheState {
    std::string m_assetBundleName, m_assetName;
    AssetType m_type = AssetType::Prefab;
    Template m_object;
  };
  using Group = OrderedMap<std::string, CacheState>;  // by asset name

  static CacheManager& getInstance();
  const OrderedMap<std::string, Group>& dicCacheInfo() const { return cache_; }

  // Calls back at once for a cached template, otherwise on a later frame. The template is empty when it can't
  // be loaded or its group has been removed meanwhile.
  void Load(const std::string& key, const std::string& assetBundleName, const std::string& assetName,
            std::function<void(const Template&)> onComplete);

  bool checkKey(const std::string& key) const { return cache_.contains(key); }
  void createKey(const std::string& key) { cache_[key]; }
  const CacheState* getObject(const std::string& key, const std::string& assetName) const;
  // Returns null when the group does not exist or already has this asset.
  const CacheState* addObject(const std::string& key, const LoadState& state);
  bool removeCache(const std::string& key) { return cache_.erase(key) > 0; }
  void removeAllCache() { cache_.clear(); }
  std::string debugCacheInfo() const;  // a text for logs

 private:
  OrderedMap<std::string, Group> cache_;
};

}  // namespace Orvane
