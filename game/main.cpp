#include <SDL.h>
#include <fmt/format.h>
#include <spdlog/async.h>
#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <thread>

#include "engine/audio/Audio.h"
#include "engine/draw/Screen.h"
#include "engine/input/SdlInput.h"
#include "engine/platform/Camera.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/DevelopmentKeys.h"
#include "game/core/GameController.h"
#include "game/scenes/App.h"
#include "game/scenes/PlayScript.h"

namespace {

using namespace Orvane;

constexpr const char* usage =
    "orvane [options]\n"
    "  --server URL      the game server, https://host:port\n"
    "  --trust FILE      the certificate that the server has to have\n"
    "  --state DIR       where the game keeps its own files; without it nothing is kept\n"
    "  --data DIR        the content; by default data beside this program\n"
    "  --keys FILE       the settings of outside services; by default keys.txt in the content\n"
    "  --scene NAME      the first scene\n"
    "  --headless        no window, no sound, virtual time\n"
    "  --script FILE     plays by itself (see PlayScript.h), then ends\n"
    "  --shots DIR       where the script's pictures go\n"
    "  --clock-file FILE tells a server on virtual time the clock\n"
    "  --route FILE      walks a recorded route (a line: seconds latitude longitude)\n"
    "  --camera FILE     a picture that the reader of QR codes sees in place of a camera\n"
    "  --development-keys  O, P, I and K move the banners; A lets sparks fly in the step counter\n"
    "In the window the arrow keys and WASD walk (with Shift faster); the second mouse button sets a goal.\n"
    "Q and E turn the map, Z, X and the wheel zoom it.\n"
    "F1 prints what does not answer, and why.\n";

struct Job {
  App::Options app;
  std::filesystem::path script, shots = ".";
};

std::optional<Job> readArguments(int count, char** arguments) {
  Job job;
  if (char* folder = SDL_GetBasePath()) {
    job.app.data = std::filesystem::path(folder) / "data";
    SDL_free(folder);
  }
  for (int i = 1; i < count; ++i) {
    const std::string name = arguments[i];
    if (name == "--headless") {
      job.app.virtualTime = true;
      continue;
    }
    if (name == "--development-keys") {
      DevelopmentKeys::areOn = true;
      continue;
    }
    if (++i == count) return {};
    const char* value = arguments[i];
    if (name == "--server")
      job.app.server = value;
    else if (name == "--trust")
      job.app.trust = value;
    else if (name == "--state")
      job.app.state = value;
    else if (name == "--data")
      job.app.data = value;
    else if (name == "--keys")
      job.app.keys = value;
    else if (name == "--scene")
      job.app.scene = value;
    else if (name == "--script")
      job.script = value;
    else if (name == "--shots")
      job.shots = value;
    else if (name == "--clock-file")
      job.app.clockFile = value;
    else if (name == "--camera")
      engine::Camera::pictureFile = value;
    else if (name == "--route")
      job.app.route = value;
    else
      return {};
  }
  return job;
}

// Plays the game in a window, in real time.
class Window {
 public:
  explicit Window(App& app) : app_(app) {
    engine::connectKeyboard(engine::input());
    engine::AudioOutput::instance().open();
    // A closed terminal ends the game as SIGTERM does, which SDL takes for a closed window: the fight is saved.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
  }
  // Closing the device would wait for the sound server, for ever when that hangs.
  ~Window() { engine::AudioOutput::instance().pause(true); }

  void play() {
    for (auto last = next_ - frameLength; !app_.over();) {
      handleEvents(true);
      const auto now = Clock::now();
      const float passed = std::chrono::duration<float>(now - std::exchange(last, now)).count();
      // A game that was held up goes on where it stood, not far ahead.
      if (!asleep_) app_.frame(std::min(passed, 0.1f));
      show();
    }
  }

  // Its frames are those that it has without a window, and nobody else's finger comes between.
  void play(const Job& job) {
    const auto frame = [this] {
      do {
        show();
        handleEvents(false);
        if (closed_) throw engine::ScriptFailure("the window was closed");
      } while (asleep_);
      app_.frame();
    };
    PlayScript(app_, job.shots, frame, screen_).play(job.script);
  }

 private:
  using Clock = std::chrono::steady_clock;
  static constexpr auto frameLength = std::chrono::microseconds(1'000'000 / OrvaneCommon::TargetFrameRate);

  // The game sleeps while nobody sees it, as on a phone.
  void handleEvents(bool withInput) {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
      if (withInput) engine::postSdlEvent(engine::input(), event);
      if (event.type == SDL_QUIT) closed_ = true, world().quit();
      if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_F1) fmt::print("{}", App::locks());
      if (event.type != SDL_WINDOWEVENT) continue;
      const bool hidden = event.window.event == SDL_WINDOWEVENT_MINIMIZED,
                 shown = event.window.event == SDL_WINDOWEVENT_RESTORED;
      if (hidden != asleep_ && (hidden || shown)) {
        asleep_ = hidden;
        world().pause(asleep_);
        engine::AudioOutput::instance().pause(asleep_);
      }
      if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
        if (GameController* controller = GameController::getInstance()) controller->resizeSideUI();
    }
  }

  // Draws, and waits until the next frame is due.
  void show() {
    if (!asleep_ && app_.canBeSeen()) screen_->draw(world());
    next_ = std::max(next_ + frameLength, Clock::now() - frameLength);
    std::this_thread::sleep_until(next_);
  }

  App& app_;
  const std::shared_ptr<engine::Screen> screen_ =
      std::make_shared<engine::Screen>(engine::Screen::Options{.title = OrvaneCommon::AppName});
  Clock::time_point next_ = Clock::now();
  bool asleep_ = false, closed_ = false;
};

void runWindow(App& app, const Job& job) {
  app.frame();  // reads the first scene: its pictures are decoded while the window opens
  Window window(app);
  job.script.empty() ? window.play() : window.play(job);
}

}  // namespace

int main(int count, char** arguments) {
  const auto job = readArguments(count, arguments);
  if (!job) {
    fmt::print(stderr, "{}", usage);
    return 2;
  }
  // By a thread of its own: a terminal that is stopped with Ctrl-S must not stop the game.
  spdlog::drop("");
  spdlog::set_default_logger(spdlog::create_async_nb<spdlog::sinks::stdout_color_sink_mt>(""));
  try {
    App app(job->app);
    if (!job->app.virtualTime)
      runWindow(app, *job);
    else if (!job->script.empty())
      PlayScript(app, job->shots).play(job->script);
    else
      while (!app.over()) app.frame();
    if (!app.over()) world().quit();
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
  // Everything is saved. The last lines of the log wait two seconds at most for a terminal that is still stopped;
  // otherwise the game and its server would never end.
  std::signal(SIGALRM, [](int) { std::_Exit(0); });
  alarm(2);
  return 0;
}
