/*
 * Runs the server as a child process with its files in a new temporary folder. start() hands it
 * port 0 and waits for the line in which it names the port it got. kill() ends the process but
 * leaves the folder, so a second start() finds the same state. A running server must be killed
 * before the next start(), which would otherwise lose track of it.
 */
#include "tests/game_net/ServerProgram.h"

#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace {

std::filesystem::path newFolder() {
  std::string name = std::filesystem::temp_directory_path() / "orvane-net-XXXXXX";
  if (!mkdtemp(name.data())) throw std::runtime_error("no temporary folder to be had");
  return name;
}

}  // namespace

ServerProgram::ServerProgram() : folder(newFolder()) {
  std::filesystem::create_directories(folder / "data/server");
  std::filesystem::create_directory_symlink(SOURCE_DIR "/content/tables", folder / "data/server/masters");
  std::filesystem::create_directory_symlink(SOURCE_DIR "/content/server", folder / "data/server/tables");
  try {
    start();
  } catch (...) {
    // The destructor does not run when the constructor throws, so the process and the folder are
    // cleared away here.
    kill();
    std::filesystem::remove_all(folder);
    throw;
  }
}

ServerProgram::~ServerProgram() {
  kill();
  std::filesystem::remove_all(folder);
}

void ServerProgram::start() {
  // All strings are made before the fork, as a child of a program with several threads should not
  // allocate memory before exec.
  const std::string state = folder / "state", data = folder / "data", trusted = trust(), log = folder / "log";
  int output[2];
  if (pipe2(output, O_CLOEXEC) != 0) throw std::runtime_error("no pipe to be had");
  process_ = fork();
  if (process_ == 0) {
    dup2(output[1], STDOUT_FILENO);
    dup2(open(log.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600), STDERR_FILENO);
    execl(BUILD_DIR "/orvane-server", "orvane-server", "--port", "0", "--state", state.c_str(), "--data",
          data.c_str(), "--trust-file", trusted.c_str(), nullptr);
    _exit(1);
  }
  // Without this the parent would hold the pipe open itself and wait for ever if the server died
  // before its ready line.
  close(output[1]);
  FILE* const lines = fdopen(output[0], "r");
  const bool ready = std::fscanf(lines, "ready %d", &port) == 1;
  std::fclose(lines);
  if (ready) return;
  std::ostringstream reason;
  reason << "the server did not start: " << std::ifstream(log).rdbuf();
  throw std::runtime_error(reason.str());
}

void ServerProgram::kill() {
  if (process_ <= 0) return;
  ::kill(process_, SIGKILL);
  // Waiting makes sure the process is gone before its folder is removed or a new one is started.
  waitpid(process_, nullptr, 0);
  process_ = 0;
}
