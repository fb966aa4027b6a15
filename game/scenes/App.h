#pragma once
#include <atomic>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "engine/platform/Dispatcher.h"
#include "engine/platform/Http.h"
#include "engine/ui/Ui.h"
#include "game/base/Engine.h"
#include "game/scenes/StateFolder.h"

namespace Orvane {

// What every start does, whichever scene comes first.
struct AppInit {
  static void Initialize();
};

// The running game without its window: everything that it needs of the machine, and its frames. Tests and
// scripted plays run the same on virtual time, in which no frame passes while a reply is awaited.
class App {
 public:
  struct Options {
    std::string server;  // "https://host:port"
    std::filesystem::path
        trust;  // the certificate that the server has to have; empty: one that the system trusts
    std::filesystem::path state;  // the folder of what is kept between runs; empty: nothing is kept
    std::filesystem::path data;   // the folder of the content
    std::string scene = "Logo";   // the first one
    bool virtualTime = false;
    std::filesystem::path clockFile;  // on virtual time: where the server reads the clock
    std::filesystem::path route;      // a recorded walk, see engine::Walker
    std::filesystem::path keys;       // for outside services, see OrvaneKey; empty: keys.txt in the content
  };
  static constexpr float frameSeconds = 1 / 30.f;

  explicit App(Options options);
  ~App();
  App(const App&) = delete;
  App& operator=(const App&) = delete;

  void frame(float seconds = frameSeconds);
  bool over() const { return world_.over(); }
  // What does not answer now, and who made it so: a line each. For whoever looks for a stuck screen.
  static std::string locks();

 private:
  void keepPreferences();
  void connect();
  std::filesystem::path cacheFolder() const;

  const Options options_;
  std::optional<StateFolder> kept_;     // nothing when nothing is kept
  std::atomic<std::int64_t> clock_{0};  // milliseconds, on virtual time
  Dispatcher dispatcher_;
  std::unique_ptr<Http> http_;
  Input input_;
  World world_;
  Ui ui_{world_};
};

}  // namespace Orvane
