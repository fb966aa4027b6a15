#include "server/http/WebServer.h"

#include <spdlog/spdlog.h>
#include <sys/socket.h>

#include <algorithm>
#include <array>
#include <cctype>
#include <cerrno>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <memory>
#include <stdexcept>
#include <system_error>

#include "server/map/StreetViews.h"
#include "server/world/Files.h"

namespace {

constexpr std::size_t largestPiece = 256 * 1024;
constexpr int waitingConnections = 512;

constexpr std::string_view tokenPrefix = "ORVANE: ";

// Maps the beginning of an address to a folder of the data.
struct Mount {
  std::string_view address, folder;
};
constexpr std::array mounts = {Mount{"/assets/", "assets"}, Mount{"/web/_/img_src/", "server/pictures"},
                               Mount{"/web/", "server/web"}};

const char* kindOf(const std::filesystem::path& file) {
  const std::string end = file.extension();
  if (end == ".html") return "text/html; charset=utf-8";
  if (end == ".css") return "text/css; charset=utf-8";
  if (end == ".png") return "image/png";
  if (end == ".jpg") return "image/jpeg";
  return "application/octet-stream";
}

std::string originOf(const httplib::Request& request) {
  std::string origin = "https://";
  for (const char character : request.get_header_value("Host"))
    if (std::isalnum(static_cast<unsigned char>(character)) || character == '.' || character == '-' ||
        character == ':' || character == '[' || character == ']')
      origin += character;
  return origin;
}

// Whether a path stays inside its folder: no "..", no hidden file, no absolute path.
bool staysBelow(const std::string& path) {
  const std::string rooted = "/" + path;
  return rooted.find("/.") == std::string::npos && rooted.find("//") == std::string::npos &&
         rooted.find('\0') == std::string::npos;
}

// Sends a file piece by piece, because an asset bundle may be larger than the memory the server should use.
void sendFile(const std::filesystem::path& file, const httplib::Request& request,
              httplib::Response& response) {
  const std::size_t size = std::filesystem::file_size(file);
  if (!request.ranges.empty() && static_cast<std::size_t>(request.ranges[0].first) >= size) {
    response.status = 416;
    return;
  }
  const auto stream = std::make_shared<std::ifstream>(file, std::ios::binary);
  response.set_content_provider(size, kindOf(file),
                                [stream](std::size_t offset, std::size_t length, httplib::DataSink& sink) {
                                  std::string piece(std::min(length, largestPiece), '\0');
                                  stream->seekg(static_cast<std::streamoff>(offset));
                                  stream->read(piece.data(), static_cast<std::streamsize>(piece.size()));
                                  return *stream && sink.write(piece.data(), piece.size());
                                });
}

}  // namespace

WebServer::WebServer(Api& api, const Certificate& certificate, const std::filesystem::path& data)
    : api_(api), data_(data), server_(certificate.certificate(), certificate.key()) {
  if (!server_.is_valid()) throw std::runtime_error("cannot use the certificate");
  // One session ticket is enough for the game's next connection to skip half of the handshake.
  SSL_CTX_set_num_tickets(server_.ssl_context(), 1);
  server_.set_tcp_nodelay(true);
  server_.set_socket_options([this](socket_t socket) {
    const int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    listener_ = socket;
  });

  const auto call = [this](const httplib::Request& request, httplib::Response& response) {
    answerCall(request, response);
  };
  server_.Post("/(api|critical)/.*", call).Put("/(api|critical)/.*", call);
  // GET and DELETE are answered here, before the library tries its regular expressions.
  server_.set_pre_routing_handler([this](const httplib::Request& request, httplib::Response& response) {
    const bool isCall = request.path.starts_with("/api/") || request.path.starts_with("/critical/");
    if (isCall && (request.method == "GET" || request.method == "DELETE")) {
      answerCall(request, response);
      return httplib::Server::HandlerResponse::Handled;
    }
    const bool isThere =
        request.method == "GET" && (answerTile(request, response) || answerStreetView(request, response) ||
                                    answerLoyaltyPage(request, response) || answerFile(request, response));
    return isThere ? httplib::Server::HandlerResponse::Handled : httplib::Server::HandlerResponse::Unhandled;
  });
  // The game treats this status as a lost connection, not as a refusal. The reason is only written to the
  // log.
  server_.set_exception_handler(
      [](const httplib::Request& request, httplib::Response& response, const std::exception_ptr& fault) {
        response.status = 500;
        try {
          std::rethrow_exception(fault);
        } catch (const std::exception& known) {
          spdlog::error("{} {:?} failed: {:?}", request.method, request.path, known.what());
        }
      });
  server_.set_logger([](const httplib::Request& request, const httplib::Response& response) {
    // The query is left out because it may hold a login. The rest is quoted, so that nobody can forge log
    // lines.
    if (response.status >= 400)
      spdlog::info("{:?} {:?}: HTTP {}", request.method, request.path, response.status);
  });
}

void WebServer::offer(const StandIns& standIns) {
  const auto answer = [standIns](const httplib::Request& request, httplib::Response& response) {
    standIns.answer(request, originOf(request), response);
  };
  server_.Get("/outside/.*", answer).Post("/outside/.*", answer);
}

int WebServer::bind(const std::string& address, int port) {
  if (port == 0)
    port = server_.bind_to_any_port(address);
  else if (!server_.bind_to_port(address, port))
    port = -1;
  if (port < 0)
    throw std::runtime_error("cannot listen on " + address +
                             ": this machine has no such address, or the port is taken or not allowed");
  listen(listener_, waitingConnections);  // the library itself lets only five connections wait
  return port;
}

void WebServer::run() {
  // The library gives its port up when the system refuses a connection, for example for want of file handles.
  if (!server_.listen_after_bind())
    throw std::system_error(errno, std::generic_category(), "cannot take connections any more");
}

void WebServer::answerCall(const httplib::Request& request, httplib::Response& response) {
  const std::size_t base = request.path.find('/', 1) + 1;
  Api::Request call{.method = request.method,
                    .path = request.path.substr(base),
                    .body = request.body,
                    .sequence = request.get_param_value("seq"),
                    .timestamp = request.get_header_value("X-Orvane-Timestamp"),
                    .token = request.get_header_value("Authorization"),
                    .origin = originOf(request),
                    .address = request.remote_addr};
  if (request.method == "GET" || request.method == "DELETE") call.body = request.get_param_value("apiparam");
  if (call.token.starts_with(tokenPrefix)) call.token.erase(0, tokenPrefix.size());
  const std::string version = request.get_header_value("X-Orvane-MasterChecked");
  std::from_chars(version.data(), version.data() + version.size(), call.masterVersion);
  response.set_content(api_.answer(call), "application/json");
}

bool WebServer::answerFile(const httplib::Request& request, httplib::Response& response) {
  for (const Mount& mount : mounts) {
    if (!request.path.starts_with(mount.address)) continue;
    const std::string below = request.path.substr(mount.address.size());
    if (!staysBelow(below)) return false;
    std::filesystem::path file = data_ / mount.folder / below;
    std::error_code cannotBe;  // for example, when the name is too long
    if (std::filesystem::is_directory(file, cannotBe)) file /= "index.html";
    // The game asks for the checksums of a certain version, but only the newest exists.
    if (file.stem() == "assets.crc") file.replace_extension();
    if (!std::filesystem::is_regular_file(file, cannotBe)) return false;
    sendFile(file, request, response);
    return true;
  }
  return false;
}

// The loyalty service's page: ".../<ticket>/ask" asks the player, ".../<ticket>/link" is the link for "yes".
bool WebServer::answerLoyaltyPage(const httplib::Request& request, httplib::Response& response) {
  constexpr std::string_view folder = "/web/loyalty/";
  const std::size_t last = request.path.rfind('/');
  if (!request.path.starts_with(folder) || last < folder.size()) return false;
  std::string page = "ask.html";
  if (request.path.ends_with("/link")) {
    page = api_.linkLoyalty(request.path.substr(folder.size(), last - folder.size())) ? "linked.html"
                                                                                      : "late.html";
  }
  response.set_content(readFile(data_ / "server/web/loyalty" / page), kindOf(page));
  return true;
}

// Answers "/map/<column>,<row>" with a map tile.
bool WebServer::answerTile(const httplib::Request& request, httplib::Response& response) {
  int column = -1, row = -1, length = 0;
  if (std::sscanf(request.path.c_str(), "/map/%5d,%5d%n", &column, &row, &length) != 2) return false;
  if (length != static_cast<int>(request.path.size())) return false;
  if (column < 0 || column >= MapTiles::perSide || row < 0 || row >= MapTiles::perSide) return false;
  response.set_content(*tiles_.tile(column, row), "image/png");
  return true;
}

// Replaces a service for street-level pictures: "…?location=<latitude>,<longitude>&heading=<degrees>".
bool WebServer::answerStreetView(const httplib::Request& request, httplib::Response& response) {
  if (request.path != "/map/maps/api/streetview") return false;
  const std::string numbers = request.get_param_value("location") + ',' + request.get_param_value("heading");
  double latitude = 0, longitude = 0, heading = 0;
  if (std::sscanf(numbers.c_str(), "%lf,%lf,%lf", &latitude, &longitude, &heading) != 3 ||
      !std::isfinite(latitude + longitude + heading))
    return false;
  const std::filesystem::path file =
      data_ / "server/pictures" / (streetViewOf(latitude, longitude, heading, api_.now()) + ".png");
  if (!std::filesystem::is_regular_file(file)) return false;
  sendFile(file, request, response);
  return true;
}
