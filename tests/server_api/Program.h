#pragma once

#include <httplib.h>
#include <netinet/in.h>

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "server/Json.h"
#include "tests/ServerProgram.h"

// The real server program with the small tables of these tests.
class Program : public ServerProgram {
 public:
  explicit Program(const std::vector<std::string>& options = {},
                   const std::filesystem::path& data = SOURCE_DIR "/tests/server_api/data");

  // Changes the world's database directly, for what would take long to play.
  void change(const std::string& sql) const;
  std::int64_t number(const std::string& sql) const;

  // Sets the server's clock, which then stands still.
  void setTime(std::int64_t time) const;
};

// A connection that says nothing yet, from an address of this machine; below 0 when there is none to be had.
int connectTo(int port, std::uint32_t from = INADDR_LOOPBACK);

// A game as the server sees it. Every call uses its own connection.
class Game {
 public:
  explicit Game(const Program& program) : program_(program) {}

  // Creates an account and logs in.
  static Game newcomer(const Program& program);

  // Returns the whole reply; throws when there is none.
  Json call(const std::string& method, const std::string& path, const Json& parameter = "");
  // Returns the answer of a call that must succeed.
  Json ask(const std::string& method, const std::string& path, const Json& parameter = "");
  int status(const std::string& method, const std::string& path, const Json& parameter = "");

  Json login();

  httplib::Result fetch(const std::string& path) const;
  std::unique_ptr<httplib::SSLClient> connection(const std::string& host = "127.0.0.1") const;

  std::string uuid, token;
  int sequence = 0;  // number of the last call

 private:
  const Program& program_;
};
