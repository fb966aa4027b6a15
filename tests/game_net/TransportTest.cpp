/*
 * Checks the way from a call to the network and back: how many calls are out at once, what a
 * request looks like, when it is tried again and how its reply is unpacked. The tests look at
 * HttpTwin's open calls to see what the client has sent, and answer them one by one. After a
 * failure the client waits three seconds of virtual time, so frames have to be run before the next
 * try appears.
 */
#include <zlib.h>

#include "game/net/api/CheckBadge.h"
#include "game/net/api/GetServers.h"
#include "game/net/api/LoadSteps.h"
#include "game/net/api/SetPassword.h"
#include "game/net/http/OrvHttpSession.h"
#include "tests/game_net/NetTest.h"

namespace {
using namespace Orvane::Net;
using namespace Orvane::Net::Api;
using engine::HttpReply;
using ErrorCode = OrvApiConst::ErrorCode;

const std::string good = R"({"Status":0,"ServerTime":1500000000,"ApiResponse":{"errorcode":0}})";

class Transport : public NetTest {
 protected:
  // Reads the oldest open call. The dash stands for a header that was not sent, to tell it from an
  // empty one.
  std::string header(const std::string& name) const {
    for (const auto& [key, value] : http.calls.at(0).request.headers)
      if (key == name) return value;
    return "-";
  }
};

TEST_F(Transport, FourCallsAtOnceAndTheCriticalFirst) {
  for (int i = 0; i < 6; ++i) send<LoadSteps>(nullptr);
  send<SetPassword>(nullptr, "secret-1");
  ASSERT_EQ(http.calls.size(), 4u);
  // One free place is enough for the critical call, though two ordinary ones were queued before
  // it.
  answer(good);
  ASSERT_EQ(http.calls.size(), 4u);
  EXPECT_EQ(http.calls.back().request.method, "PUT") << "the critical call overtakes the waiting ones";
  for (int i = 0; i < 4; ++i) answer(good);
  // Of seven calls five are answered by now, and the last two have moved up from the queue.
  EXPECT_EQ(http.calls.size(), 2u);
  for (int i = 0; i < 2; ++i) answer(good);

  for (int i = 0; i < 4; ++i) send<LoadSteps>(nullptr);
  // The four failed calls are now waiting out their three seconds. They have given up their
  // places, so the next call goes out at once.
  for (int i = 0; i < 4; ++i) answer(HttpReply{.failure = HttpReply::Failure::connection});
  send<SetPassword>(nullptr, "secret-1");
  EXPECT_EQ(http.calls.size(), 1u) << "calls that wait for their next try hold up nobody";
}

TEST_F(Transport, WritesTheCallAsTheServerReadsIt) {
  OrvApiStats::open(7, "token7", {});
  // The start is in seconds and now in milliseconds. A minute back gives the 60 in the header, and
  // a running count also keeps the RESUME log from going out first.
  OrvApiStats::play_start = now / 1000 - 60;
  send<LoadSteps>(nullptr);
  const std::string url = http.calls.at(0).request.url;
  EXPECT_TRUE(url.starts_with("https://api/users/steps?seq=")) << url;
  EXPECT_TRUE(url.ends_with("&apiparam=%7B%22ApiParam%22%3A%22%22%7D")) << url;
  EXPECT_EQ(header("Authorization"), "ORVANE: token7");
  EXPECT_EQ(header("X-Orvane-PlayTime"), "60");
  // Just the length is compared, so the test holds whatever time zone the stamp is written in.
  EXPECT_EQ(header("X-Orvane-Timestamp").size(), std::string("2017/07/14 02:40:00").size());
  answer(good);

  send<SetPassword>(nullptr, "wörd");
  EXPECT_TRUE(http.calls.at(0).request.url.starts_with("https://critical/users/passwd?seq="));
  EXPECT_EQ(http.calls.at(0).request.body, R"({"ApiParam":{"password":"wörd"}})");
}

TEST_F(Transport, AWaitingCallCanBeWithdrawn) {
  std::vector<std::shared_ptr<LoadSteps>> calls;
  // These fill the four places, so the next call has to stay in the queue, where it can still be
  // removed.
  for (int i = 0; i < 4; ++i) calls.push_back(send<LoadSteps>(nullptr));
  const auto waiting = std::make_shared<LoadSteps>(nullptr);
  const int seq = waiting->Request();
  EXPECT_TRUE(OrvHttpManager::queue().Get(seq));
  EXPECT_TRUE(OrvHttpManager::queue().RemoveQueue(seq));
  // The first removal took it out, so there is nothing left to find under this number.
  EXPECT_FALSE(OrvHttpManager::queue().RemoveQueue(seq));
  frame();
  EXPECT_FALSE(waiting->isProcessing()) << "whoever waits for it goes on";
  EXPECT_EQ(waiting->GetResponse().errorcode, ErrorCode::HTTP_ERROR_UNKOWN);
  // The freed place stays empty: four calls less one are three, and the withdrawn one does not
  // come back.
  answer(good);
  EXPECT_EQ(http.calls.size(), 3u);
}

TEST_F(Transport, ACallMayHaveANumberAndAHeaderOfItsOwn) {
  const auto component = std::make_shared<OrvHttpComponent>(OrvApiInfo::loadSteps);
  component->userRequestSeq = 7;
  // All three callbacks are filled in, since this component is used without a call object that
  // would supply them.
  component->onRead = component->onComplete = component->onError = [] {};
  EXPECT_EQ(OrvHttpManager::request(component), 7);
  EXPECT_TRUE(http.calls.at(0).request.url.find("?seq=7&") != std::string::npos);
  answer(HttpReply{.status = 200, .headers = {{"X-From", "here"}}, .body = good});
  EXPECT_EQ(component->responseHeader, (engine::HttpHeaders{{"X-From", "here"}}));

  const auto call = std::make_shared<LoadSteps>(nullptr);
  call->SetRequestHeader("X-Own", "word");
  call->Request();
  EXPECT_EQ(header("X-Own"), "word");
}

TEST_F(Transport, ASessionEndsByItself) {
  OrvHttpSession::setSessionId("s1");
  // A session lasts 1800 seconds from being set. After 1799 it is still there, and one second
  // later it is gone, although it was read in between: reading does not prolong it.
  now += 1'799'000;
  EXPECT_EQ(OrvHttpSession::getSessionId(), "s1");
  now += 1'000;
  EXPECT_EQ(OrvHttpSession::getSessionId(), "");
}

TEST_F(Transport, TriesAgainWhileThatMayHelp) {
  struct Case {
    HttpReply reply;
    int tries;
    ErrorCode code;
  };
  const Case cases[] = {
      {{.failure = HttpReply::Failure::connection}, 3, ErrorCode::HTTP_ERROR_CONNECTION},
      {{.failure = HttpReply::Failure::refused}, 1, ErrorCode::HTTP_ERROR_SERVER},
      {{.status = 204}, 3, ErrorCode::HTTP_ERROR_CONNECTION},
      {{.status = 404}, 1, ErrorCode::HTTP_ERROR_NOTFOUND},
      {{.status = 408}, 3, ErrorCode::HTTP_ERROR_TIMEOUT},
      {{.status = 503}, 1, ErrorCode::HTTP_ERROR_SERVER},
      {{.status = 200, .headers = {{"content-encoding", "gzip"}}, .body = good},
       1,
       ErrorCode::HTTP_ERROR_UNKOWN},
  };
  for (const Case& test : cases) {
    const auto call = send<SetPassword>(nullptr, "secret-1");
    const std::string url = http.calls.at(0).request.url;
    for (int i = 1; i <= test.tries; ++i) {
      ASSERT_EQ(http.calls.size(), 1u) << "try " << i << " of " << static_cast<int>(test.code);
      // The address contains the seq number, by which a server can recognise a call it has already
      // carried out.
      EXPECT_EQ(http.calls[0].request.url, url) << "every try carries the same number";
      answer(test.reply);
      // With the 33 ms of answer() this makes 2.933 s, just short of the pause of three seconds.
      // The next 0.1 s passes it, and the call goes out again if it has tries left.
      frame(2.9);
      EXPECT_TRUE(http.calls.empty());
      frame(0.1);
    }
    EXPECT_TRUE(http.calls.empty());
    EXPECT_FALSE(call->isProcessing());
    EXPECT_FALSE(call->GetResponse().success);
    EXPECT_EQ(call->GetResponse().errorcode, test.code);
  }

  const auto patient = send<LoadSteps>(nullptr);
  // Twenty rounds of a little over three seconds, far beyond the three tries of a critical call.
  for (int i = 0; i < 20; ++i) {
    answer(HttpReply{.failure = HttpReply::Failure::connection});
    frame(3);
  }
  answer(good);
  EXPECT_TRUE(patient->GetResponse().success) << "an ordinary call outlasts a minute without a network";
}

TEST_F(Transport, WaitsForTheListOfServers) {
  // Without a base address no call knows where to go, so the client first asks the server set in
  // SetUp for its list.
  OrvHttpSettings::api_url_base.clear();
  const auto patient = send<LoadSteps>(nullptr);
  const auto critical = send<SetPassword>(nullptr, "secret-1");
  ASSERT_EQ(http.calls.size(), 1u) << "the question for the list is asked once, and nothing else goes out";
  EXPECT_TRUE(http.calls[0].request.url.starts_with("https://list/api/servers?seq="));

  // The address is not text, so the list is unusable. The critical call ends with that, while the
  // ordinary one stays and has the list asked for again after three seconds.
  answer(R"({"Status":0,"ApiResponse":{"errorcode":0,"api_url_base":[]}})");
  EXPECT_EQ(critical->isProcessing(), false) << "a list that cannot be read strands nobody";
  EXPECT_TRUE(patient->isProcessing());
  frame(3);
  answer(
      R"({"Status":0,"ApiResponse":{"errorcode":0,"api_url_base":"https://new/","critical_url_base":"https://c/"}})");
  ASSERT_EQ(http.calls.size(), 1u);
  EXPECT_TRUE(http.calls[0].request.url.starts_with("https://new/users/steps?"));
}

TEST_F(Transport, UnpacksReplies) {
  // In zlib, 31 is the largest window of 15 plus 16 for a gzip header, and -15 means bare deflate
  // data without any header. The unusual capitals show that the names are compared without regard
  // to case.
  for (const auto& [name, window] : {std::pair("GZIP", 31), std::pair("Deflate", -15)}) {
    z_stream stream{};
    deflateInit2(&stream, 9, Z_DEFLATED, window, 9, Z_DEFAULT_STRATEGY);
    std::string packed(500, '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(good.data()));
    stream.avail_in = static_cast<uInt>(good.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    // The buffer was made larger than needed, and the zeros behind the packed data must not be
    // sent along.
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    const auto call = send<CheckBadge>(nullptr);
    answer(HttpReply{.status = 200, .headers = {{"content-encoding", name}}, .body = packed});
    EXPECT_TRUE(call->GetResponse().success) << name;
  }
}

}  // namespace
