#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <string>

// Slows down guessing of passwords. It counts the attempts for each key, such as the account or the caller's
// address. A few attempts are free; each further one doubles the wait before the next.
class Guesses {
 public:
  bool mustWait(const std::string& who, std::int64_t now) const {
    const auto found = tries_.find(who);
    if (found == tries_.end() || found->second.count < freeTries) return false;
    return now < found->second.last + (firstWait << std::min(found->second.count - freeTries, mostDoublings));
  }
  void count(const std::string& who, std::int64_t now) {
    std::erase_if(tries_, [now](const auto& one) { return one.second.last < now - remembered; });
    Tries& tries = tries_[who];
    tries = {tries.count + 1, now, tries.last};
  }
  // Takes back the last attempt because the password was right, and starts no new wait: the game repeats the
  // call when the reply was lost.
  void takeBack(const std::string& who) {
    Tries& tries = tries_[who];
    tries = {tries.count - 1, tries.before, tries.before};
  }

 private:
  static constexpr int freeTries = 5, mostDoublings = 9;
  static constexpr std::int64_t firstWait = 8, remembered = 86400;  // seconds

  struct Tries {
    int count = 0;
    std::int64_t last = 0, before = 0;
  };
  std::map<std::string, Tries> tries_;
};
