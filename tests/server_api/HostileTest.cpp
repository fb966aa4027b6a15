/*
 * These tests put a server under strain and then check that it still answers, or that it ends as
 * it should. The strain comes from very long request parts, many silent connections, signals and
 * full log tables. Resource limits are set in the test's own process just before a server starts,
 * because a new process inherits them, and are put back right after.
 */
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

#include <chrono>
#include <optional>
#include <thread>

#include "tests/server_api/Program.h"

namespace {

// Holds for programs that are started while this exists.
class Limit {
 public:
  // Only the soft limit changes. The hard limit stays as it was, since an ordinary process could
  // not raise it again, and the destructor needs that room to restore the old value.
  Limit(__rlimit_resource_t which, rlim_t most) : resource_(which) {
    getrlimit(resource_, &before_);
    const rlimit changed = {most, before_.rlim_max};
    setrlimit(resource_, &changed);
  }
  ~Limit() { setrlimit(resource_, &before_); }
  Limit(const Limit&) = delete;
  Limit& operator=(const Limit&) = delete;

 private:
  __rlimit_resource_t resource_;
  rlimit before_{};
};

constexpr rlim_t megabyte = 1 << 20;

}  // namespace

// The HTTP library matches each of these lines with a regular expression, which takes stack for every
// character.
TEST(Hostile, LongLinesDoNotEndTheServer) {
  // The program must start while the limit holds but live on after it, so it is constructed later,
  // inside the inner block.
  std::optional<Program> program;
  {
    const Limit stack(RLIMIT_STACK, 4 * megabyte);
    program.emplace();
  }
  const std::string much(7500, '1');
  const struct {
    std::string path;
    httplib::Headers headers;
    std::string body, type;
  } requests[] = {{"/api/" + much, {}, "", "application/json"},
                  {"/api/tokens", {{"Range", "bytes=" + much + "-"}}, "", "application/json"},
                  {"/api/tokens",
                   {},
                   "--x\r\nContent-Disposition: form-data; name=\"" + much + "\"\r\n\r\n1\r\n--x--\r\n",
                   "multipart/form-data; boundary=x"}};
  for (const auto& [path, headers, body, type] : requests) {
    // The answer to the long request does not matter. What counts is that a new client is served
    // afterwards.
    Game(*program).connection()->Post(path, headers, body, type);
    EXPECT_EQ(0, Game(*program).status("GET", "servers")) << path.substr(0, 20) << ' ' << type;
  }
}

// Its stacks are so large that there is room for a dozen threads.
TEST(Hostile, WhenTheSystemHasNoMoreThreadsTheServerGoesOn) {
#ifdef __SANITIZE_ADDRESS__
  GTEST_SKIP() << "the sanitizer itself needs more room";
#endif
  std::optional<Program> program;
  {
    // A thread's default stack size follows the stack limit, so each thread reserves about 1000 of
    // the 12500 megabytes of address space. The 60 connections below ask for more than that.
    const Limit stack(RLIMIT_STACK, 1000 * megabyte), room(RLIMIT_AS, 12500 * megabyte);
    program.emplace();
  }
  std::vector<int> silent;
  for (int i = 0; i < 60; ++i) silent.push_back(connectTo(program->port));
  std::this_thread::sleep_for(std::chrono::milliseconds(200));
  for (const int socket : silent) close(socket);
  EXPECT_EQ(0, Game(*program).status("GET", "servers"));
}

TEST(Hostile, ASilentGuestHoldsUpAStopOnlyUntilTheSecondInterrupt) {
  const Program program;
  const int guest = connectTo(program.port);
  Game(program).status("GET", "servers");  // then the server has taken the guest in, too
  kill(program.id(), SIGINT);
  // Connecting until it fails shows that the server has acted on the first interrupt. Without this
  // wait the two interrupts could merge into one.
  for (int another; (another = connectTo(program.port)) >= 0; close(another))
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  kill(program.id(), SIGTERM);  // ./play sends it after each Ctrl-C, and it must not count as the second
  std::this_thread::sleep_for(std::chrono::milliseconds(100));
  kill(program.id(), SIGINT);
  siginfo_t end{};
  // WNOWAIT leaves the ended process to be waited for again, so its status can be read here
  // without taking it from the program's owner.
  waitid(P_PID, static_cast<id_t>(program.id()), &end, WEXITED | WNOWAIT);
  EXPECT_EQ(128 + SIGINT, end.si_status);
  close(guest);
}

TEST(Hostile, LogsDoNotPileUp) {
  Program program;
  Game game = Game::newcomer(program), stranger(program);
  // The join writes 3000 old entries for player 0, under whom a stranger's logs go, and 3000 for
  // the newcomer. One new entry each must bring both down to 1000 and be among those kept.
  program.change(
      "WITH RECURSIVE n(i) AS (VALUES(1) UNION ALL SELECT i + 1 FROM n WHERE i < 3000)"
      " INSERT INTO logs(time, player, kind, message) SELECT 1, id, 'system', i FROM n"
      " JOIN (SELECT 0 AS id UNION SELECT max(id) FROM players)");
  const Json log = {{"message", "x"}, {"info1", ""}, {"info2", ""}};
  stranger.ask("POST", "logs/system", log);
  game.ask("POST", "logs/action", log);
  for (const std::string whose : {"player = 0", "player != 0"}) {
    EXPECT_EQ(1000, program.number("SELECT count(*) FROM logs WHERE " + whose)) << whose;
    EXPECT_EQ(1, program.number("SELECT count(*) FROM logs WHERE message = 'x' AND " + whose)) << whose;
  }
}
