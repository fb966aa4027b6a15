/*
 * Loads each .tsv file of a folder in two forms: compressed text for the game, and an opened Table
 * for the server's rules. The hash of a file's text is compared with the one in the store to
 * decide whether the table keeps its version or gets a new one. All of this happens in the
 * constructor, in one transaction, and the tables don't change afterwards.
 */
#include "server/world/Masters.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "server/world/Files.h"
#include "server/world/Secrets.h"

namespace {

// Compresses with zlib first and then encodes in Base64, so whoever reads it must undo the two in
// the opposite order.
std::string packed(const std::string& text) {
  // compressBound gives the largest size the result can have, so one call is enough. compress2
  // then sets `length` to the real size, and only that many bytes are encoded below.
  uLongf length = compressBound(text.size());
  std::string stream(length, '\0');
  if (compress2(reinterpret_cast<Bytef*>(stream.data()), &length, reinterpret_cast<const Bytef*>(text.data()),
                text.size(), Z_BEST_COMPRESSION) != Z_OK)
    throw std::runtime_error("cannot compress a master table");
  // Base64 makes 4 characters of each 3 bytes or part of them: 10 bytes give (10 + 2) / 3 * 4 = 16
  // characters, and 17 with the extra one.
  std::string encoded((length + 2) / 3 * 4 + 1, '\0');  // one more byte for the zero that OpenSSL appends
  EVP_EncodeBlock(reinterpret_cast<unsigned char*>(encoded.data()),
                  reinterpret_cast<unsigned char*>(stream.data()), static_cast<int>(length));
  encoded.pop_back();
  return encoded;
}

}  // namespace

Masters::Masters(Store& store, const Clock& clock, const std::filesystem::path& folder) {
  if (!std::filesystem::is_directory(folder))
    throw std::runtime_error("no master tables in " + folder.string());
  std::vector<std::filesystem::path> files;
  for (const auto& entry : std::filesystem::directory_iterator(folder))
    if (entry.path().extension() == ".tsv") files.push_back(entry.path());
  // The order of a directory listing is not defined. Sorting gives the tables the same order at
  // each start.
  std::sort(files.begin(), files.end());

  // If a file can't be read or parsed, the exception leaves the constructor before the commit, and
  // the versions in the store stay as they were.
  Transaction transaction(store);
  newest_ = store.number(0, "SELECT max(version) FROM masters");
  // A new version must be above all earlier ones, even when the clock was set back or the server
  // starts twice within a second. With the newest at 1000 and the clock at 900 it is 1001. All
  // tables that changed since the last start share this number.
  const std::int64_t next = std::max(clock.now(), newest_ + 1);
  for (const auto& file : files) {
    const std::string name = file.stem(), text = readFile(file), hash = hashOf(text);
    // Only the same name with the same hash keeps its version; 0 means that the table is new or
    // has changed.
    std::int64_t version =
        store.number(0, "SELECT version FROM masters WHERE name = ? AND hash = ?", name, hash);
    if (version == 0) {
      version = newest_ = next;
      // The name is the primary key, so this replaces the old hash. A table that later returns to
      // an earlier text therefore counts as changed again.
      store.run("INSERT OR REPLACE INTO masters(name, hash, version) VALUES(?, ?, ?)", name, hash, version);
    }
    tables_.push_back({name, version, packed(text)});
    // All are read at the start: an update may change the files while this server runs.
    opened_.emplace(name, Table(name, text));
  }
  transaction.commit();
}

// The reference points into `opened_` and stays valid as long as the Masters object.
const Table& Masters::table(const std::string& name) const {
  const auto found = opened_.find(name);
  if (found == opened_.end()) throw std::runtime_error("there is no master table " + name);
  return found->second;
}
