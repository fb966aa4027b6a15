#pragma once

#include <cstddef>
#include <string>

// `bytes` random bytes from the system, in hexadecimal digits.
std::string randomText(std::size_t bytes);

// A fast hash, for secrets that are long and random: logins and tokens.
std::string hashOf(const std::string& secret);

// A salted hash that is slow to compute, for passwords that people choose.
std::string hashOfPassword(const std::string& password);
bool isPassword(const std::string& password, const std::string& hash);

// A signature of `text` that only somebody who knows `key` can make.
std::string signatureOf(const std::string& text, const std::string& key);
