#pragma once

#include <filesystem>
#include <string>

#include "server/api/Api.h"
#include "server/http/Certificate.h"
#include "server/http/GuardedServer.h"
#include "server/http/StandIns.h"
#include "server/map/MapTiles.h"

// The HTTPS side of the server: passes calls to the Api, and serves the files and map tiles that the game
// downloads.
class WebServer {
 public:
  WebServer(Api& api, const Certificate& certificate, const std::filesystem::path& data);

  void offer(const StandIns& standIns);
  // Returns the port: the one asked for, or any free one for 0. Throws when the port can't be used.
  int bind(const std::string& address, int port);
  // Serves until stop(). Throws when the system lets it serve no longer.
  void run();
  bool isRunning() const { return server_.is_running(); }
  void stop() { server_.stop(); }

 private:
  void answerCall(const httplib::Request& request, httplib::Response& response);
  bool answerFile(const httplib::Request& request, httplib::Response& response);
  bool answerStreetView(const httplib::Request& request, httplib::Response& response);
  bool answerLoyaltyPage(const httplib::Request& request, httplib::Response& response);
  bool answerTile(const httplib::Request& request, httplib::Response& response);

  Api& api_;
  std::filesystem::path data_;
  MapTiles tiles_;
  GuardedServer server_;
  int listener_ = -1;
};
