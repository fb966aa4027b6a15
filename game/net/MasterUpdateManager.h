#pragma once
#include <thread>

#include "game/net/api/GetMasters.h"

namespace Orvane {

// Brings the master tables up to date: asks the server for those that have changed, then converts them on a
// thread of its own. A scene starts each of the two steps and looks once a frame whether it has ended.
class MasterUpdateManager {
 public:
  static MasterUpdateManager& getInstance();
  void stop();  // the game ends: waits for a conversion under way, and forgets it

  // Forgets the last update. False while one is under way, perhaps for a scene that has gone since: wait for
  // it.
  bool init();

  bool StartRequestAsync();  // false while busy
  bool isReading() const { return request_ && request_->isProcessing(); }
  bool needUpdate() const;  // the answer has tables

  bool StartUpdateMasterAsync();  // false while busy, or when there is nothing to convert
  bool isUpdating() const { return converting_; }
  bool isError() const { return errored_; }  // of the last conversion

 private:
  MasterUpdateManager() = default;

  std::shared_ptr<Net::Api::GetMasters> request_;
  bool converting_ = false, errored_ = false;
  std::jthread convertThread_;
};

}  // namespace Orvane
