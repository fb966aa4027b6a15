#pragma once

#include <openssl/evp.h>
#include <openssl/x509.h>

#include <memory>
#include <string>
#include <vector>

class Store;

// The server's own certificate. The one that games are told to trust is made with a world and stays with it.
// At each start it signs another one, with the same key, for the names and addresses that the server goes by
// now: so the server may move, and no game needs to be told anew.
class Certificate {
 public:
  // Besides this machine's own names.
  Certificate(Store& store, const std::vector<std::string>& names);

  X509* certificate() const { return x509.get(); }
  EVP_PKEY* key() const { return privateKey.get(); }

  // For the game's setting of what to trust.
  const std::string& text() const { return pem; }

 private:
  struct Free {
    void operator()(X509* what) const { X509_free(what); }
    void operator()(EVP_PKEY* what) const { EVP_PKEY_free(what); }
  };

  using Made = std::unique_ptr<X509, Free>;

  void begin(Store& store);
  Made sign(const char* subject, const char* constraints, const std::string& names = {}) const;

  std::unique_ptr<EVP_PKEY, Free> privateKey;
  std::string pem;
  Made x509;
};
