#include "tests/server_api/Program.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <fstream>
#include <stdexcept>

#include "server/world/Table.h"

namespace {

std::filesystem::path newFolder() {
  std::string name = std::filesystem::temp_directory_path() / "orvane-server-XXXXXX";
  if (!mkdtemp(name.data())) throw std::runtime_error("no temporary folder to be had");
  return name;
}

}  // namespace

Program::Program(std::vector<std::string> with, const std::filesystem::path& from)
    : folder(newFolder()), data(folder / "data"), options(std::move(with)) {
  signal(SIGPIPE, SIG_IGN);  // writing to a killed server would otherwise end the test
  std::filesystem::copy(from, data, std::filesystem::copy_options::recursive);
  try {
    start();
  } catch (...) {
    kill();
    std::filesystem::remove_all(folder);
    throw;
  }
}

Program::~Program() {
  kill();
  std::filesystem::remove_all(folder);
}

void Program::start() {
  std::vector<std::string> texts = {BUILD_DIR "/orvane-server",
                                    "--port",
                                    "0",
                                    "--state",
                                    folder / "state",
                                    "--data",
                                    data,
                                    "--clock-file",
                                    folder / "clock",
                                    "--trust-file",
                                    folder / "trust.pem"};
  texts.insert(texts.end(), options.begin(), options.end());
  std::vector<char*> arguments;
  for (std::string& text : texts) arguments.push_back(text.data());
  arguments.push_back(nullptr);

  int output[2];
  if (pipe2(output, O_CLOEXEC) != 0) throw std::runtime_error("no pipe to be had");
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
  posix_spawn_file_actions_addopen(&actions, STDERR_FILENO, (folder / "log").c_str(),
                                   O_WRONLY | O_CREAT | O_APPEND, 0600);
  const int fault = posix_spawn(&process, arguments[0], &actions, nullptr, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&actions);
  close(output[1]);
  FILE* lines = fdopen(output[0], "r");
  const bool ready = fault == 0 && std::fscanf(lines, "ready %d", &port) == 1;
  std::fclose(lines);
  if (!ready) throw std::runtime_error("the server did not start: " + log());
}

void Program::kill() {
  if (process <= 0) return;
  ::kill(process, SIGKILL);
  waitpid(process, nullptr, 0);
  process = 0;
}

void Program::setTime(std::int64_t time) const {
  std::ofstream(folder / "new clock") << time << '\n';
  std::filesystem::rename(folder / "new clock", folder / "clock");
}

void Program::change(const std::string& sql) const {
  SQLite::Database(folder / "state", SQLite::OPEN_READWRITE, 5000).exec(sql);
}

std::int64_t Program::number(const std::string& sql) const {
  return SQLite::Database(folder / "state", SQLite::OPEN_READONLY, 5000).execAndGet(sql).getInt64();
}

std::string Program::log() const { return readFile(folder / "log"); }

Game Game::newcomer(const Program& on) {
  static int devices = 0;
  Game game(on);
  game.uuid = game.ask("POST", "users", {{"UUID", nullptr}, {"TRID", "NOTRID-" + std::to_string(++devices)}})
                  .at("uuid");
  game.login();
  return game;
}

Json Game::login() {
  Json session = ask("POST", "tokens", {{"UUID", uuid}});
  token = session.at("token");
  return session;
}

std::unique_ptr<httplib::SSLClient> Game::connection(const std::string& host) const {
  auto client = std::make_unique<httplib::SSLClient>(host, program.port);
  client->set_tcp_nodelay(true);
  // On some machines the default begins with a slow curve.
  SSL_CTX_set1_groups_list(client->ssl_context(), "X25519:P-256");
  client->set_ca_cert_path((program.folder / "trust.pem").c_str());
  client->enable_server_certificate_verification(true);
  return client;
}

httplib::Result Game::fetch(const std::string& path) const {
  const auto client = connection();
  client->set_url_encode(false);
  return client->Get(path);
}

Json Game::call(const std::string& method, const std::string& path, const Json& parameter) {
  const std::string body = Json{{"ApiParam", parameter}}.dump();
  httplib::Request request;
  request.method = method;
  request.path = "/api/" + path + "?seq=" + std::to_string(++sequence);
  request.set_header("X-Orvane-Timestamp", "2026/05/01 12:00:00");
  if (!token.empty()) request.set_header("Authorization", "ORVANE: " + token);
  if (method == "GET" || method == "DELETE") {
    request.path += "&apiparam=" + httplib::detail::encode_query_param(body);
  } else {
    request.set_header("Content-Type", "application/json; charset=utf-8");
    request.body = body;
  }
  const auto client = connection();
  client->set_url_encode(false);
  const auto result = client->send(request);
  if (!result) throw std::runtime_error(path + ": no reply, " + httplib::to_string(result.error()));
  if (result->status != 200) throw std::runtime_error(path + ": HTTP " + std::to_string(result->status));
  return Json::parse(result->body);
}

Json Game::ask(const std::string& method, const std::string& path, const Json& parameter) {
  Json reply = call(method, path, parameter);
  if (reply.at("Status") != 0) throw std::runtime_error(path + " was refused: " + reply.dump());
  return reply.at("ApiResponse");
}

int Game::status(const std::string& method, const std::string& path, const Json& parameter) {
  const Json reply = call(method, path, parameter);
  if (reply.at("Status") != reply.at("ApiResponse").at("errorcode"))
    throw std::runtime_error("two codes in one reply");
  return reply.at("Status");
}
