/*
 * Drives the server under test from both sides: its clock and database are changed directly, while
 * players' requests go over HTTPS with the certificate checked. A Game logs in once it has a uuid
 * and then sends the token with its later calls. ask and status both rest on call, which opens a
 * connection, sends one numbered request and parses the reply; a refusal throws in ask but is a
 * plain number from status.
 */
#include "tests/server_api/Program.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <csignal>
#include <fstream>
#include <stdexcept>

Program::Program(const std::vector<std::string>& options, const std::filesystem::path& data)
    : ServerProgram(options, data) {
  signal(SIGPIPE, SIG_IGN);  // writing to a killed server would otherwise end the test
}

void Program::setTime(std::int64_t time) const {
  // The stream is a temporary that closes with this statement, so the rename puts a complete file
  // in place and no reader meets half a number.
  std::ofstream(folder / "new clock") << time << '\n';
  std::filesystem::rename(folder / "new clock", clockFile());
}

void Program::change(const std::string& sql) const {
  // Waits up to 5000 ms for a lock that another connection holds. One string may hold several
  // statements.
  SQLite::Database(folder / "state", SQLite::OPEN_READWRITE, 5000).exec(sql);
}

std::int64_t Program::number(const std::string& sql) const {
  return SQLite::Database(folder / "state", SQLite::OPEN_READONLY, 5000).execAndGet(sql).getInt64();
}

int connectTo(int port, std::uint32_t from) {
  const auto addressOf = [](std::uint32_t host, int number) {
    return sockaddr_in{.sin_family = AF_INET,
                       .sin_port = htons(static_cast<std::uint16_t>(number)),
                       .sin_addr = {htonl(host)},
                       .sin_zero = {}};
  };
  // Port 0 lets the system pick a free port at the wanted source address.
  const sockaddr_in own = addressOf(from, 0), server = addressOf(INADDR_LOOPBACK, port);
  const int made = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  if (bind(made, reinterpret_cast<const sockaddr*>(&own), sizeof own) == 0 &&
      connect(made, reinterpret_cast<const sockaddr*>(&server), sizeof server) == 0)
    return made;
  // If socket failed, made is -1, bind fails too and this close does nothing. On success the
  // caller owns the descriptor.
  close(made);
  return -1;
}

Game Game::newcomer(const Program& program) {
  static int devices = 0;
  Game game(program);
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
  auto client = std::make_unique<httplib::SSLClient>(host, program_.port);
  client->set_tcp_nodelay(true);
  client->set_read_timeout(30);  // for a busy machine
  // On some machines the default begins with a slow curve.
  SSL_CTX_set1_groups_list(client->ssl_context(), "X25519:P-256");
  client->set_ca_cert_path(program_.trust().c_str());
  client->enable_server_certificate_verification(true);
  // The library itself may take any address for "::1".
  X509_VERIFY_PARAM* const expected = SSL_CTX_get0_param(client->ssl_context());
  if (X509_VERIFY_PARAM_set1_ip_asc(expected, host.c_str()) == 0)
    X509_VERIFY_PARAM_set1_host(expected, host.c_str(), 0);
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
  // The number also rises for calls that fail, so none is used twice by one Game.
  request.path = "/api/" + path + "?seq=" + std::to_string(++sequence);
  request.set_header("X-Orvane-Timestamp", "2026/05/01 12:00:00");
  if (!token.empty()) request.set_header("Authorization", "ORVANE: " + token);
  if (method == "GET" || method == "DELETE") {
    // The JSON is encoded here, so the client's own encoding is switched off below.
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
  // The code stands in the reply twice, so each use of status also checks that both agree.
  if (reply.at("Status") != reply.at("ApiResponse").at("errorcode"))
    throw std::runtime_error("two codes in one reply");
  return reply.at("Status");
}
