/*
 * Follows single calls from sending to their end: when a call counts as successful, who gets to
 * hear of it, on which thread it is let go, and what else a reply brings along, such as events and
 * the server's time. A test sends a call, answers it through the fixture and looks at the response
 * or at shared state such as OrvApiStats. That state decides whether further calls go out by
 * themselves, so tests that need a login set it up before they send.
 */
#include "game/base/Util.h"
#include "game/net/api/CheckBadge.h"
#include "game/net/api/CreateUser.h"
#include "game/net/api/GetInquiryCode.h"
#include "game/net/api/LoadUser.h"
#include "game/net/api/SendMovingLog.h"
#include "game/net/api/SetRelationID.h"
#include "tests/game_net/NetTest.h"

namespace {
using namespace Orvane;
using namespace Orvane::Net::Api;
using Events = CommonEventInfo;
using ErrorCode = OrvApiConst::ErrorCode;

class Request : public NetTest {
 protected:
  // Sends one call and answers it at once. The reply goes to the oldest open call, so no other may
  // be under way. The callback must have run exactly once by the time this returns, whether the
  // reply was good or bad.
  template <class Call, class... Arguments>
  typename Call::Response outcome(const std::string& reply, Arguments... arguments) {
    int called = 0;
    const auto call = send<Call>([&called](const auto&) { ++called; }, arguments...);
    answer(reply);
    EXPECT_FALSE(call->isProcessing());
    EXPECT_EQ(called, 1);
    return call->GetResponse();
  }
};

TEST_F(Request, TellsSuccessByTheCallsOwnRule) {
  const auto byCode = [this](const char* reply) { return outcome<CheckBadge>(reply); };
  // An inner errorcode of 0 is enough for this call, and the outer Status of 1 does not spoil it.
  // If the inner code is missing, a Status of 0 does not make it a success.
  EXPECT_TRUE(byCode(R"({"Status":1,"ApiResponse":{"errorcode":0}})").success);
  EXPECT_EQ(byCode(R"({"Status":0,"ApiResponse":{}})").errorcode, ErrorCode::UNKOWN);
  EXPECT_EQ(byCode("<html>").errorcode, ErrorCode::UNKOWN);
  const auto refused = byCode(R"({"Status":7000,"ApiResponse":{"errorcode":5,"message":"だめ"}})");
  EXPECT_EQ(static_cast<int>(refused.errorcode), 7000) << "the envelope's status counts, not the inner code";
  EXPECT_EQ(refused.message, "だめ");

  // This call goes by whether its data can be read: with a user_id it succeeds despite errorcode
  // 5, and without one it fails despite errorcode 0.
  const auto byReading = [this](const char* reply) {
    return outcome<SetRelationID>(reply, "twitter", "1", std::vector<std::string>(), false);
  };
  EXPECT_TRUE(byReading(R"({"Status":0,"ApiResponse":{"errorcode":5,"user_id":3}})").success);
  EXPECT_FALSE(byReading(R"({"Status":0,"ApiResponse":{"errorcode":0}})").success);

  // Here both are needed, the errorcode 0 and the inquiry code.
  const auto both = [this](const char* reply) { return outcome<GetInquiryCode>(reply); };
  EXPECT_TRUE(both(R"({"Status":0,"ApiResponse":{"errorcode":0,"inquiry_code":"A-1"}})").success);
  EXPECT_FALSE(both(R"({"Status":0,"ApiResponse":{"errorcode":5,"inquiry_code":"A-1"}})").success);
  EXPECT_FALSE(both(R"({"Status":0,"ApiResponse":{"errorcode":0}})").success);
}

TEST_F(Request, LeavesFatalRefusalsToTheApplication) {
  std::vector<std::pair<int, bool>> asked;
  bool takesOver = true;
  // By returning true the application takes the refusal over, and the call's own callback is then
  // not run. With false the callback runs as for an ordinary error. Either way the call ends and
  // keeps its error code.
  OrvApiHost::checkFatalError = [&](ErrorCode code, bool fatal) {
    asked.emplace_back(static_cast<int>(code), fatal);
    return takesOver;
  };
  int called = 0;
  const auto refuse = [&](bool process) {
    OrvApiStats::open(7, "token7", {});
    // Any start other than -1 will do. With -1 and a login, a RESUME log would go out first and
    // receive the answer meant for the call.
    OrvApiStats::play_start = 0;
    const auto call = std::make_shared<CheckBadge>([&called](const auto&) { ++called; });
    // The setting has to be made before Request(), so the call is built by hand here instead of
    // through send(). The hook gets it as its second argument.
    call->SetFatalErrorProcess(process);
    call->Request();
    answer(R"({"Status":209921,"ApiResponse":{}})");
    EXPECT_FALSE(call->isProcessing());
    EXPECT_EQ(call->GetResponse().errorcode, ErrorCode::API_ERROR_INVALID_TOKEN);
    return OrvApiStats::isLoggedIn();
  };
  EXPECT_FALSE(refuse(true)) << "the session is over";
  EXPECT_EQ(called, 0);
  takesOver = false;
  EXPECT_TRUE(refuse(false));
  EXPECT_EQ(called, 1);
  EXPECT_EQ(asked, (std::vector<std::pair<int, bool>>{{209921, true}, {209921, false}}));
}

TEST_F(Request, OutlivesItsSenderAndItsCallbacksFaults) {
  // The test holds the call only weakly, so until the reply comes it lives through the client
  // alone. The exception must neither escape from the frame nor keep the call from being ended and
  // released.
  std::weak_ptr<CheckBadge> call =
      send<CheckBadge>([](const auto&) { throw std::runtime_error("the screen has gone"); });
  ASSERT_FALSE(call.expired());
  const auto held = call.lock();
  answer(R"({"Status":0,"ApiResponse":{"errorcode":0}})");
  EXPECT_FALSE(held->isProcessing());
  EXPECT_EQ(held.use_count(), 1) << "nothing else keeps it";
}

// What a callback holds may belong to the scene, so it must not be left to the HTTP thread.
TEST_F(Request, EndsOnTheFrameThread) {
  const std::weak_ptr<CheckBadge> call = send<CheckBadge>(nullptr);
  // Taken out of the list by hand, because answer() would run a frame and drop the callback. Here
  // the callback lives on past the frame, as it may on an HTTP thread, and must no longer hold the
  // call by then.
  const HttpTwin::Call underWay = std::move(http.calls.at(0));
  underWay.done({.status = 200, .body = R"({"Status":0,"ApiResponse":{"errorcode":0}})"});
  // The reply alone does not finish the call, which waits for the next frame.
  EXPECT_FALSE(call.expired());
  frame();
  EXPECT_TRUE(call.expired()) << "the HTTP thread still has it";
}

TEST_F(Request, RepliesCarryTheServersEvents) {
  Events& events = game().commonEventInfo;
  std::vector<std::int64_t> presents;
  events.setCommonEventCallBack(Events::fNewPresent, [&](Events::Flags, std::int64_t value, const auto&) {
    presents.push_back(value);
  });
  const auto reply = [this](const std::string& info) {
    outcome<CheckBadge>(R"({"Status":0,"ApiResponse":{"errorcode":0},"AdditionalInfo":{)" + info + "}}");
    frame();
  };
  // The numbers arrive as text. Maintenance has the value 0 and still counts as present, so
  // presence cannot be told from the value.
  reply(
      R"("NOTICE_NEW_PRESENT_EXISTS":"3","NOTICE_SERVER_IN_MAINTENANCE":"0","NOTICE_SERVER_IN_MAINTENANCE_INFO":"朝まで")");
  EXPECT_EQ(events.getFlag(Events::fNewPresent), 3);
  EXPECT_TRUE(events.checkFlag(Events::sTitle)) << "an event of value 0 is there";
  EXPECT_EQ(events.getInfo(Events::fMaintenance), "朝まで");
  // Each reply starts the events afresh, so the 3 from before is gone. What was read ahead of the
  // bad value stays, and what comes after it is lost.
  reply(R"("NOTICE_GACHA_DRAWABLE":"1","NOTICE_FRIEND_REQUEST":"many","NOTICE_NEW_PRESENT_EXISTS":"2")");
  EXPECT_TRUE(events.checkFlag(Events::fDrawableGacha));
  EXPECT_FALSE(events.checkFlag(Events::fNewPresent)) << "reading ends at a value that is no number";
  // The event is back with the value 2, but its callback was used up by the first one.
  reply(R"("NOTICE_NEW_PRESENT_EXISTS":"2")");
  EXPECT_EQ(presents, std::vector<std::int64_t>{3}) << "called back once";
}

TEST_F(Request, FollowsTheServersClock) {
  const auto call = [this](double seconds, bool retried) {
    // The reply bears the time of the middle of a two-second call, one second before its end, on a
    // clock that is 30 seconds ahead. Adding half the duration gives end + 30, hence a difference
    // of 30.
    const std::int64_t end = now + static_cast<std::int64_t>(seconds * 1000);
    send<CheckBadge>(nullptr);
    if (retried) answer(engine::HttpReply{.failure = engine::HttpReply::Failure::connection});
    // A failed call waits three seconds before its next try, so this frame sends it again. The
    // time in its reply fits a call of 50 seconds, and using it would shift the result by more
    // than 40 seconds.
    frame(retried ? 3 : seconds);
    answer(R"({"ApiResponse":{"errorcode":0},"Status":0,"ServerTime":)" +
           std::to_string(end / 1000 - 1 + 30) + "}");
    return Util::TimeBaseDelta.load();
  };
  EXPECT_EQ(call(2, false), 30) << "half of the call's two seconds is the way back";
  now += 100'000;
  EXPECT_EQ(call(50, true), 30) << "a reply to a second try says nothing about the clock";
}

// One CreateUser covers two requests: the account first, then a login with the uuid just received.
// The caller sees a single call that succeeds only if both do. An account number of 0 counts as no
// account, and the login is not tried.
TEST_F(Request, CreatesAnAccountAndLogsIn) {
  const std::string made = R"({"Status":0,"ApiResponse":{"errorcode":0,"user_id":12,"uuid":"u-12"}})";
  for (const bool works : {true, false}) {
    OrvApiStats::clear();
    const auto call = send<CreateUser>(nullptr, "");
    answer(made);
    ASSERT_EQ(http.calls.size(), 1u);
    EXPECT_EQ(http.calls[0].request.body, R"({"ApiParam":{"UUID":"u-12"}})");
    EXPECT_TRUE(call->isProcessing()) << "not ready before the login";
    answer(
        works
            ? R"({"Status":0,"ApiResponse":{"errorcode":0,"user_id":12,"token":"t","encoded_user_id":["e"]}})"
            : R"({"Status":502,"ApiResponse":{}})");
    EXPECT_FALSE(call->isProcessing());
    EXPECT_EQ(call->GetResponse().success, works);
    EXPECT_EQ(OrvApiStats::isLoggedIn(), works);
  }
  EXPECT_FALSE(outcome<CreateUser>(R"({"Status":0,"ApiResponse":{"errorcode":0,"user_id":0,"uuid":"u"}})", "")
                   .success);
  EXPECT_TRUE(http.calls.empty()) << "no login without an account";
}

TEST_F(Request, CountsTheTimeInPlay) {
  ActionLog::Send("RESUME");
  EXPECT_TRUE(http.calls.empty()) << "nobody is logged in";
  OrvApiStats::open(7, "token7", {});
  OrvApiStats::play_start = -1;
  // The first call after the login finds no running play time, so it starts the count and sends a
  // RESUME log ahead of itself.
  send<CheckBadge>(nullptr);
  ASSERT_EQ(http.calls.size(), 2u);
  EXPECT_EQ(http.calls[0].request.body, R"({"ApiParam":{"message":"RESUME","info1":null,"info2":null}})");
  frame(90);
  EXPECT_EQ(OrvApiStats::playTime(), 90);
  ActionLog::Send("SUSPEND", "MyPage");
  // Sending SUSPEND ends the count, and -1 marks that none is running.
  EXPECT_EQ(OrvApiStats::play_start, -1);
}

TEST_F(Request, WritesPlacesWithAPoint) {
  send<SendMovingLog>(nullptr, 35.5, 139.25);
  EXPECT_TRUE(http.calls.at(0).request.url.starts_with("https://critical/logs/@35.5,139.25/moving?"));
}

TEST_F(Request, ABrokenPlayerIsNoPlayer) {
  // One entry that is no number makes the whole reply fail, so that no half-read player gets into
  // the game.
  EXPECT_FALSE(
      outcome<LoadUser>(R"({"Status":0,"ApiResponse":{"errorcode":0,"trophy":["12","x"]}})").success);
  const auto player = outcome<LoadUser>(
      R"({"Status":0,"ApiResponse":{"errorcode":0,"trophy":["12"],"nest_my_record":{"2":{"3":[{"score":41}],"5":null}}}})");
  EXPECT_TRUE(player.success);
  EXPECT_EQ(player.trophy, std::vector<std::int64_t>{12});
  EXPECT_EQ(player.nest_my_record.at(12).at(3).at(0).score, 41);
}

}  // namespace
