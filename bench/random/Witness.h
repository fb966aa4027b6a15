#pragma once
#include <filesystem>
#include <fstream>
#include <map>
#include <memory>
#include <set>

#include "bench/random/Calls.h"
#include "game/net/api/LoadUser.h"

class ErrorSink;

// What all processes of a trial have seen together.
struct Tally {
  std::atomic<int> faults = 0;
  std::atomic<double> seconds = 0;

  static Tally& shared();
  void fault(const std::string& text);  // prints and counts it
};

// Watches the game while it is played by chance, and prints a line for everything that is wrong.
class Witness {
 public:
  // Writes what happens to `diary`.txt, and a picture of each fault beside it.
  Witness(const Calls& calls, Trial trial, const std::filesystem::path& diary);

  void note(const std::string& step);
  void watch(double now);  // to be called a few times a second, with the seconds played
  // How long the game has not gone on: at 1 the player should look for a way out, at 2 there is none.
  double standstill() const { return standstill_; }

 private:
  void fault(const std::string& text);
  void compare(bool isAtRest);

  const std::shared_ptr<ErrorSink> log_;  // what the game logs as an error
  const Calls& calls_;
  const Trial trial_;
  const std::filesystem::path diary_;
  std::ofstream steps_;
  std::map<std::string, double> since_;  // what holds the game up, or looks odd
  std::set<std::string> known_;          // faults, without their numbers
  std::size_t shown_ = 0;
  double now_ = 0, standstill_ = 0;
  int compared_ = 0;
  std::shared_ptr<Orvane::Net::Api::LoadUser> load_;
};
