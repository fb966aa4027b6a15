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

// Set-up that every start of the game needs, whichever scene comes first.
struct AppInit {
  static void Initialize();
};

// The running game without its window: owns what the game needs of the machine, and runs its frames. Tests
// and scripted plays use virtual time, in which no frame passes while a server's reply is awaited.
class App {
 public:
  struct Options {
    std::string server;  // "https://host:port"
    // The certificate that the server must have; empty: any that the system trusts.
    std::filesystem::path trust;
    std::filesystem::path state;  // the folder for what is kept between runs; empty: nothing is kept
    std::filesystem::path data;   // the folder of the content
    std::string scene = "Logo";   // the first scene
    bool virtualTime = false;
    std::filesystem::path clockFile;  // with virtual time: the file from which the server reads the clock
    std::filesystem::path route;      // a recorded walk, see engine::Walker
    std::filesystem::path keys;       // keys for outside services, see OrvaneKey; empty: keys.txt in `data`
  };
  static constexpr float frameSeconds = 1 / 30.f;

  explicit App(Options options);
  ~App();
  App(const App&) = delete;
  App& operator=(const App&) = delete;

  void frame(float seconds = frameSeconds);
  bool over() const { return world_.over(); }
  // False after the frame that has built a scene: the window then keeps its last picture, because nothing in the
  // new scene has started.
  bool canBeSeen() const { return !sceneIsNew_; }
  // Lists, one per line, what blocks input now and who blocks it. For debugging a stuck screen.
  static std::string locks();

 private:
  void keepPreferences();
  void connect();
  std::filesystem::path cacheFolder() const;

  const Options options_;
  bool sceneIsNew_ = false;
  std::optional<StateFolder> stateFolder_;  // empty when nothing is kept
  std::atomic<std::int64_t> clock_{0};      // virtual time in milliseconds
  Dispatcher dispatcher_;
  std::unique_ptr<Http> http_;
  Input input_;
  World world_;
  Ui ui_{world_};
};

}  // namespace Orvane
