/*
 * Requests the master tables and converts them on a worker thread, so that frames go on meanwhile.
 * StartRequestAsync() comes first; once needUpdate() is true, StartUpdateMasterAsync() starts the
 * worker. The worker only reads request_ and posts its outcome to the dispatcher, where the
 * manager's state is changed.
 */
#include "game/net/MasterUpdateManager.h"

#include <spdlog/spdlog.h>

#include <stdexcept>

#include "engine/platform/Base64.h"
#include "engine/platform/Unpack.h"
#include "game/data/master/MasterConvertManager2.h"
#include "game/net/http/OrvHttpManager.h"

namespace Orvane {
namespace {

// The text of a master table, which is sent as Base64 of a zlib stream. The stream's header is skipped, its
// checksum ignored.
std::string textOf(const std::string& sent) {
  const std::optional<std::string> bytes = engine::fromBase64(sent);
  if (!bytes || bytes->size() < 2) throw std::runtime_error("not Base64");
  std::string text = engine::unpack(std::string_view(*bytes).substr(2), engine::Packing::deflate);
  // Removes a UTF-8 byte order mark, which would otherwise count as part of the first value.
  if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
  return text;
}

struct Outcome {
  bool errored = false;   // at least one table could not be converted
  bool complete = false;  // all tables were tried
};

// A table that does not fit is noted and the next one is tried, while an exception ends the loop.
// If table 3 of 10 is not Base64, tables 4 to 10 are not tried and complete stays false.
Outcome convertMainByThread(
    const engine::OrderedMap<std::string, Net::Api::GetMasters::MasterData>& masters) {
  Outcome outcome;
  // Declared outside the try block so that the handler can name the table that failed.
  std::string_view current;
  try {
    for (const auto& [name, master] : masters) {
      current = name;
      if (MasterConvertManager2::SetByMasterName(name, textOf(master.text))) continue;
      spdlog::error("master table {} does not fit its settings", name);
      outcome.errored = true;
    }
    outcome.complete = true;
  } catch (const std::exception& error) {
    spdlog::error("master table {}: {}", current, error.what());
    outcome.errored = true;
  }
  return outcome;
}

}  // namespace

MasterUpdateManager& MasterUpdateManager::getInstance() {
  static MasterUpdateManager instance;
  return instance;
}

void MasterUpdateManager::stop() {
  // Assigning an empty jthread waits for the running one to end, so request_ is dropped only after
  // the worker has finished reading it.
  convertThread_ = {};
  converting_ = false;
  request_.reset();
}

bool MasterUpdateManager::init() {
  // Refused during a conversion, because the worker is still reading the tables in request_.
  if (isReading() || converting_) return false;
  errored_ = false;
  request_.reset();
  return true;
}

bool MasterUpdateManager::StartRequestAsync() {
  if (isReading() || converting_) return false;
  request_ = Net::Api::send<Net::Api::GetMasters>(nullptr);
  return true;
}

bool MasterUpdateManager::needUpdate() const {
  // A successful reply with an empty list means that there is nothing to convert.
  return request_ && !isReading() && request_->GetResponse().success &&
         !request_->GetResponse().master_list.empty();
}

bool MasterUpdateManager::StartUpdateMasterAsync() {
  if (converting_ || !needUpdate()) return false;
  converting_ = true;
  errored_ = false;
  engine::Dispatcher& frames = Net::OrvHttpManager::dispatcher();
  convertThread_ = std::jthread([this, &frames, awaited = frames.await()] {
    const Outcome outcome = convertMainByThread(request_->GetResponse().master_list);
    frames.post([this, outcome] {
      // The version advances when all tables were tried, even if one did not fit; after an
      // exception the old version stays. It is read from the reply, so request_ is reset last.
      if (outcome.complete) SystemInfo::setMasterVersion(request_->GetResponse().last_check_time);
      errored_ = outcome.errored;
      converting_ = false;
      request_.reset();
    });
  });
  return true;
}

}  // namespace Orvane
