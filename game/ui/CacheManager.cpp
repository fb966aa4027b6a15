/*
 * Loads templates from asset bundles and keeps them by group and asset name, so a repeated request
 * is answered within the call.
 */
#include "game/ui/CacheManager.h"

#include "game/core/LoadManager.h"

namespace Orvane {

CacheManager& CacheManager::getInstance() {
  static CacheManager instance;
  return instance;
}

void CacheManager::Load(const std::string& key, const std::string& assetBundleName,
                        const std::string& assetName, std::function<void(const Template&)> onComplete) {
  if (!onComplete) onComplete = [](const Template&) {};
  // Creates the group when it is new. The load's callback relies on this: if checkKey() fails
  // there, the group was removed in the meantime, and the template is not kept.
  const auto& group = m_dicCacheInfo[key];
  if (const auto kept = group.find(assetName); kept != group.end()) return onComplete(Template(kept->second));
  LoadManager::loadAsync(assetBundleName, assetName, "", AssetType::Prefab, [=, this](const LoadState& load) {
    // Of two loads that overlap only the first is told the template.
    const bool added =
        load.m_prefab && checkKey(key) && m_dicCacheInfo[key].emplace(assetName, load.m_prefab).second;
    onComplete(added ? load.m_prefab : Template());
  });
}

}  // namespace Orvane
