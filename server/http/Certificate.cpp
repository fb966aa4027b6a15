/*
 * Keeps one private key for each world in the store and signs two certificates with it whenever a
 * Certificate is constructed. begin() makes the key only if the store has none; the constructor
 * then reads it back as PEM, so a new key and an old one take the same path. The root and the
 * server's certificate share this key and the issuer's name, which is what links the second to the
 * first.
 */
#include "server/http/Certificate.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <netdb.h>
#include <openssl/bio.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <unistd.h>

#include <array>
#include <ctime>
#include <set>
#include <stdexcept>

#include "server/world/Store.h"

namespace {

constexpr std::time_t endOfTime = 253402300799;  // the last second of the year 9999
// Subject of the root and issuer of both certificates. Clients find the root for a certificate by
// this name, so with another name the roots that games already hold would no longer match.
constexpr const char* issuer = "Orvane local server";

using Memory = std::unique_ptr<BIO, decltype(&BIO_free)>;

// The pointer leads into the BIO's own buffer, so the bytes are copied before the BIO is freed.
std::string contentOf(BIO* memory) {
  char* data = nullptr;
  const long length = BIO_get_mem_data(memory, &data);
  return std::string(data, static_cast<std::size_t>(length));
}

// The value has OpenSSL's configuration syntax, where a leading "critical," marks the extension as
// critical. X509_add_ext stores a copy, so the extension made here must still be freed.
void addExtension(X509* certificate, int kind, const std::string& value) {
  X509V3_CTX context;
  X509V3_set_ctx_nodb(&context);
  X509V3_set_ctx(&context, certificate, certificate, nullptr, nullptr, 0);
  X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, &context, kind, value.c_str());
  if (!extension) throw std::runtime_error("cannot make the certificate for " + value);
  X509_add_ext(certificate, extension, -1);
  X509_EXTENSION_free(extension);
}

bool isAddress(const std::string& name) {
  in6_addr room{};
  return inet_pton(AF_INET, name.c_str(), &room) == 1 || inet_pton(AF_INET6, name.c_str(), &room) == 1;
}

// All addresses under which a server that listens on every interface can be reached.
std::set<std::string> ownAddresses() {
  std::set<std::string> found;
  ifaddrs* list = nullptr;
  // Without the list of interfaces the certificate still gets its other names.
  if (getifaddrs(&list) != 0) return found;
  for (const ifaddrs* one = list; one; one = one->ifa_next) {
    if (!one->ifa_addr) continue;
    const int family = one->ifa_addr->sa_family;
    if (family != AF_INET && family != AF_INET6) continue;
    std::array<char, NI_MAXHOST> text{};
    const socklen_t size = family == AF_INET ? sizeof(sockaddr_in) : sizeof(sockaddr_in6);
    // An IPv6 address bound to one interface comes out like fe80::1%eth0, and inet_pton rejects
    // the part from the percent sign on.
    if (getnameinfo(one->ifa_addr, size, text.data(), text.size(), nullptr, 0, NI_NUMERICHOST) == 0 &&
        isAddress(text.data()))  // leaves out addresses that are only valid on one interface
      found.insert(text.data());
  }
  freeifaddrs(list);
  return found;
}

// The names in the form of a certificate's subjectAltName.
std::string listed(const std::vector<std::string>& names) {
  std::set<std::string> all = {"localhost", "127.0.0.1", "::1"};
  // One byte more than gethostname may fill, because a name that is cut off need not end with a
  // zero. The last byte keeps the zero from the initialisation.
  std::array<char, 65> host{};
  if (gethostname(host.data(), host.size() - 1) == 0 && host[0]) all.insert(host.data());
  for (const std::string& name : names) {
    if (name == "0.0.0.0" || name == "::") all.merge(ownAddresses());
    all.insert(name);
  }
  std::string list;
  for (const std::string& name : all)
    list += (list.empty() ? "" : ",") + std::string(isAddress(name) ? "IP:" : "DNS:") + name;
  return list;
}

}  // namespace

Certificate::Certificate(Store& store, const std::vector<std::string>& names) {
  if (store.setting("certificate key").empty()) begin(store);
  // The BIO reads straight from this string without copying it, so the string has to live until
  // the key is parsed.
  const std::string keyText = store.setting("certificate key");
  const Memory memory(BIO_new_mem_buf(keyText.data(), static_cast<int>(keyText.size())), &BIO_free);
  privateKey_.reset(PEM_read_bio_PrivateKey(memory.get(), nullptr, nullptr, nullptr));
  if (!privateKey_) throw std::runtime_error("the state file holds no usable key");
  const Made root = sign(issuer, "critical,CA:TRUE");
  const Memory text(BIO_new(BIO_s_mem()), &BIO_free);
  PEM_write_bio_X509(text.get(), root.get());
  pem_ = contentOf(text.get());
  // An earlier version of the server that finds no certificate here gives the world a new key, and then no game finds
  // its account any more.
  if (store.setting("certificate").empty()) store.setSetting("certificate", pem_);
  x509_ = sign("Orvane game server", "critical,CA:FALSE", listed(names));
}

void Certificate::begin(Store& store) {
  privateKey_.reset(EVP_EC_gen("P-256"));
  const Memory memory(BIO_new(BIO_s_mem()), &BIO_free);
  PEM_write_bio_PrivateKey(memory.get(), privateKey_.get(), nullptr, nullptr, 0, nullptr, nullptr);
  Transaction transaction(store);
  store.setSetting("certificate key", contentOf(memory.get()));
  transaction.commit();
}

// Needs privateKey_ to be set, as it is both the public key inside the certificate and the key
// that signs it. Without names the certificate gets no subjectAltName, as for the root.
Certificate::Made Certificate::sign(const char* subject, const char* constraints,
                                    const std::string& names) const {
  Made made(X509_new());
  X509_set_version(made.get(), X509_VERSION_3);
  ASN1_INTEGER_set(X509_get_serialNumber(made.get()), std::time(nullptr));
  // Valid at any time: the clock of this machine, or of a game's, may be wrong now and put right later.
  ASN1_TIME_set(X509_getm_notBefore(made.get()), 0);
  ASN1_TIME_set(X509_getm_notAfter(made.get()), endOfTime);
  X509_set_pubkey(made.get(), privateKey_.get());
  const auto call = [](X509_NAME* name, const char* text) {
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(text), -1, -1,
                               0);
  };
  call(X509_get_subject_name(made.get()), subject);
  call(X509_get_issuer_name(made.get()), issuer);
  addExtension(made.get(), NID_basic_constraints, constraints);
  if (!names.empty()) addExtension(made.get(), NID_subject_alt_name, names);
  // The signature covers all fields and extensions, so it has to come last.
  if (X509_sign(made.get(), privateKey_.get(), EVP_sha256()) == 0)
    throw std::runtime_error("cannot sign the certificate");
  return made;
}
