#pragma once
#include <thread>

#include "game/net/api/GetMasters.h"

namespace Orvane {

// Brings the master tables up to date: asks the server for those that have changed, then converts them on a
// thread of its own. A scene starts each of the two steps and looks once a frame whether it has ended.
class MasterUpdateManager {
 public:
  static MasterUpdateManager& getInstance();
  void stop();  // at the end of the game; waits for a running conversion

  // Forgets the last update. Returns false while an update runs, perhaps one that an earlier scene started:
  // then call again later.
  bool init();

  bool StartRequestAsync();  // false while busy
  bool isReading() const { return request_ && request_->isProcessing(); }
  bool needUpdate() const;  // the reply contains tables

  bool StartUpdateMasterAsync();  // false while busy, or when there is nothing to convert
  bool isUpdating() const { return converting_; }
  bool isError() const { return errored_; }  // whether the last conversion had errors

 private:
  MasterUpdateManager() = default;

  std::shared_ptr<Net::Api::GetMasters> request_;
  bool converting_ = false, errored_ = false;
  std::jthread convertThread_;
};

}  // namespace Orvane
