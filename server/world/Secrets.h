#pragma once

#include <cstddef>
#include <string>

// A text of `bytes` random bytes from the system, in hexadecimal digits.
std::string randomText(std::size_t bytes);

// For secrets that are long and random themselves: logins and tokens.
std::string hashOf(const std::string& secret);

// For what people choose: salted, and slow to guess.
std::string hashOfPassword(const std::string& password);
bool isPassword(const std::string& password, const std::string& hash);

// A text that only the holder of `key` can make from `text`.
std::string signatureOf(const std::string& text, const std::string& key);
