// Lets players without patience play against servers of their own, and prints a line for each fault.
//
//   bench-random TRIAL [MINUTES [PLAYERS [SEED]]]
//     time     on virtual time, so that many hours pass
//     line     over a line that loses, delays and repeats calls
//     kills    game and server are killed at any moment, and started again
//     damage   with damaged replies, and a damaged file of the game's own or of the content
#include <execinfo.h>
#include <fmt/format.h>
#include <spdlog/spdlog.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "bench/random/Player.h"
#include "engine/platform/Clock.h"
#include "engine/platform/linux/WholeFile.h"
#include "game/scenes/PlayScript.h"
#include "tests/PreparedWorld.h"
#include "tests/game_net/FaultyNetwork.h"

namespace {

using namespace Orvane;
namespace fs = std::filesystem;

// A file that is damaged for one start of the game.
class DamagedFile {
 public:
  DamagedFile(const fs::path& folder, std::mt19937& dice) {
    std::vector<fs::path> files;
    for (const auto& one : fs::recursive_directory_iterator(folder))
      if (one.is_regular_file()) files.push_back(one.path());
    file_ = files.at(dice() % files.size());
    whole_ = engine::readWhole(file_).value_or("");
    engine::writeWhole(file_, damaged(whole_, dice));
  }
  ~DamagedFile() { engine::writeWhole(file_, whole_); }
  const fs::path& path() const { return file_; }

 private:
  fs::path file_;
  std::string whole_;
};

// Plays the first evening by the script, and then gives the player what would take weeks: now and then so much
// that nothing more fits in. This goes over a good line. The evening's pictures are kept when it fails.
void prepare(const ServerProgram& server, App::Options options, std::mt19937& dice,
             const fs::path& pictures) {
  options.virtualTime = true;
  options.server = server.address();
  App app(std::move(options));
  PlayScript evening(app, pictures);
  try {
    evening.play(SOURCE_DIR "/tests/first-evening.play");
  } catch (const std::exception&) {
    evening.save("failed");
    throw;
  }
  fs::remove_all(pictures);
  const bool isFull = dice() % 3 == 0;
  PreparedWorld world(server);
  world.monsters(isFull ? 120 : 30).fullTeam().level(10 + static_cast<int>(dice() % 60));
  world.coins(2'000'000).medals(50'000).diamonds(20'000).set("portal_access_level", 1 + dice() % 30);
  if (!isFull) world.set("max_monsters", 100);
  for (const auto& [id, item] : *game().master.dicItemInfo)
    if (item.numLimit > 0) world.item(id, isFull ? item.numLimit : 1 + item.numLimit / 10);
}

// Runs the work in a process of its own, which may crash or be killed.
template <class Work>
pid_t begin(const std::string& name, Work work) {
  const pid_t process = fork();
  if (process != 0) return process;
  for (const int crash : {SIGSEGV, SIGABRT, SIGFPE, SIGBUS, SIGALRM})
    std::signal(crash, [](int which) {
      void* calls[40];
      backtrace_symbols_fd(calls, backtrace(calls, 40), STDERR_FILENO);
      std::signal(which, SIG_DFL), std::raise(which);
    });
  try {
    work();
  } catch (const std::exception& error) {
    Tally::shared().fault(name + ": " + error.what());
  }
  _exit(0);
}

// Whether the process has ended. It may have been killed, but by nobody else than this program.
bool hasEnded(pid_t process, const std::string& name, int options = WNOHANG) {
  int status = 0;
  if (waitpid(process, &status, options) == 0) return false;
  if (WIFSIGNALED(status) && WTERMSIG(status) != SIGKILL)
    Tally::shared().fault(name + ": " + strsignal(WTERMSIG(status)));
  return true;
}

// Players on one server, one after another. Each starts the game three times.
void playOn(Trial trial, double minutes, unsigned seed, const fs::path& diaries) {
  const auto over = std::chrono::steady_clock::now() + std::chrono::duration<double>(minutes * 60);
  std::mt19937 dice(seed);
  ServerProgram server;
  FaultyNetwork line(server.port);
  using Fault = FaultyNetwork::Fault;
  if (trial == Trial::line) {
    line.faults.resize(100);
    for (const Fault fault : {Fault::refused, Fault::replyLost, Fault::slow})
      for (int i = 0; i < 4; ++i) line.faults[dice() % line.faults.size()] = fault;
  }
  App::Options options;
  options.server = "https://127.0.0.1:" + std::to_string(trial == Trial::line ? line.port : server.port);
  options.trust = server.trust();
  options.clockFile = server.clockFile();
  options.data = BUILD_DIR "/data";
  if (trial == Trial::damage) {  // on content of its own
    options.data = server.folder / "data";
    fs::remove_all(options.data);
    fs::copy(BUILD_DIR "/data", options.data, fs::copy_options::recursive);
  }

  for (int round = 0; std::chrono::steady_clock::now() < over; ++round) {
    const std::string name = fmt::format("{}-{}", seed, round);
    options.state = server.folder / ("phone" + std::to_string(round / 3));
    const auto start = [&](const auto& work) {
      return begin(name, [&] {
        std::int64_t now = testsBegin;
        std::ifstream(server.clockFile()) >> now;
        engine::Clock::use([now] { return now * 1000; });
        work();
      });
    };
    // One in four has to find the way in by chance.
    if (round % 3 == 0 && (trial != Trial::time || dice() % 4 > 0))
      hasEnded(start([&] { prepare(server, options, dice, diaries / (name + "-evening")); }), name, 0);

    std::optional<DamagedFile> file;
    if (trial == Trial::damage) {
      const fs::path places[] = {options.state, options.data / "game", options.data / "server"};
      server.kill();
      file.emplace(places[dice() % std::size(places)], dice);
      std::ofstream(diaries / (name + ".txt")) << "damaged: " << file->path() << '\n';
      try {
        server.start();
      } catch (const std::runtime_error&) {  // it may say why it does not start
        file.reset();
        server.start();
      }
    }
    const int pace = trial == Trial::time ? static_cast<int>(dice() % 2) : trial == Trial::damage ? 1 : 33;
    const unsigned luck = dice();
    const pid_t game = start([&] {
      options.virtualTime = pace == 0;
      try {
        Player(options, trial, luck, pace, diaries / name).play(trial == Trial::damage ? 600 : 3 * 3600);
      } catch (const std::exception&) {
        if (trial != Trial::damage) throw;  // with a damaged file it may say why it does not start
      }
    });
    while (!hasEnded(game, name)) {
      std::this_thread::sleep_for(std::chrono::milliseconds(100));
      if (std::chrono::steady_clock::now() > over) kill(game, SIGKILL);
      if (trial == Trial::kills && dice() % 300 == 0) kill(game, SIGKILL);
      if (trial == Trial::kills && dice() % 200 == 0) server.kill(), server.start();
    }
    if (file) server.kill(), file.reset(), server.start();
  }
  std::ifstream log(server.folder / "log");
  for (std::string text; std::getline(log, text);)
    if (text.find(" error ") != text.npos || text.find(" critical ") != text.npos)
      Tally::shared().fault(fmt::format("server {}: {}", seed, text));
}

}  // namespace

int main(int count, char** arguments) {
  const std::map<std::string, Trial> trials = {
      {"time", Trial::time}, {"line", Trial::line}, {"kills", Trial::kills}, {"damage", Trial::damage}};
  const auto trial = trials.find(count > 1 ? arguments[1] : "");
  if (trial == trials.end())
    return fmt::print("bench-random time|line|kills|damage [MINUTES [PLAYERS [SEED]]]\n"), 2;
  const auto argument = [&](int which, int other) {
    return count > which ? std::stoi(arguments[which]) : other;
  };
  const Tally& tally = Tally::shared();  // before the first process begins
  spdlog::set_level(spdlog::level::err);
  const int firstSeed = argument(4, 1);
  const fs::path diaries = fmt::format(BUILD_DIR "/random/{}-{}", trial->first, firstSeed);
  fs::remove_all(diaries);
  fs::create_directories(diaries);
  std::vector<pid_t> players;
  for (int seed = firstSeed; seed < firstSeed + argument(3, 4); ++seed)
    players.push_back(begin(fmt::format("server {}", seed), [&] {
      playOn(trial->second, argument(2, 10), static_cast<unsigned>(seed), diaries);
    }));
  for (const pid_t player : players) hasEnded(player, "a server's process", 0);
  fmt::print("{} faults in {:.1f} hours of play\n", tally.faults.load(), tally.seconds / 3600);
  return tally.faults > 0;
}
