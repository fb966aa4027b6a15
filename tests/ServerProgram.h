#pragma once
#include <arpa/inet.h>
#include <fcntl.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "tests/Calendar.h"

// The real game server with its own world in a temporary folder. It has the project's own content, or another
// folder like it. `more` holds options for its command line.
class ServerProgram {
 public:
  explicit ServerProgram(std::vector<std::string> more = {},
                         const std::filesystem::path& data = BUILD_DIR "/data")
      : folder(newFolder()), options_(std::move(more)) {
    std::filesystem::create_directory(folder / "data");
    for (const char* part : {"server", "assets"})
      std::filesystem::create_directory_symlink(std::filesystem::absolute(data / part),
                                                folder / "data" / part);
    try {
      port = takePort();
      start();
    } catch (...) {
      remove();
      throw;
    }
  }
  ~ServerProgram() { remove(); }
  ServerProgram(const ServerProgram&) = delete;
  ServerProgram& operator=(const ServerProgram&) = delete;

  void start() {  // also after kill(), on the same port
    const std::pair<const char*, std::string> usual[] = {{"--port", std::to_string(port)},
                                                         {"--state", folder / "state"},
                                                         {"--data", folder / "data"},
                                                         {"--trust-file", trust()},
                                                         {"--announcements", folder / "announcements"},
                                                         {"--time", std::to_string(testsBegin)},
                                                         {"--clock-file", clockFile()},
                                                         {"--stand-ins", keys()}};
    std::vector<std::string> words = {BUILD_DIR "/orvane-server"};
    for (const auto& [option, value] : usual) words.insert(words.end(), {option, value});
    words.insert(words.end(), options_.begin(), options_.end());
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    int output[2];
    if (pipe2(output, O_CLOEXEC) != 0) throw std::runtime_error("no pipe to be had");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
    posix_spawn_file_actions_addopen(&actions, STDERR_FILENO, (folder / "log").c_str(),
                                     O_WRONLY | O_CREAT | O_APPEND, 0600);
    const int fault = posix_spawn(&process_, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(output[1]);
    FILE* const lines = fdopen(output[0], "r");
    const bool ready = fault == 0 && std::fscanf(lines, "ready %d", &port) == 1;
    std::fclose(lines);
    if (!ready) throw std::runtime_error("the server did not start: " + log());
  }
  void kill() {  // without warning, like a power failure
    if (process_ <= 0) return;
    ::kill(process_, SIGKILL);
    waitpid(process_, nullptr, 0);
    process_ = 0;
  }

  // Gives the server its own copy of a part of its data, "assets" or "server", for tests that change it.
  std::filesystem::path own(const std::string& part) const {
    const std::filesystem::path copy = folder / "data" / part;
    if (std::filesystem::is_symlink(copy)) {
      const std::filesystem::path original = std::filesystem::read_symlink(copy);
      std::filesystem::remove(copy);
      std::filesystem::copy(original, copy, std::filesystem::copy_options::recursive);
    }
    return copy;
  }

  const std::filesystem::path folder;  // notices in its file "announcements" are sent with every reply
  std::filesystem::path trust() const { return folder / "trust.pem"; }
  // The server's clock runs on from the day on which all tests begin, unless this file holds a time.
  std::filesystem::path clockFile() const { return folder / "clock"; }
  // Settings for the server's own Twitter and Facebook.
  std::filesystem::path keys() const { return folder / "keys"; }
  std::string address() const { return "https://127.0.0.1:" + std::to_string(port); }
  std::string log() const {
    std::ostringstream text;
    text << std::ifstream(folder / "log").rdbuf();
    return text.str();
  }
  pid_t id() const { return process_; }
  int port = 0;

 private:
  static std::filesystem::path newFolder() {
    std::string name = std::filesystem::temp_directory_path() / "orvane-test-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("no temporary folder to be had");
    return name;
  }
  // Keeps a port for this server. While the server is down, a connection of another test would get it otherwise.
  int takePort() {
    const int yes = 1;
    sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof place;
    auto* const address = reinterpret_cast<sockaddr*>(&place);
    kept_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    setsockopt(kept_, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);  // the server does so too
    if (bind(kept_, address, size) != 0 || getsockname(kept_, address, &size) != 0)
      throw std::runtime_error("no port to be had");
    return ntohs(place.sin_port);
  }
  void remove() {
    kill();
    close(kept_);
    std::filesystem::remove_all(folder);
  }
  std::vector<std::string> options_;
  pid_t process_ = 0;
  int kept_ = -1;  // a socket that holds the port
};
