#pragma once
#include "game/core/LoadManager.h"

namespace Orvane {

// A load that can be given up. It reports once, also when it finds nothing, unless it has been cancelled or
// destroyed by then; so a callback may use whoever owns the observer.
class AssetLoadObserver {
 public:
  // In place of the load before, if that is still on its way.
  void Observe(std::string assetBundleName, std::string assetName, std::string filePath, AssetType type,
               LoadManager::onComplate onCompletion) {
    waiting_ = std::make_shared<LoadManager::onComplate>(std::move(onCompletion));
    LoadManager::loadAsync(std::move(assetBundleName), std::move(assetName), std::move(filePath), type,
                           [waiting = std::weak_ptr(waiting_)](LoadState& state) {
                             const auto callback = waiting.lock();
                             if (callback && *callback) std::exchange(*callback, {})(state);
                           });
  }
  void cancel() { waiting_.reset(); }

 private:
  std::shared_ptr<LoadManager::onComplate> waiting_;
};

}  // namespace Orvane
