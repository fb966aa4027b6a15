#pragma once
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <string>

#include "tests/Calendar.h"

// The real game server with the project's own content, and its own world in a temporary folder.
class ServerProgram {
 public:
  ServerProgram() : folder(newFolder()) {
    std::filesystem::create_directory(folder / "data");
    for (const char* part : {"server", "assets"})
      std::filesystem::create_directory_symlink(std::filesystem::absolute(BUILD_DIR "/data") / part,
                                                folder / "data" / part);
    try {
      start();
    } catch (...) {
      remove();
      throw;
    }
  }
  ~ServerProgram() { remove(); }
  ServerProgram(const ServerProgram&) = delete;
  ServerProgram& operator=(const ServerProgram&) = delete;

  void start() {  // on a free port, and later on the same one again
    const std::string state = folder / "state", data = folder / "data", trusted = trust(),
                      log = folder / "log", announcements = folder / "announcements",
                      wanted = std::to_string(port), time = std::to_string(testsBegin), clock = clockFile(),
                      standIns = keys();
    int output[2];
    if (pipe2(output, O_CLOEXEC) != 0) throw std::runtime_error("no pipe to be had");
    process_ = fork();
    if (process_ == 0) {
      dup2(output[1], STDOUT_FILENO);
      dup2(open(log.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600), STDERR_FILENO);
      execl(BUILD_DIR "/orvane-server", "orvane-server", "--port", wanted.c_str(), "--state", state.c_str(),
            "--data", data.c_str(), "--trust-file", trusted.c_str(), "--announcements", announcements.c_str(),
            "--time", time.c_str(), "--clock-file", clock.c_str(), "--stand-ins", standIns.c_str(), nullptr);
      _exit(1);
    }
    close(output[1]);
    FILE* const lines = fdopen(output[0], "r");
    const bool ready = std::fscanf(lines, "ready %d", &port) == 1;
    std::fclose(lines);
    if (ready) return;
    std::ostringstream reason;
    reason << "the server did not start: " << std::ifstream(log).rdbuf();
    throw std::runtime_error(reason.str());
  }
  void kill() {  // without warning, like a power failure
    if (process_ <= 0) return;
    ::kill(process_, SIGKILL);
    waitpid(process_, nullptr, 0);
    process_ = 0;
  }

  // Gives the server its own copy of the asset bundles, for tests that damage them.
  std::filesystem::path ownAssets() const {
    const std::filesystem::path assets = folder / "data/assets";
    if (std::filesystem::is_symlink(assets)) {
      std::filesystem::remove(assets);
      std::filesystem::copy(BUILD_DIR "/data/assets", assets, std::filesystem::copy_options::recursive);
    }
    return assets / "Android";
  }

  const std::filesystem::path folder;  // notices in its file "announcements" are sent with every reply
  std::filesystem::path trust() const { return folder / "trust.pem"; }
  // While this file is missing, the server uses the real time.
  std::filesystem::path clockFile() const { return folder / "clock"; }
  // Settings for the server's own Twitter and Facebook.
  std::filesystem::path keys() const { return folder / "keys"; }
  std::string address() const { return "https://127.0.0.1:" + std::to_string(port); }
  int port = 0;

 private:
  static std::filesystem::path newFolder() {
    std::string name = std::filesystem::temp_directory_path() / "orvane-test-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("no temporary folder to be had");
    return name;
  }
  void remove() {
    kill();
    std::filesystem::remove_all(folder);
  }
  pid_t process_ = 0;
};
