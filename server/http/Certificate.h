#pragma once

#include <openssl/evp.h>
#include <openssl/x509.h>

#include <memory>
#include <string>
#include <vector>

class Store;

// The server's certificates. Each world has one key. At each start it signs a root certificate, which games are
// told to trust, and a certificate for the server's present names and addresses. Games that hold an earlier root
// trust the new ones too, so the server may move without any change on their side.
class Certificate {
 public:
  // `names`: names and addresses besides those of this machine.
  Certificate(Store& store, const std::vector<std::string>& names);

  X509* certificate() const { return x509_.get(); }
  EVP_PKEY* key() const { return privateKey_.get(); }

  // The root certificate as PEM, for the games' `--trust` setting.
  const std::string& text() const { return pem_; }

 private:
  struct Free {
    void operator()(X509* what) const { X509_free(what); }
    void operator()(EVP_PKEY* what) const { EVP_PKEY_free(what); }
  };

  using Made = std::unique_ptr<X509, Free>;

  void begin(Store& store);
  Made sign(const char* subject, const char* constraints, const std::string& names = {}) const;

  std::unique_ptr<EVP_PKEY, Free> privateKey_;
  std::string pem_;
  Made x509_;
};
