#include <fcntl.h>
#include <fmt/format.h>
#include <malloc.h>
#include <spdlog/async.h>
#include <spdlog/sinks/stdout_sinks.h>
#include <spdlog/spdlog.h>
#include <unistd.h>

#include <atomic>
#include <charconv>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <limits>
#include <map>
#include <sstream>
#include <stdexcept>
#include <string>
#include <thread>
#include <vector>

#include "server/api/Api.h"
#include "server/http/Certificate.h"
#include "server/http/WebServer.h"

namespace {

using Options = std::map<std::string, std::string>;

constexpr const char* usage =
    "orvane-server --state FILE [options]\n"
    "  --state FILE          the world, with all its players\n"
    "  --port N              by default one that is free\n"
    "  --address A           by default 127.0.0.1, which only this machine reaches\n"
    "  --names A,B,…         more names by which guests reach it\n"
    "  --trust-file FILE     gets the certificate, of which each guest needs a copy\n"
    "  --data DIR            the content; by default data beside this program\n"
    "  --announcements FILE  what all players are told, such as maintenance\n"
    "  --stand-ins FILE      plays Twitter and Facebook too; their keys go to FILE\n"
    "  --time UNIX           when its clock begins\n"
    "  --clock-file FILE     the clock, for a game on virtual time\n"
    "  --seed N              the same chances again\n";

Options optionsOf(int count, char** values) {
  Options options = {{"--port", "0"},     {"--address", "127.0.0.1"},
                     {"--state", ""},     {"--trust-file", ""},
                     {"--time", "0"},     {"--clock-file", ""},
                     {"--seed", ""},      {"--announcements", ""},
                     {"--stand-ins", ""}, {"--names", ""}};
  options["--data"] = std::filesystem::path(values[0]).parent_path() / "data";
  for (int i = 1; i < count; i += 2) {
    if (!options.contains(values[i]) || i + 1 == count)
      throw std::invalid_argument(std::string("what is ") + values[i]);
    options[values[i]] = values[i + 1];
  }
  if (options["--state"].empty()) throw std::invalid_argument("--state is missing");
  return options;
}

std::uint64_t numberOf(const Options& options, const std::string& name,
                       std::uint64_t most = std::numeric_limits<std::int64_t>::max()) {
  const std::string& text = options.at(name);
  std::uint64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (text.empty() || error != std::errc() || *end || number > most)
    throw std::invalid_argument(fmt::format("{} takes a number up to {}, not \"{}\"", name, most, text));
  return number;
}

std::vector<std::string> namesOf(const Options& options) {
  std::vector<std::string> names = {options.at("--address")};
  std::istringstream list(options.at("--names"));
  for (std::string name; std::getline(list, name, ',');)
    if (!name.empty()) names.push_back(name);
  return names;
}

void write(const std::string& file, const std::string& text) {
  if (!(std::ofstream(file) << text << std::flush)) throw std::runtime_error("cannot write " + file);
}

void serve(Options options) {
  // All threads block these signals; only the thread below waits for them and stops the server.
  sigset_t signals;
  sigemptyset(&signals);
  sigaddset(&signals, SIGINT);
  sigaddset(&signals, SIGTERM);
  // When its terminal is closed, unless it was started with nohup.
  struct sigaction hangUp {};
  sigaction(SIGHUP, nullptr, &hangUp);
  if (hangUp.sa_handler != SIG_IGN) sigaddset(&signals, SIGHUP);
  pthread_sigmask(SIG_BLOCK, &signals, nullptr);

  // By a thread of its own: whoever stops reading the log, such as a terminal after Ctrl-S, must not stop the game.
  spdlog::set_default_logger(spdlog::create_async_nb<spdlog::sinks::stderr_sink_mt>("server"));
  spdlog::set_pattern("%Y-%m-%d %H:%M:%S %l %v");

  const auto wanted = static_cast<int>(numberOf(options, "--port", 65535));
  World::Settings settings{
      .state = options["--state"],
      .data = options["--data"],
      .clock = Clock(static_cast<std::int64_t>(numberOf(options, "--time")), options["--clock-file"])};
  if (!options["--seed"].empty()) settings.seed = numberOf(options, "--seed");
  World world(settings);
  const Certificate certificate(world.store, namesOf(options));
  if (!options["--trust-file"].empty()) write(options["--trust-file"], certificate.text());

  Api api(world, Notices(options["--announcements"]));
  WebServer server(api, certificate, settings.data);
  const int port = server.bind(options["--address"], wanted);
  if (!options["--stand-ins"].empty()) {
    const StandIns standIns(world.secret);
    server.offer(standIns);
    write(options["--stand-ins"], "");
    using std::filesystem::perms;
    std::filesystem::permissions(options["--stand-ins"], perms::owner_read | perms::owner_write);
    write(options["--stand-ins"],
          standIns.keys("https://" + options["--address"] + ":" + std::to_string(port)));
  }
  std::printf("ready %d\n", port);
  std::fflush(stdout);

  std::atomic<bool> over = false;
  const std::jthread ending([&] {
    int which = 0;
    sigwait(&signals, &which);
    // The library takes no notice of a stop before it runs.
    while (!server.isRunning() && !over) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    server.stop();
    // Guests still get what is on its way to them, which may take long. A second Ctrl-C ends that, but not the
    // SIGTERM that ./play sends after the first.
    while (!over) {
      sigwait(&signals, &which);
      if (which == SIGINT) std::_Exit(128 + SIGINT);
    }
  });
  const auto end = [&over] {
    over = true;
    kill(getpid(), SIGTERM);  // for the thread above, which would wait for ever
  };
  try {
    server.run();
  } catch (...) {
    end();
    throw;
  }
  end();
}

}  // namespace

int main(int count, char** values) {
  // Otherwise the world's file would take the number of a stream that is closed, and get what is written there.
  for (const int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
    if (fcntl(stream, F_GETFD) < 0) open("/dev/null", O_RDWR);

  // Many threads paint and compress pictures now and then. With these settings, large blocks are returned to
  // the system at once, instead of being kept for each thread.
  mallopt(M_MMAP_THRESHOLD, 128 * 1024);
  mallopt(M_ARENA_MAX, 4);

  try {
    serve(optionsOf(count, values));
  } catch (const std::invalid_argument& fault) {
    std::fprintf(stderr, "orvane-server: %s\n%s", fault.what(), usage);
    return 2;
  } catch (const std::exception& fault) {
    std::fprintf(stderr, "orvane-server: %s\n", fault.what());
    return 1;
  }
  // Only now that the world is closed: nobody may be reading the log any more, so its last lines wait two seconds at
  // most.
  std::signal(SIGALRM, [](int) { std::_Exit(0); });
  alarm(2);
  spdlog::shutdown();
  alarm(0);
}
