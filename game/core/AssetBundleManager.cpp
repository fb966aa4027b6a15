/*
 * Fetches asset bundles over HTTP, keeps them in a disk cache by address and mounts them for
 * reading. Files are handled off the frame, and the outcome is posted to the dispatcher, where the
 * sets of loaded, running and failed bundles change. Each posted outcome carries the round in
 * which its work began, so a reset makes it void. The list of checksums has to be set before a
 * lookup or a download, because addresses are built from it.
 */
#include "game/core/AssetBundleManager.h"

#include <fmt/format.h>
#include <spdlog/spdlog.h>

#include <stdexcept>

#include "engine/fields/WholeNumber.h"
#include "engine/platform/Resources.h"
#include "game/base/OrvHttpSettings.h"

namespace Orvane {
namespace {

// Posted functions reach the manager through this pointer and test it first, since they may run
// after stop().
std::unique_ptr<AssetBundleManager> instance;

// Why the reply brought no file; empty when it did.
std::string errorOf(const engine::HttpReply& reply) {
  if (reply.failure != engine::HttpReply::Failure::none) return "no connection";
  // 206 is the reply to a request with a Range header, which download() sends to go on with a
  // partly received file.
  return reply.status == 200 || reply.status == 206 ? "" : "status " + std::to_string(reply.status);
}

}  // namespace

void AssetBundleManager::start(engine::Http& http, engine::Dispatcher& dispatcher,
                               std::filesystem::path folder) {
  instance.reset(new AssetBundleManager(http, dispatcher, std::move(folder)));
}

void AssetBundleManager::stop() {
  if (instance) instance->reset();
  instance.reset();
}

AssetBundleManager& AssetBundleManager::getInstance() {
  if (!instance) throw std::logic_error("asset bundles before AssetBundleManager::start");
  return *instance;
}

void AssetBundleManager::reset() {
  ++round_;
  // Assigning an empty jthread joins the worker, which goes through its whole list first. This has
  // to precede unmountBundles(), or the worker could mount another bundle afterwards. begun_ is
  // left alone here, so cut-off downloads can still go on later.
  worker_ = {};
  lookingUp_ = false;
  loaded_.clear();
  underWay_.clear();
  failed_.clear();
  engine::resources().unmountBundles();
}

void AssetBundleManager::setList(std::string baseAddress, List list) {
  base_ = std::move(baseAddress);
  list_ = std::move(list);
}

std::optional<AssetBundleManager::Source> AssetBundleManager::sourceOf(const std::string& name) const {
  const std::string* checksum = list_.get(name);
  if (!checksum) return {};
  // With checksum "123", the bundle "a" gets the address base_ + "a_123" and the crc 123. A new
  // checksum thus means a new address, and a checksum that isn't a 32-bit number turns off the
  // check.
  return Source{base_ + name + "_" + *checksum, engine::wholeNumber<std::uint32_t>(*checksum).value_or(0)};
}

void AssetBundleManager::lookUp(std::vector<std::string> names) {
  std::vector<std::pair<std::string, Source>> wanted;
  // The sources are worked out before the thread starts, so that the worker never reads list_ or
  // loaded_.
  for (const std::string& name : names)
    if (const auto source = sourceOf(name); source && !isLoaded(name)) wanted.emplace_back(name, *source);
  lookingUp_ = true;
  worker_ = std::jthread(
      [this, wanted = std::move(wanted), cache = cache_, round = round_, awaited = frames_.await()] {
        std::vector<std::string> found;
        for (const auto& [name, source] : wanted) {
          const std::filesystem::path file = cache->find(source.address, source.crc);
          if (file.empty()) continue;
          try {
            engine::resources().mountBundle(name, file);
            found.push_back(name);
          } catch (const std::exception& error) {
            // The name stays out of `found`, so isLoaded() remains false and load() will download
            // the bundle.
            spdlog::warn("kept bundle {}: {}", name, error.what());
          }
        }
        frames_.post([round, found = std::move(found)] {
          if (!instance || instance->round_ != round) return;
          // Names and flag change in the same posted function: once isReady() is true, isLoaded()
          // already knows the kept bundles.
          instance->loaded_.insert(found.begin(), found.end());
          instance->lookingUp_ = false;
        });
      });
}

void AssetBundleManager::load(const std::string& name) {
  if (isLoaded(name) || underWay_.contains(name)) return;
  // The name stays in underWay_ through all attempts and the waits between them, so a repeated
  // load() starts no second download.
  underWay_.insert(name);
  download(name, 1);
}

void AssetBundleManager::download(const std::string& name, int attempt) {
  const auto source = sourceOf(name);
  // Passing `tries` as the attempt makes arrived() record the failure at once, as trying again
  // wouldn't help.
  if (!source) return arrived(name, tries, "not in the list of checksums");
  std::string begun = std::exchange(begun_[source->address], {});
  engine::HttpRequest request{.url = source->address, .timeout = 20000, .isFile = true};
  request.headers = {{"User-Agent", Net::OrvHttpSettings::userAgent()}};
  // With 1000 bytes at hand this asks for "bytes=1000-", which starts at the first byte still
  // lacking.
  if (!begun.empty()) request.headers.emplace_back("Range", fmt::format("bytes={}-", begun.size()));
  // The HTTP thread checks and writes the file, so that no frame waits for the disk.
  http_.send(std::move(request),
             [name, attempt, bytes = std::move(begun), source = *source, cache = cache_, round = round_,
              &frames = frames_, awaited = frames_.await()](engine::HttpReply reply) mutable {
               std::string error = errorOf(reply);
               const bool cutOff = reply.failure == engine::HttpReply::Failure::connection;
               const bool isAway = cutOff && reply.body.empty();
               // A Content-Range header marks the body as a continuation, so it is appended.
               // Without it the server has sent the file from the start, and the body replaces the
               // old bytes. If nothing came at all, the old bytes stay for the next attempt.
               if (bytes.empty() || reply.findHeader("Content-Range")) {
                 bytes += reply.body;
                 // Once the line has brought something, the attempts count anew.
                 if (cutOff && !isAway) attempt = 0;
               } else if (!isAway) {
                 bytes = std::move(reply.body);
               }
               try {
                 if (error.empty())
                   engine::resources().mountBundle(name, cache->keep(source.address, bytes, source.crc));
               } catch (const std::exception& failure) {
                 cache->forget(source.address);
                 error = failure.what();
               }
               // Only a broken line leaves bytes worth going on with; after any other outcome the
               // next attempt starts from nothing.
               if (!cutOff) bytes = {};
               frames.post([name, attempt, error, isAway, round, source, bytes = std::move(bytes)] {
                 if (!instance) return;
                 // Stored before the round is compared, so a download that a reset has made void
                 // still leaves its bytes to a later one.
                 if (!bytes.empty()) instance->begun_[source.address] = bytes;
                 if (instance->round_ == round) instance->arrived(name, attempt, error, isAway);
               });
             });
}

void AssetBundleManager::arrived(const std::string& name, int attempt, const std::string& error,
                                 bool isAway) {
  // Failures of attempts 1 and 2 lead to attempts 2 and 3, and the third is final. An attempt set
  // back to 0 is followed by attempt 1, which gives three more.
  if (!error.empty() && attempt < tries) {
    const auto again = [name, attempt, round = round_] {
      if (instance && instance->round_ == round) instance->download(name, attempt + 1);
    };
    return frames_.post(again, isAway ? Net::OrvHttpSettings::networkRetryWait / 1000.0 : 0);
  }
  underWay_.erase(name);
  if (error.empty()) {
    loaded_.insert(name);
    return;
  }
  const auto source = sourceOf(name);
  failed_[name] =
      fmt::format("Failed downloading bundle {} from {}: {}", name, source ? source->address : base_, error);
  spdlog::warn("{}", failed_[name]);
}

bool AssetBundleManager::isDeviceFull() const {
  // Works because failed_ messages end with the error text itself; arrived() must keep it last.
  return std::any_of(failed_.begin(), failed_.end(),
                     [](const auto& one) { return one.second.ends_with(engine::BundleCache::noRoom); });
}

std::optional<std::vector<std::string>> AssetBundleManager::manifest() const {
  const auto text = engine::resources().read(std::string("bundle:") + platform + "/manifest", ".txt");
  if (!text) return {};
  std::vector<std::string> names;
  for (std::size_t from = 0; from < text->size();) {
    // A last line without a line break ends at the end of the text, and blank lines are skipped:
    // "a\n\nb" gives "a" and "b".
    const std::size_t end = std::min(text->find('\n', from), text->size());
    if (end > from) names.push_back(text->substr(from, end - from));
    from = end + 1;
  }
  return names;
}

void AssetBundleManager::removeOld() {
  std::vector<std::string> addresses;
  // The names come from list_ itself, so sourceOf() has a value here. As addresses contain the
  // checksum, earlier versions of a listed bundle go too.
  for (const auto& [name, checksum] : list_) addresses.push_back(sourceOf(name)->address);
  cache_->keepOnly(addresses);
}

void AssetBundleManager::clearCache() {
  // Bundles are unmounted before their files are deleted. begun_ needs its own clearing, because
  // reset() keeps it.
  reset();
  begun_.clear();
  cache_->clear();
}

}  // namespace Orvane
