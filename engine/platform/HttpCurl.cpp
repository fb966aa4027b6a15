/*
 * Carries HTTP requests on a single background thread with libcurl's multi interface. A request is
 * wrapped in a Transfer, queued under a mutex, and picked up by the thread, which gives it a curl
 * handle, drives it and hands the reply to its callback. The queue and the stop flag are what
 * callers and the thread share under the mutex; the running transfers belong to the thread until
 * it has been joined. Callbacks run on that same thread, so a slow one holds up the other
 * requests.
 */
#include "engine/platform/HttpCurl.h"

#include <curl/curl.h>
#include <spdlog/spdlog.h>

#include <algorithm>
#include <array>
#include <mutex>
#include <stdexcept>
#include <thread>

namespace engine {
namespace {

// The four-iterator form of std::equal also compares the lengths, so a prefix does not match. The
// casts are needed because std::tolower is undefined for negative char values.
bool sameWithoutCase(std::string_view a, std::string_view b) {
  return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](char x, char y) {
    return std::tolower(static_cast<unsigned char>(x)) == std::tolower(static_cast<unsigned char>(y));
  });
}

// A running request.
struct Transfer {
  // libcurl keeps plain pointers into this object (body, error buffer, header list and the object
  // itself), so it lives on the heap and must not be moved or freed while its handle is in use.
  HttpRequest request;
  Http::Done done;
  HttpReply reply;
  std::array<char, CURL_ERROR_SIZE> reason{};  // of a failure, in detail
  std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> handle{nullptr, curl_easy_cleanup};
  std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers{nullptr, curl_slist_free_all};
};

// Collects the reply's body. A file may take any time, so an endless one is stopped by its size.
std::size_t takeBody(const char* bytes, std::size_t, std::size_t count, void* transfer) {
  constexpr std::size_t largestReply = 64 << 20;
  std::string& body = static_cast<Transfer*>(transfer)->reply.body;
  // Returning less than `count` makes libcurl abort the transfer with a write error, which
  // failureOf() turns into `refused`. The limit is 64 << 20 = 67,108,864 bytes, counted as they
  // arrive, before any decompression.
  if (body.size() + count > largestReply) return 0;
  body.append(bytes, count);
  return count;
}

// libcurl calls this once for each header line, line end included. "Content-Type: text/html\r\n"
// is trimmed, split at the colon at index 12, and its value starts at index 14. Lines without a
// colon, such as the empty last one, are accepted but not kept.
std::size_t takeHeader(const char* bytes, std::size_t, std::size_t count, void* transfer) {
  std::string_view line(bytes, count);
  HttpHeaders& headers = static_cast<Transfer*>(transfer)->reply.headers;
  if (line.starts_with("HTTP/")) headers.clear();  // an interim reply came before this one
  while (!line.empty() && (line.back() == '\r' || line.back() == '\n' || line.back() == ' '))
    line.remove_suffix(1);
  const std::size_t colon = line.find(':');
  if (colon == line.npos) return count;
  // For a header without a value, such as "X-Empty:", the search finds nothing and returns npos;
  // the minimum turns that into the line's length, so the value becomes an empty text instead of
  // an out-of-range error.
  const std::size_t value = std::min(line.find_first_not_of(' ', colon + 1), line.size());
  headers.emplace_back(line.substr(0, colon), line.substr(value));
  return count;
}

// Sorts by whether a retry makes sense. Only the listed codes count as connection trouble;
// anything else, such as a failed certificate check, too many redirects or a body over the limit,
// ends up as `refused`.
HttpReply::Failure failureOf(CURLcode code) {
  switch (code) {
    case CURLE_OK:
      return HttpReply::Failure::none;
    case CURLE_COULDNT_RESOLVE_PROXY:
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_CONNECT:
    case CURLE_OPERATION_TIMEDOUT:
    case CURLE_SSL_CONNECT_ERROR:  // also when the connection breaks during the TLS handshake
    case CURLE_SEND_ERROR:
    case CURLE_RECV_ERROR:
    case CURLE_GOT_NOTHING:
    case CURLE_PARTIAL_FILE:
      return HttpReply::Failure::connection;
    default:
      return HttpReply::Failure::refused;
  }
}

}  // namespace

// Returns the first match when a header occurs more than once. The pointer leads into this reply
// and is valid only while its headers stay unchanged.
const std::string* HttpReply::findHeader(std::string_view name) const {
  for (const auto& header : headers)
    if (sameWithoutCase(header.first, name)) return &header.second;
  return nullptr;
}

// Looks at repeated headers too, unlike findHeader(). The whole value must match: "gzip, br" is
// not "gzip".
bool HttpReply::hasHeader(std::string_view name, std::string_view value) const {
  return std::any_of(headers.begin(), headers.end(), [&](const auto& header) {
    return sameWithoutCase(header.first, name) && sameWithoutCase(header.second, value);
  });
}

class HttpCurl::Engine {
 public:
  explicit Engine(std::string trust) : trust_(std::move(trust)) {
    // A static, so that libcurl's global setup runs once per process, however many engines are
    // created.
    static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    multi_ = curl_multi_init();
    share_ = curl_share_init();
    if (started != CURLE_OK || !multi_ || !share_) throw std::runtime_error("libcurl does not start");
    // Every request opens a new connection, but reusing the TLS session shortens the handshake.
    curl_share_setopt(share_, CURLSHOPT_SHARE, CURL_LOCK_DATA_SSL_SESSION);
    // Started last, because run() uses the multi handle at once and start() needs the share.
    thread_ = std::thread([this] { run(); });
  }

  // The order matters: the thread must have ended before its transfers are touched, handles leave
  // the multi handle before they are freed, and the share goes last because libcurl won't free it
  // while a handle still uses it. Callbacks of dropped requests are not called. Must not run
  // inside a callback, since the thread can't join itself.
  ~Engine() {
    {
      const std::lock_guard lock(mutex_);
      stopping_ = true;
    }
    curl_multi_wakeup(multi_);
    thread_.join();
    for (const auto& transfer : running_) curl_multi_remove_handle(multi_, transfer->handle.get());
    running_.clear();
    curl_multi_cleanup(multi_);
    curl_share_cleanup(share_);
  }

  void send(std::unique_ptr<Transfer> transfer) {
    {
      const std::lock_guard lock(mutex_);
      fresh_.push_back(std::move(transfer));
    }
    // Ends the thread's poll early. A wakeup sent just before the poll begins is not lost: that
    // poll then returns at once.
    curl_multi_wakeup(multi_);
  }

 private:
  void run() {
    while (true) {
      std::vector<std::unique_ptr<Transfer>> fresh;
      {
        const std::lock_guard lock(mutex_);
        if (stopping_) return;
        // Takes the whole queue in one swap, so the lock is free while transfers start and
        // callbacks run. A callback may therefore call send() without a deadlock.
        fresh.swap(fresh_);
      }
      for (auto& transfer : fresh) start(std::move(transfer));
      int running = 0, messages = 0;
      curl_multi_perform(multi_, &running);
      while (const CURLMsg* message = curl_multi_info_read(multi_, &messages))
        if (message->msg == CURLMSG_DONE) finish(message->easy_handle, message->data.result);
      curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
    }
  }

  void start(std::unique_ptr<Transfer> transfer) {
    const HttpRequest& request = transfer->request;
    CURL* const handle = curl_easy_init();
    transfer->handle.reset(handle);
    if (!handle) {
      transfer->reply.failure = HttpReply::Failure::refused;
      return report(*transfer);
    }
    // Appending returns the head of the list, which may be new, so ownership goes to libcurl and
    // comes back with each entry.
    for (const auto& [name, value] : request.headers)
      transfer->headers.reset(curl_slist_append(transfer->headers.release(), (name + ": " + value).c_str()));
    const bool hasBody = request.method == "POST" || request.method == "PUT";
    // Without this, larger bodies wait for a "100 Continue" that few servers send.
    if (hasBody) transfer->headers.reset(curl_slist_append(transfer->headers.release(), "Expect:"));

    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, transfer->reason.data());
    curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_PROXY, "");
    // Keeps libcurl from using signals for timeouts, which don't work well in a program with
    // several threads.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    const bool isLarge = request.isLarge || request.isFile;
    // An ordinary request has one limit for everything. For a large one the limit covers
    // connecting, and afterwards the transfer fails only when it stays below 1 byte a second for
    // the time set below.
    curl_easy_setopt(handle, isLarge ? CURLOPT_CONNECTTIMEOUT_MS : CURLOPT_TIMEOUT_MS,
                     static_cast<long>(request.timeout));
    if (isLarge) {
      curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
      // Whole seconds: 3000 ms give 3, while 500 ms would give 0, which switches the check off,
      // hence the minimum of 1.
      curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, std::max(1L, request.timeout / 1000L));
    }
    if (request.isFile) {
      curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
      curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
      curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    }
    curl_easy_setopt(handle, CURLOPT_FRESH_CONNECT, 1L);
    curl_easy_setopt(handle, CURLOPT_FORBID_REUSE, 1L);
    curl_easy_setopt(handle, CURLOPT_HTTP_VERSION, CURL_HTTP_VERSION_1_1);
    curl_easy_setopt(handle, CURLOPT_SHARE, share_);
    // The TLS handshake offers a key for the first curve in this list. The library's own list may begin with
    // the slowest.
    curl_easy_setopt(handle, CURLOPT_SSL_EC_CURVES, "X25519:P-256:P-384");
    if (!trust_.empty()) curl_easy_setopt(handle, CURLOPT_CAINFO, trust_.c_str());
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer->headers.get());
    curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, request.method.c_str());
    if (hasBody) {
      // The explicit size lets a body contain zero bytes. libcurl does not copy POSTFIELDS, so the
      // text must stay in the transfer. POSTFIELDS alone would mean POST; the custom request above
      // makes it a PUT where needed.
      curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
      curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request.body.c_str());
    }
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, takeBody);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, transfer.get());
    curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, takeHeader);
    curl_easy_setopt(handle, CURLOPT_HEADERDATA, transfer.get());
    curl_multi_add_handle(multi_, handle);
    running_.push_back(std::move(transfer));
  }

  void finish(CURL* handle, CURLcode result) {
    const auto at = std::find_if(running_.begin(), running_.end(),
                                 [handle](const auto& transfer) { return transfer->handle.get() == handle; });
    // Taken out of the list first, so that the transfer and its handle live until the end of this
    // method, after the callback.
    const std::unique_ptr<Transfer> transfer = std::move(*at);
    running_.erase(at);
    curl_multi_remove_handle(multi_, handle);

    HttpReply& reply = transfer->reply;
    reply.failure = failureOf(result);
    // Any complete HTTP answer counts as success here, so a 404 arrives with `Failure::none` and
    // status 404.
    if (reply.failure == HttpReply::Failure::none) {
      long status = 0;
      curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
      reply.status = static_cast<int>(status);
    } else {
      const std::string& url = transfer->request.url;  // without the query, which may hold secrets
      spdlog::info("{} {}: {}", transfer->request.method, url.substr(0, url.find('?')),
                   curl_easy_strerror(result));
      // A handshake that the line breaks off fails with the same code, but without an error of the TLS library.
      const bool refusedByTls =
          result == CURLE_SSL_CONNECT_ERROR &&
          std::string_view(transfer->reason.data()).find("error:") != std::string_view::npos;
      if (!trust_.empty() && (refusedByTls || result == CURLE_PEER_FAILED_VERIFICATION))
        spdlog::warn("perhaps {} is not the certificate of this server", trust_);
    }
    report(*transfer);
  }

  // An exception leaving the thread's function would end the program, so it is logged instead.
  // This also covers an empty `done`, which throws std::bad_function_call.
  static void report(Transfer& transfer) {
    try {
      transfer.done(std::move(transfer.reply));
    } catch (const std::exception& error) {
      spdlog::error("taking a reply: {}", error.what());
    }
  }

  const std::string trust_;
  CURLM* multi_ = nullptr;
  CURLSH* share_ = nullptr;
  std::vector<std::unique_ptr<Transfer>> running_;  // used by the thread only

  std::mutex mutex_;
  std::vector<std::unique_ptr<Transfer>> fresh_;
  bool stopping_ = false;
  std::thread thread_;
};

HttpCurl::HttpCurl(std::string trust) : engine_(std::make_unique<Engine>(std::move(trust))) {}
HttpCurl::~HttpCurl() = default;

void HttpCurl::send(HttpRequest request, Done done) {
  auto transfer = std::make_unique<Transfer>();
  transfer->request = std::move(request);
  transfer->done = std::move(done);
  engine_->send(std::move(transfer));
}

}  // namespace engine
