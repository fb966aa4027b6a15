#include "game/scenes/StateFolder.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <openssl/pem.h>
#include <sys/file.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <memory>
#include <span>
#include <stdexcept>
#include <system_error>

#include "game/base/Util.h"

namespace Orvane {
namespace {

namespace fs = std::filesystem;

// The key's fingerprint, not the certificate's: the server may renew its certificate, but never its key.
std::string fingerprintOf(const fs::path& certificate) {
  const std::unique_ptr<BIO, decltype(&BIO_free)> file(BIO_new_file(certificate.c_str(), "r"), &BIO_free);
  const std::unique_ptr<X509, decltype(&X509_free)> x509(
      file ? PEM_read_bio_X509(file.get(), nullptr, nullptr, nullptr) : nullptr, &X509_free);
  std::array<unsigned char, EVP_MAX_MD_SIZE> digest{};
  unsigned length = 0;
  if (!x509 || X509_pubkey_digest(x509.get(), EVP_sha256(), digest.data(), &length) == 0)
    throw std::runtime_error("there is no certificate in " + certificate.string());
  return fmt::format("{:02x}", fmt::join(std::span(digest).first(length), ""));
}

// Earlier versions kept the files of a single server directly in the state folder. Those files belong to the
// server that runs on this machine, if there is one.
void moveOldFiles(const fs::path& state, const fs::path& present) {
  const fs::path own = state / "server.pem";
  for (const char* name : {"account", "preferences.json", "cache"}) {
    if (!fs::exists(state / name)) continue;
    const fs::path home = fs::exists(own) ? state / fingerprintOf(own) : present;
    fs::create_directories(home);
    if (!fs::exists(home / name)) fs::rename(state / name, home / name);
  }
}

}  // namespace

StateFolder::StateFolder(const fs::path& state, const std::string& server, const fs::path& trust)
    : path(state / (trust.empty() ? "server-" + Util::EscapeURI(server) : fingerprintOf(trust))) {
  moveOldFiles(state, path);
  fs::create_directories(path);
  lockedFolder_ = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (lockedFolder_ < 0)
    throw std::system_error(errno, std::generic_category(), path.string() + " can't be read");
  if (flock(lockedFolder_, LOCK_EX | LOCK_NB) == 0) return;
  close(lockedFolder_);
  throw std::runtime_error("Another game is being played with the account in " + path.string() +
                           ". A second player needs a state folder of his own.");
}

StateFolder::~StateFolder() { close(lockedFolder_); }

}  // namespace Orvane
