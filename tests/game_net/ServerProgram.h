#pragma once
#include <sys/types.h>

#include <filesystem>

// The real game server with the project's own tables, and a world of its own in a temporary folder.
class ServerProgram {
 public:
  ServerProgram();
  ~ServerProgram();
  ServerProgram(const ServerProgram&) = delete;
  ServerProgram& operator=(const ServerProgram&) = delete;

  void start();  // on a port of its own choice
  void kill();   // without warning, as a power cut would

  const std::filesystem::path folder;
  std::filesystem::path trust() const { return folder / "trust.pem"; }
  int port = 0;

 private:
  pid_t process_ = 0;
};
