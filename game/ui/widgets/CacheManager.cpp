/*
 * Keeps loaded prefabs in named groups and hands them out through callbacks. Load() answers from
 * the cache if it can; otherwise it makes the group, loads, and stores the result with addObject()
 * before calling back.
 */
#include "game/ui/widgets/CacheManager.h"

namespace Orvane {

CacheManager& CacheManager::getInstance() {
  static CacheManager instance;
  return instance;
}

void CacheManager::Load(const std::string& key, const std::string& assetBundleName,
                        const std::string& assetName, std::function<void(const Template&)> onComplete) {
  // Lets the code below call it without a test.
  if (!onComplete) onComplete = [](const Template&) {};
  // The callback gets its own Template object, not a reference into the cache, which it may clear.
  if (const CacheState* kept = getObject(key, assetName)) return onComplete(Template(kept->m_object));
  // The group must exist before the load ends, because addObject() refuses a missing one. That is
  // how a group removed meanwhile stays removed.
  createKey(key);
  LoadManager::loadAsync(assetBundleName, assetName, "", AssetType::Prefab, [=, this](const LoadState& load) {
    // Of two loads of the same asset, only the first gets the template.
    const CacheState* added = load.m_prefab ? addObject(key, load) : nullptr;
    onComplete(added ? Template(added->m_object) : Template());
  });
}

const CacheManager::CacheState* CacheManager::getObject(const std::string& key,
                                                        const std::string& assetName) const {
  const Group* group = cache_.get(key);
  return group ? group->get(assetName) : nullptr;
}

const CacheManager::CacheState* CacheManager::addObject(const std::string& key, const LoadState& state) {
  if (!checkKey(key) || getObject(key, state.m_assetName)) return nullptr;
  // The pointer is valid only while the entry is in the cache.
  return &(cache_[key][state.m_assetName] = {state.m_assetBundleName, state.m_assetName, state.m_type,
                                             state.m_prefab});
}

std::string CacheManager::debugCacheInfo() const {
  std::string text = "Cache List\n";
  for (const auto& [key, group] : cache_) {
    text += "< " + key + " > count = " + std::to_string(group.size()) + "\n";
    for (const auto& [name, state] : group)
      text += "[" + state.m_assetBundleName + ", " + name + "]" + state.m_object.path() + "\nPrefab\n";
  }
  return text;
}

}  // namespace Orvane
