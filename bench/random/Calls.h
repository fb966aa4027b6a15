#pragma once
#include <atomic>
#include <csignal>
#include <map>
#include <random>

#include "engine/platform/Http.h"

// What the game has to stand while it is played by chance.
enum class Trial { time, line, kills, damage };

// Bytes as a bad disk or a bad line may leave them.
inline std::string damaged(std::string bytes, std::mt19937 dice) {
  const std::size_t at = dice() % (bytes.size() + 1);
  switch (dice() % 6) {
    case 0:
      return "";
    case 1:
      return bytes.substr(0, at);
    case 2:
      return std::string(200000, '[');
    case 3:
      for (char& byte : bytes) byte = static_cast<char>(dice());
      return bytes;
    case 4:
      if (at < bytes.size()) bytes[at] ^= static_cast<char>(1 << dice() % 8);
      return bytes;
    default:  // JSON with one strange value
      constexpr const char* values[] = {"null", "-1", "9223372036854775807", "1e308", "\"\"", "[]", "{}"};
      const std::size_t colon = bytes.find(':', at), end = bytes.find_first_of(",}", colon);
      if (end != bytes.npos) bytes.replace(colon + 1, end - colon - 1, values[dice() % std::size(values)]);
      return bytes;
  }
}

// Sits between the game and its server, and gives some calls the troubles of the trial. Calls that change
// something have them more often.
class Calls final : public engine::Http {
 public:
  Calls(Trial trial, unsigned seed) : trial_(trial), dice_(seed) {}

  void send(engine::HttpRequest request, Done done) override {
    static const std::map<Trial, std::vector<std::string>> troubles = {
        {Trial::time, {}},
        {Trial::line, {"refused", "reply lost", "twice"}},
        {Trial::kills, {"killed before", "killed after"}},
        {Trial::damage, {"damaged"}}};
    const std::vector<std::string>& all = troubles.at(trial_);
    const std::size_t luck = dice_() % (request.method == "GET" ? 200 : 20);
    const std::string trouble = luck < all.size() ? all[luck] : "";
    note(request.method + " " + request.url.substr(0, request.url.find('?')) + " " + trouble);
    if (trouble == "refused") return done({.status = 502});
    if (trouble == "twice") real->send(request, [](const engine::HttpReply&) {});
    if (trouble == "killed before") std::raise(SIGKILL);
    if (trouble == "damaged")
      std::erase_if(request.headers, [](const auto& header) { return header.first == "Accept-Encoding"; });
    ++sent, ++underWay;
    real->send(std::move(request), [=, this, dice = dice_](engine::HttpReply reply) {
      if (trouble == "killed after") std::raise(SIGKILL);
      if (trouble == "reply lost") reply = {.status = 502};
      if (trouble == "damaged") reply.body = damaged(std::move(reply.body), dice);
      done(std::move(reply));
      --underWay;
    });
  }

  engine::Http* real = nullptr;
  std::function<void(const std::string&)> note;
  std::atomic<int> sent = 0, underWay = 0;

 private:
  const Trial trial_;
  std::mt19937 dice_;
};
