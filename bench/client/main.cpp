/*
 * Times the calling thread's processor use for a small reply, for a reply with 500 monsters, and
 * for taking that player over into the game. Echo answers from its own worker with a fixed text,
 * printCall connects it to the HTTP manager and turns the dispatcher until a call is done, and
 * print repeats the work and reports quantiles. The master tables must be loaded before
 * playerWithFullBox, which takes its monster kinds from them.
 */
#include <algorithm>
#include <cstdio>
#include <fstream>
#include <functional>
#include <semaphore>
#include <thread>

#include "bench/Measure.h"
#include "engine/fields/Json.h"
#include "engine/platform/Dispatcher.h"
#include "engine/platform/Resources.h"
#include "game/core/GameManager.h"
#include "game/data/master/MasterConvertManager2.h"
#include "game/net/api/CheckBadge.h"
#include "game/net/api/LoadUser.h"
#include "game/net/http/OrvHttpManager.h"

// Measures what calls to the server cost the frame thread: sending a call, and the work that is left after a
// worker has read the reply.

namespace {
using namespace Orvane;
using engine::Json;

// Answers every call on a worker, without a network.
class Echo final : public engine::Http {
 public:
  explicit Echo(std::string body) : body_(std::move(body)) {}
  // An empty Done makes answer() return. Without it the worker would wait for ever and the jthread
  // could not be joined.
  ~Echo() override { send({}, nullptr); }
  void send(engine::HttpRequest, Done done) override {
    // There is one slot, so the next call may be sent only after the worker has taken this one.
    // The slot is filled before the release, which hands it over to the worker.
    next_ = std::move(done);
    called_.release();
  }

 private:
  void answer() {
    while (true) {
      called_.acquire();
      if (!next_) return;
      // Empties the slot before the callback runs, because the callback can lead to the next
      // send(), whose entry must not be wiped out afterwards.
      std::exchange(next_, nullptr)({.status = 200, .body = body_});
    }
  }

  const std::string body_;
  Done next_;
  std::binary_semaphore called_{0};
  // Declared last, so that the thread starts when the other members exist and is joined before
  // they are destroyed.
  std::jthread worker_{[this] { answer(); }};
};

void print(const char* what, const std::function<void()>& work) {
  std::vector<double> times(301);
  for (double& time : times) {
    const double start = threadMilliseconds();
    work();
    time = threadMilliseconds() - start;
  }
  std::sort(times.begin(), times.end());
  // Of 301 sorted times, index 150 is the exact middle, and index 297 has 298 values up to and
  // including it, which is 99 %.
  std::printf("%s: half within %.3f ms, 99 %% within %.3f ms\n", what, times[150], times[297]);
}

template <class Call>
void printCall(const char* what, const std::string& body) {
  engine::Dispatcher dispatcher;
  Echo http(body);
  Net::OrvHttpManager::start(http, dispatcher);
  print(what, [&dispatcher] {
    const auto call = Net::Api::send<Call>(nullptr);
    // Plays the part of the frame loop: the reply is worked off on this thread, and that work is
    // what the measurement counts.
    while (call->isProcessing()) {
      dispatcher.settle();
      dispatcher.run(1.0 / 30);
    }
  });
  // The manager has to let go while `http` and `dispatcher` still exist. After that `http` is
  // destroyed first, and its worker with it.
  Net::OrvHttpManager::stop();
}

void convert(const char* table) {
  std::ifstream file(std::string(SOURCE_DIR "/content/tables/") + table + ".tsv");
  const std::string text(std::istreambuf_iterator<char>(file), {});
  // A name that is not in MASTER_INFOS converts nothing and prints nothing.
  for (const auto& entry : MasterConvertManager2::MASTER_INFOS)
    if (entry.master_name == table && !MasterConvertManager2::SetByDicName(entry.master_dic_name, text))
      std::printf("%s cannot be converted\n", table);
}

std::string playerWithFullBox() {
  Json::List monsters;
  const auto& kinds = *game().master.dicMonster;
  // Goes round the table as often as needed: with 200 kinds, monsters 201 and 401 are of the first
  // kind again. The table must not be empty.
  for (auto kind = kinds.begin(); monsters.size() < 500; ++kind) {
    if (kind == kinds.end()) kind = kinds.begin();
    monsters.push_back(
        Json()
            .set("monster_id", monsters.size() + 1)
            .set("monster_type", kind->first)
            .set("monster_uuid", "0123456789abcdef0123456789" + std::to_string(monsters.size()))
            .set("state", "DEFAULT")
            .set("level", 7));
  }
  return Json()
      .set("Status", 0)
      .set("ApiResponse", Json().set("errorcode", 0).set("monsters", monsters))
      .dump();
}

}  // namespace

int main() {
  Net::OrvHttpSettings::api_url_base = "https://nowhere/";
  game().initGame();
  engine::resources().addFolder(SOURCE_DIR "/content");
  MasterConvertManager2::LoadMasterSettingFromResource();
  for (const char* table : {"monster", "monster_levelup", "user_level", "passive_skill"}) convert(table);

  const std::string player = playerWithFullBox();
  printCall<Net::Api::CheckBadge>("a small call", R"({"Status":0,"ApiResponse":{"errorcode":0}})");
  printCall<Net::Api::LoadUser>("a player with 500 monsters", player);

  Net::Api::LoadUser::Response response;
  // Parsed once outside the measurement, so the times below cover ResponseParse alone.
  engine::fromJson(Json::parse(player)["ApiResponse"], response);
  print("making that player the game's own", [&] { game().ResponseParse(response); });
}
