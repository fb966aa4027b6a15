/*
 * Puts a game server under load from eight parallel clients, then times a login with a full box,
 * the master tables and map tiles one after another, and ends with the server's memory. Caller
 * sends the small calls through curl itself; the other measurements go through Game. A small call
 * or a tile that fails throws, so it never enters the figures. With "worlds" as the first
 * argument, only measureWorlds runs.
 */
#include <curl/curl.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <functional>
#include <memory>
#include <stdexcept>
#include <thread>

#include "bench/server/Measure.h"
#include "server/world/Store.h"
#include "tests/server_api/Program.h"

// Measures the game server under the game's way of calling it: every call on its own TLS connection.

namespace {

constexpr int clients = 8, callsEach = 1500;

// Sends calls like the game: on a new connection each time, which reuses the last one's TLS session.
class Caller {
 public:
  explicit Caller(const Program& program, const Game& game)
      : base_("https://127.0.0.1:" + std::to_string(program.port) + "/api/"),
        trust_(program.folder / "trust.pem") {
    // Each call makes a new curl handle, so the TLS session has to live in the share to outlast
    // it. No lock functions are set, so one Caller must stay in one thread.
    curl_share_setopt(share_.get(), CURLSHOPT_SHARE, CURL_LOCK_DATA_SSL_SESSION);
    headers_.reset(curl_slist_append(nullptr, ("Authorization: ORVANE: " + game.token).c_str()));
    curl_slist_append(headers_.get(), "X-Orvane-Timestamp: 2026/05/01 12:00:00");
  }

  void call(const char* method, const std::string& path, const std::string& body) {
    const std::string address = base_ + path + "?seq=" + std::to_string(++sequence_);
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> handle(curl_easy_init(), &curl_easy_cleanup);
    std::string reply;
    const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(handle.get(), option, value); };
    set(CURLOPT_URL, address.c_str());
    set(CURLOPT_CAINFO, trust_.c_str());
    set(CURLOPT_SHARE, share_.get());
    set(CURLOPT_FORBID_REUSE, 1L);
    // The order in which TLS tries elliptic curves. On some machines the default begins with the slowest.
    set(CURLOPT_SSL_EC_CURVES, "X25519:P-256:P-384");
    set(CURLOPT_HTTPHEADER, headers_.get());
    set(CURLOPT_CUSTOMREQUEST, method);
    // POSTFIELDS alone would make the request a POST; CUSTOMREQUEST keeps the method's name. Curl
    // doesn't copy the body, which therefore has to live until the call is done.
    if (!body.empty()) set(CURLOPT_POSTFIELDS, body.c_str());
    set(CURLOPT_WRITEDATA, &reply);
    set(
        CURLOPT_WRITEFUNCTION, +[](char* data, std::size_t size, std::size_t count, std::string* to) {
          to->append(data, size * count);
          return size * count;
        });
    // The answer must also hold status 0 in exactly this spelling, as the text is searched and not
    // parsed.
    if (curl_easy_perform(handle.get()) != CURLE_OK || reply.find("\"Status\":0,") == std::string::npos) {
      throw std::runtime_error(path + " failed: " + reply);
    }
  }

 private:
  std::string base_, trust_;
  std::unique_ptr<CURLSH, decltype(&curl_share_cleanup)> share_{curl_share_init(), &curl_share_cleanup};
  std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers_{nullptr, &curl_slist_free_all};
  int sequence_ = 1000;
};

double millisecondsOf(const std::function<void()>& work) {
  const auto before = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - before).count();
}

double medianTimeOf(int times, const std::function<void()>& work) {
  std::vector<double> all;
  for (int i = 0; i < times; ++i) all.push_back(millisecondsOf(work));
  return medianOf(all);
}

void measureSmallCalls(const Program& program) {
  // One list for each client, made before the threads start, so that each thread fills its own
  // without a lock and the references stay valid.
  std::vector<std::vector<double>> times(clients);
  const double worked = processorMilliseconds(program.id());
  const double all = millisecondsOf([&] {
    // A jthread joins when it is destroyed, so the end of this list holds back the time until the
    // last client is done.
    std::vector<std::jthread> threads;
    for (auto& own : times) {
      threads.emplace_back([&program, &own] {
        Caller caller(program, Game::newcomer(program));
        for (int i = 0; i < callsEach; ++i) {
          own.push_back(millisecondsOf([&] {
            if (i % 10 == 0) {
              caller.call("PUT", "users/steps",
                          "{\"ApiParam\":{\"steps\":{\"Tutorial\":" + std::to_string(i) + "}}}");
            } else {
              caller.call("GET", "badge", "");
            }
          }));
        }
      });
    }
  });
  const double perCall = (processorMilliseconds(program.id()) - worked) / (clients * callsEach);
  std::vector<double> sorted;
  for (const auto& own : times) sorted.insert(sorted.end(), own.begin(), own.end());
  std::sort(sorted.begin(), sorted.end());
  std::printf(
      "small calls, %d clients: %.0f a second; half within %.1f ms, 99 %% within %.1f ms, slowest %.1f ms; "
      "%.2f ms of one core each\n",
      clients, clients * callsEach / all * 1000, sorted[sorted.size() / 2], sorted[sorted.size() * 99 / 100],
      sorted.back(), perCall);
}

// Measures a login as the player experiences it: the session, and everything that the home screen needs.
void measureFullBox(Program& program) {
  Game game = Game::newcomer(program);
  // The server is down while this process writes to its database, and the inner block closes the
  // store before the server starts again.
  program.kill();
  {
    Store store(program.folder / "state");
    // The recursion counts from 1 to 499 and so adds 499 monsters, each with 32 random hex digits
    // as its uuid, to the player with the highest id. No other player may be created between
    // newcomer and this step.
    store.run(
        "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 499)"
        " INSERT INTO monsters(player, uuid, type, created_at)"
        " SELECT (SELECT max(id) FROM players), hex(randomblob(16)), '10101', 0 FROM n");
  }
  program.start();
  std::printf("login with a box of %zu monsters: %.1f ms\n", game.ask("GET", "users").at("monsters").size(),
              medianTimeOf(21, [&] {
                game.login();
                game.call("GET", "users");
              }));
}

// Measures tiles in the middle of the town, because they take longest to draw.
void measureTiles(const Program& program) {
  const Game guest(program);
  int column = 58211;
  std::printf("a map tile, drawn and packed: %.1f ms\n", medianTimeOf(100, [&] {
                // Each run asks for another column, 58211 to 58310, so no tile is asked for twice.
                const auto tile = guest.fetch("/map/" + std::to_string(column++) + ",25793");
                if (!tile || tile->status != 200) throw std::runtime_error("no map tile");
              }));
}

// Reads the second number of statm, the resident pages, and counts 4096 bytes for each: 25600
// pages give 100 MB. It returns 0 if the file can't be read.
long residentMemory(pid_t process) {
  std::FILE* file = std::fopen(("/proc/" + std::to_string(process) + "/statm").c_str(), "r");
  long size = 0, resident = 0;
  if (!file || std::fscanf(file, "%ld %ld", &size, &resident) != 2) resident = 0;
  if (file) std::fclose(file);
  return resident * 4096 / 1024 / 1024;
}

}  // namespace

int main(int count, char** values) {
  if (count > 1 && std::string(values[1]) == "worlds") {
    std::vector<int> sizes;
    for (int i = 2; i < count; ++i) sizes.push_back(std::stoi(values[i]));
    measureWorlds(sizes.empty() ? std::vector{100, 100000} : sizes);
    return 0;
  }
  // Curl's global start comes before the client threads, which would otherwise race to do it in
  // their first curl_easy_init.
  curl_global_init(CURL_GLOBAL_ALL);
  Program program({}, count > 1 ? values[1] : SOURCE_DIR "/tests/server_api/data");
  measureSmallCalls(program);
  measureFullBox(program);
  Game game = Game::newcomer(program);
  std::size_t bytes = 0;
  const double masters = medianTimeOf(11, [&] { bytes = game.ask("GET", "masters/client/0").dump().size(); });
  std::printf("all master tables, %zu KB: %.1f ms\n", bytes / 1024, masters);
  measureTiles(program);
  std::printf("memory, with a hundred map tiles kept: %ld MB\n", residentMemory(program.id()));
}
