#pragma once
#include <gtest/gtest.h>
#include <spdlog/sinks/base_sink.h>
#include <spdlog/spdlog.h>

#include <fstream>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Screen.h"
#include "engine/platform/Browser.h"
#include "engine/platform/Clock.h"
#include "engine/platform/Resources.h"
#include "engine/text/Text.h"
#include "engine/ui/ScriptedPlayer.h"
#include "game/base/OrvHttpSettings.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/data/master/MasterConvertManager2.h"
#include "game/data/master/MasterConverter.h"
#include "game/scenes/App.h"
#include "game/scenes/LocalContent.h"
#include "game/ui/dialogs/UIDialog.h"
#include "tests/Calendar.h"

// Collects what the game logs as an error.
class ErrorSink final : public spdlog::sinks::base_sink<std::mutex> {
 public:
  std::vector<std::string> take() {
    const std::lock_guard lock(mutex_);
    return std::exchange(errors_, {});
  }

 protected:
  void sink_it_(const spdlog::details::log_msg& message) override {
    if (message.level >= spdlog::level::err)
      errors_.emplace_back(message.payload.data(), message.payload.size());
  }
  void flush_() override {}

 private:
  std::vector<std::string> errors_;
};

// The whole game as the player has it, on virtual time and with stand-ins for its surroundings: nothing is
// stored, no sound plays, no browser opens. A logged error fails the test, unless the test expects it.
class GameTest : public testing::Test {
 protected:
  static Orvane::App::Options options(std::string scene = "Stage") {
    engine::Clock::use([] { return testsBegin * 1000; });
    Orvane::App::Options made;
    made.data = BUILD_DIR "/data";
    made.scene = std::move(scene);
    made.virtualTime = true;
    return made;
  }

  explicit GameTest(Orvane::App::Options with = options()) : app(std::move(with)) {
    engine::Browser::instance().opener = [this](const std::string& address) {
      opened.push_back(address);
      return true;
    };
    Orvane::Net::OrvHttpSettings::networkTimeout = 30000;  // a busy machine is no bad line
    player.wait(2);                                        // the first scene
  }
  ~GameTest() override {
    engine::Browser::instance().opener = nullptr;
    std::erase(spdlog::default_logger()->sinks(), log_);
    for (const std::string& error : log_->take()) {
      bool expected = false;
      for (const std::string& part : expectedErrors) expected |= error.find(part) != std::string::npos;
      if (!expected) ADD_FAILURE() << "logged: " << error;
    }
  }

  // Loads what the game has after its download: the master tables and the asset bundles.
  static void loadContent() { Orvane::loadLocalContent(BUILD_DIR "/data"); }

  // Waits until an object with this name or path is active.
  engine::Object& appears(const std::string& path, int frames = 300) {
    player.waitFor(
        path.c_str(), [&path] { return engine::world().find(path) != nullptr; }, frames);
    return *engine::world().find(path);
  }
  void disappears(const std::string& path, int frames = 300) {
    player.waitFor(("the end of " + path).c_str(), [&path] { return !engine::world().find(path); }, frames);
  }

  static std::string textAt(const std::string& path) {
    return engine::ScriptedPlayer::find(path).get<engine::Text>().text;
  }
  // Whether this text, or one that contains it, can be read now.
  static bool shows(const std::string& text) {
    try {
      return engine::ScriptedPlayer::findText(text), true;
    } catch (const engine::ScriptFailure&) {
      return false;
    }
  }

  // Waits for the dialog with this text, saves a picture of it if `picture` is not empty, and presses a
  // button.
  void answer(const std::string& text, const std::string& picture = "",
              const char* button = "window/UIButtonOK") {
    const auto dialogWithIt = [&text] {
      return shows(text) ? engine::ScriptedPlayer::findText(text).findInParents<UIDialog>() : nullptr;
    };
    player.waitFor(text.c_str(), dialogWithIt, 600);
    const engine::Ref<engine::Object> dialog = dialogWithIt()->object();
    player.wait(15);
    if (!picture.empty()) shot(picture);
    player.tapAt(engine::ScriptedPlayer::reach(dialog->child(button)));
    player.waitFor("the dialog's end", [dialog] { return !dialog; });
  }

  // Sends a call to the server and waits for its reply.
  template <class Call, class... Arguments>
  typename Call::Response ask(const Arguments&... arguments) {
    const auto call = Orvane::Net::Api::send<Call>(nullptr, arguments...);
    player.waitFor("the reply", [&] { return !call->isProcessing(); });
    return call->GetResponse();
  }

  // The window on which tests draw. It is kept for the next test, because opening one takes a while.
  static engine::Screen& screen(int width = 540, int height = 960) {
    static std::pair<int, int> size;
    if (window_ && size == std::pair(width, height)) return *window_;
    window_.reset();
    size = {width, height};
    window_ = std::make_unique<engine::Screen>(engine::Screen::Options{
        .title = "test", .width = width, .height = height, .visible = false, .vsync = false});
    return *window_;
  }
  // For tests that open their own window, because only one can exist.
  static void closeScreen() { window_.reset(); }
  // Saves a picture of the game for viewing: build/shots/NAME.png.
  static void shot(const std::string& name, int width = 540, int height = 960) {
    const auto png = screen(width, height).shot(engine::world())->encodePng();
    const std::filesystem::path file = std::filesystem::path(BUILD_DIR) / "shots" / (name + ".png");
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file, std::ios::binary)
        .write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
  }

 private:
  static inline std::unique_ptr<engine::Screen> window_;
  std::shared_ptr<ErrorSink> log_ = [] {
    auto sink = std::make_shared<ErrorSink>();
    spdlog::default_logger()->sinks().push_back(sink);
    return sink;
  }();

 protected:
  std::vector<std::string> expectedErrors;  // each is a part of the logged text
  std::vector<std::string> opened;          // addresses that were opened in the browser
  Orvane::App app;
  engine::ScriptedPlayer player{[this] { app.frame(); }};
};
