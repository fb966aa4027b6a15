#include <gtest/gtest.h>
#include <sys/resource.h>

#include <optional>

#include "tests/server_api/Program.h"

namespace {

// Programs that are started while this exists get threads with a stack of four megabytes.
class SmallStacks {
 public:
  SmallStacks() {
    getrlimit(RLIMIT_STACK, &before);
    const rlimit small = {4 << 20, before.rlim_max};
    setrlimit(RLIMIT_STACK, &small);
  }
  ~SmallStacks() { setrlimit(RLIMIT_STACK, &before); }

 private:
  rlimit before{};
};

}  // namespace

// The HTTP library matches each of these lines with a regular expression, which takes stack for every
// character.
TEST(Hostile, LongLinesDoNotEndTheServer) {
  std::optional<Program> program;
  {
    const SmallStacks meanwhile;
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
    Game(*program).connection()->Post(path, headers, body, type);
    EXPECT_EQ(0, Game(*program).status("GET", "servers")) << path.substr(0, 20) << ' ' << type;
  }
}

TEST(Hostile, StrangersLogsDoNotPileUp) {
  Program program;
  Game game = Game::newcomer(program), stranger(program);
  const Json log = {{"message", "x"}, {"info1", ""}, {"info2", ""}};
  game.ask("POST", "logs/action", log);
  program.change(
      "WITH RECURSIVE n(i) AS (VALUES(1) UNION ALL SELECT i + 1 FROM n WHERE i < 3000)"
      " INSERT INTO logs(time, player, kind, message) SELECT 1, 0, 'system', i FROM n");
  stranger.ask("POST", "logs/system", log);
  EXPECT_EQ(1000, program.number("SELECT count(*) FROM logs WHERE player = 0"));
  EXPECT_EQ(1, program.number("SELECT count(*) FROM logs WHERE player = 0 AND message = 'x'"));
  EXPECT_EQ(1, program.number("SELECT count(*) FROM logs WHERE player != 0"));
}
