#pragma once
#include <fstream>

#include "engine/platform/Clock.h"
#include "game/base/OrvHttpSettings.h"
#include "game/core/LoadManager.h"
#include "game/net/http/OrvHttpManager.h"

// Stands in for the game server while ScreensTest opens the samples.
class SampleServer final : public engine::Http {
 public:
  // Sends this reply to the next call of the game.
  static void answer(engine::Json reply) {
    static SampleServer server;
    server.reply_ = std::move(reply);
    server.real_ = &Manager::sender();
    Manager::start(server, Manager::dispatcher());
    Settings::api_url_base = "https://sample.invalid/";
  }

  // Has the game load the server's pictures from the build folder, until the game ends.
  static void showPictures() {
    Orvane::LoadManager::setDownload([](const std::string& address, const auto& done) {
      const std::string folder = Settings::web_ImageSource_url();
      std::ifstream file(BUILD_DIR "/data/server/pictures/" + address.substr(folder.size()),
                         std::ios::binary);
      const std::string bytes(std::istreambuf_iterator<char>(file), {});
      Manager::dispatcher().post([=] { done(bytes, bytes.empty() ? "no such picture" : ""); });
    });
  }

  void send(engine::HttpRequest, Done done) override {
    Manager::start(*real_, Manager::dispatcher());
    Settings::api_url_base.clear();
    const engine::Json whole = engine::Json()
                                   .set("Status", 0)
                                   .set("ServerTime", engine::Clock::now() / 1000)
                                   .set("ApiResponse", reply_);
    done({.status = 200, .body = whole.dump()});
  }

 private:
  using Manager = Orvane::Net::OrvHttpManager;
  using Settings = Orvane::Net::OrvHttpSettings;
  engine::Json reply_;
  engine::Http* real_ = nullptr;
};
