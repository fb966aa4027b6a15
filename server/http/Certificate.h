#pragma once

#include <openssl/evp.h>
#include <openssl/x509.h>

#include <memory>
#include <string>

class Store;

// The server's own certificate. It is made when a world is made and stays with it; a game that is told to
// trust it can check that it talks to this server.
class Certificate {
 public:
  explicit Certificate(Store& store);

  X509* certificate() const { return x509.get(); }
  EVP_PKEY* key() const { return privateKey.get(); }

  // For the game's setting of what to trust.
  const std::string& text() const { return pem; }

 private:
  struct Free {
    void operator()(X509* what) const { X509_free(what); }
    void operator()(EVP_PKEY* what) const { EVP_PKEY_free(what); }
  };

  void make(Store& store);

  std::unique_ptr<X509, Free> x509;
  std::unique_ptr<EVP_PKEY, Free> privateKey;
  std::string pem;
};
