#include "server/http/Certificate.h"

#include <openssl/bio.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <unistd.h>

#include <array>
#include <stdexcept>

#include "server/world/Store.h"

namespace {

constexpr long lifetime = 20L * 365 * 86400;

using Memory = std::unique_ptr<BIO, decltype(&BIO_free)>;

std::string contentOf(BIO* memory) {
  char* data = nullptr;
  const long length = BIO_get_mem_data(memory, &data);
  return std::string(data, static_cast<std::size_t>(length));
}

void addExtension(X509* certificate, int kind, const std::string& value) {
  X509V3_CTX context;
  X509V3_set_ctx_nodb(&context);
  X509V3_set_ctx(&context, certificate, certificate, nullptr, nullptr, 0);
  X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, &context, kind, value.c_str());
  if (!extension) throw std::runtime_error("cannot make the certificate for " + value);
  X509_add_ext(certificate, extension, -1);
  X509_EXTENSION_free(extension);
}

std::string ownName() {
  std::array<char, 65> name{};
  return gethostname(name.data(), name.size() - 1) == 0 && name[0] ? name.data() : "localhost";
}

}  // namespace

Certificate::Certificate(Store& store) {
  if (store.setting("certificate").empty()) make(store);
  pem = store.setting("certificate");
  const std::string keyText = store.setting("certificate key");
  const Memory certificateMemory(BIO_new_mem_buf(pem.data(), static_cast<int>(pem.size())), &BIO_free);
  const Memory keyMemory(BIO_new_mem_buf(keyText.data(), static_cast<int>(keyText.size())), &BIO_free);
  x509.reset(PEM_read_bio_X509(certificateMemory.get(), nullptr, nullptr, nullptr));
  privateKey.reset(PEM_read_bio_PrivateKey(keyMemory.get(), nullptr, nullptr, nullptr));
  if (!x509 || !privateKey) throw std::runtime_error("the state file holds no usable certificate");
}

void Certificate::make(Store& store) {
  privateKey.reset(EVP_EC_gen("P-256"));
  x509.reset(X509_new());
  X509* made = x509.get();
  X509_set_version(made, X509_VERSION_3);
  ASN1_INTEGER_set(X509_get_serialNumber(made), 1);
  X509_gmtime_adj(X509_getm_notBefore(made), -86400);  // for games whose clock is behind
  X509_gmtime_adj(X509_getm_notAfter(made), lifetime);
  X509_set_pubkey(made, privateKey.get());
  X509_NAME* name = X509_get_subject_name(made);
  X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC,
                             reinterpret_cast<const unsigned char*>("Orvane local server"), -1, -1, 0);
  X509_set_issuer_name(made, name);
  addExtension(made, NID_basic_constraints, "critical,CA:TRUE");
  addExtension(made, NID_subject_alt_name, "DNS:localhost,IP:127.0.0.1,IP:::1,DNS:" + ownName());
  if (X509_sign(made, privateKey.get(), EVP_sha256()) == 0)
    throw std::runtime_error("cannot sign the certificate");

  const Memory certificateMemory(BIO_new(BIO_s_mem()), &BIO_free), keyMemory(BIO_new(BIO_s_mem()), &BIO_free);
  PEM_write_bio_X509(certificateMemory.get(), made);
  PEM_write_bio_PrivateKey(keyMemory.get(), privateKey.get(), nullptr, nullptr, 0, nullptr, nullptr);
  Transaction transaction(store);
  store.setSetting("certificate", contentOf(certificateMemory.get()));
  store.setSetting("certificate key", contentOf(keyMemory.get()));
  transaction.commit();
}
