#pragma once

#include <filesystem>
#include <string>

#include "server/api/Api.h"
#include "server/http/Certificate.h"
#include "server/http/GuardedServer.h"
#include "server/http/StandIns.h"
#include "server/map/MapTiles.h"

// The HTTPS side of the server: hands calls to the Api, and serves the files that the game fetches by
// address.
class WebServer {
 public:
  WebServer(Api& api, const Certificate& certificate, const std::filesystem::path& data);

  void offer(const StandIns& standIns);
  // The port it got: the one asked for, or a free one for 0. Throws when it cannot be had.
  int bind(const std::string& address, int port);
  // Serves until stop().
  void run();
  void stop() { server.stop(); }

 private:
  void answerCall(const httplib::Request& request, httplib::Response& response);
  bool answerFile(const httplib::Request& request, httplib::Response& response);
  bool answerStreetView(const httplib::Request& request, httplib::Response& response);
  bool answerLoyaltyPage(const httplib::Request& request, httplib::Response& response);
  bool answerTile(const httplib::Request& request, httplib::Response& response);

  Api& api;
  std::filesystem::path data;
  MapTiles tiles;
  GuardedServer server;
  int listener = -1;
};
