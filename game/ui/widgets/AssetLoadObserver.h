#pragma once
#include "game/core/LoadManager.h"

namespace Orvane {

// A load that can be cancelled. Calls back once, also when nothing was found, but never after it was
// cancelled or destroyed; so the callback may safely use the owner of the observer.
// The game does not use it at present.
class AssetLoadObserver {
 public:
  // Starts a load and cancels the previous one.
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
