/*
 * Makes random tokens, hashes and signatures with OpenSSL and gives them all as lowercase
 * hexadecimal text, which can be stored and compared as strings. Passwords take a slower way than
 * other secrets: a salt and many rounds, with the salt kept at the front of the result so that a
 * later check can repeat the computation.
 */
#include "server/world/Secrets.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <openssl/sha.h>

#include <array>
#include <stdexcept>
#include <vector>

namespace {

// This number is not stored with the hashes. If it changes, passwords that were hashed before no
// longer match.
constexpr int passwordRounds = 100000;
// Counted in hexadecimal digits, not bytes: 16 random bytes make 32 digits. Stored hashes are cut
// at this place, so it must not change either.
constexpr std::size_t saltLength = 32;

std::string inHexadecimal(const unsigned char* bytes, std::size_t count) {
  static constexpr char digits[] = "0123456789abcdef";
  std::string text;
  text.reserve(count * 2);
  for (std::size_t i = 0; i < count; ++i) {
    // The upper half of the byte comes first: 0xA7 becomes "a7".
    text += digits[bytes[i] >> 4];
    text += digits[bytes[i] & 15];
  }
  return text;
}

// The salt goes into the computation as its hexadecimal text and is not decoded first. The result
// is the salt's 32 digits followed by 64 for the key, 96 in all. The same password and salt give
// the same text, which is what isPassword relies on.
std::string stretched(const std::string& password, const std::string& salt) {
  std::array<unsigned char, 32> key{};
  PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()),
                    reinterpret_cast<const unsigned char*>(salt.data()), static_cast<int>(salt.size()),
                    passwordRounds, EVP_sha256(), static_cast<int>(key.size()), key.data());
  return salt + inHexadecimal(key.data(), key.size());
}

}  // namespace

// The text is twice as long as the number asked for: 16 bytes give 32 digits. When the system has
// no random bytes it throws, so that no predictable text is ever handed out.
std::string randomText(std::size_t bytes) {
  std::vector<unsigned char> random(bytes);
  if (RAND_bytes(random.data(), static_cast<int>(bytes)) != 1)
    throw std::runtime_error("no random bytes to be had");
  return inHexadecimal(random.data(), bytes);
}

// SHA-256 without a salt, always 64 digits. Equal inputs give equal hashes, so a stored hash can
// be found by a query; Masters also uses it to notice changed tables.
std::string hashOf(const std::string& secret) {
  std::array<unsigned char, SHA256_DIGEST_LENGTH> hash{};
  SHA256(reinterpret_cast<const unsigned char*>(secret.data()), secret.size(), hash.data());
  return inHexadecimal(hash.data(), hash.size());
}

// Each call draws a new salt, so the same password gives a different text each time. Compare
// through isPassword, not by hashing again.
std::string hashOfPassword(const std::string& password) {
  return stretched(password, randomText(saltLength / 2));
}

bool isPassword(const std::string& password, const std::string& hash) {
  // Text too short to hold more than a salt, such as an empty one, matches no password.
  if (hash.size() <= saltLength) return false;
  const std::string tried = stretched(password, hash.substr(0, saltLength));
  // The sizes must be equal before the comparison, which reads hash.size() bytes from both.
  // CRYPTO_memcmp takes the same time wherever the first difference is, so the time tells nothing
  // about how much was right.
  return tried.size() == hash.size() && CRYPTO_memcmp(tried.data(), hash.data(), hash.size()) == 0;
}

// HMAC with SHA-256, as 64 digits. To check a signature, compute it again from the same text and
// key and compare.
std::string signatureOf(const std::string& text, const std::string& key) {
  std::array<unsigned char, 32> signature{};
  unsigned int length = signature.size();
  HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()),
       reinterpret_cast<const unsigned char*>(text.data()), text.size(), signature.data(), &length);
  return inHexadecimal(signature.data(), length);
}
