// The QR code reader, and the offer wall with a stand-in for its service.
#include <SQLiteCpp/SQLiteCpp.h>
#include <ZXing/BitMatrix.h>
#include <ZXing/MultiFormatWriter.h>

#include "engine/platform/Camera.h"
#include "engine/platform/Preferences.h"
#include "game/base/OrvaneCommon.h"
#include "game/device/Plugin.h"
#include "game/device/QRReaderMenu.h"
#include "game/net/api/OrvApiStats.h"
#include "tests/HomeTest.h"

namespace {
using namespace Orvane;

// Camera::pictureFile is static and outlives the fixture, so the destructor clears it, or later
// tests would still look at this folder. Until holdUp or the test itself writes the file, there is
// only a path.
class QrReader : public HomeTest {
 protected:
  QrReader() { Camera::pictureFile = server.folder / "camera.png"; }
  ~QrReader() override { Camera::pictureFile.clear(); }

  // Holds a QR code in front of the camera: dark on a warm background, in a picture that is wider than high.
  static void holdUp(const std::wstring& text) {
    const ZXing::BitMatrix code = ZXing::MultiFormatWriter(ZXing::BarcodeFormat::QRCode)
                                      .setEncoding(ZXing::CharacterSet::UTF8)
                                      .encode(text, 300, 300);
    // The code is 300 pixels wide, so starting at column 90 centres it in the 480. Rows are filled
    // from 330 downwards: the first row of the code lands in row 330, the last in row 31.
    Texture picture(480, 360);
    picture.fill(0xffc8e0f0);
    for (int y = 0; y < code.height(); ++y)
      for (int x = 0; x < code.width(); ++x)
        if (code.get(x, y)) picture.row(330 - y)[90 + x] = 0xff402020;
    const auto png = picture.encodePng();
    // The unnamed stream closes at the end of the statement, so the whole picture is on disk when
    // holdUp returns. Opening it also empties the file, which lets one code replace another.
    std::ofstream(Camera::pictureFile) << std::string(png.begin(), png.end());
  }
};

TEST_F(QrReader, ShowsWhatACodeSays) {
  goHome();
  game().setUITransition(MENUTYPE::CAMPAIGNDETAIL, [](Object& page) { page.call("SetInit", "1"); });
  player.wait(45);
  shot("steps/campaign");
  player.tapPath("QR");
  const QRReaderMenu& page = appears("QRReaderMenu(Clone)").get<QRReaderMenu>();
  const auto& reader = page.object().get<QRCodeReader>();
  // A file that is no picture must neither stop the search nor count as a find, so the reader goes
  // on and "again" stays hidden.
  std::ofstream(Camera::pictureFile) << "no picture";
  player.wait(20);
  EXPECT_TRUE(reader.isSearching() && !page.again->active());

  // The text mixes Japanese with something that looks like a colour tag. The result must hold it
  // letter for letter, tag included.
  holdUp(L"ゴルレンへようこそ！<color=red>https://gorlen.example/event?id=1");
  player.waitFor("the code", [&] { return page.again->active(); });
  EXPECT_FALSE(reader.isSearching());
  EXPECT_EQ(page.result->text, "ゴルレンへようこそ！<color=red>https://gorlen.example/event?id=1");
  player.wait(2);
  shot("steps/qr");
  // The second code is held up before "Again" is tapped, so that the renewed search does not meet
  // the first code once more.
  holdUp(L"2");
  player.tapPath("Again");
  player.waitFor("the next code", [&] { return page.result->text == "2"; });

  player.pressBack();
  disappears("QRReaderMenu(Clone)");
  player.wait(1);  // until the page below reacts again
  EXPECT_EQ(footer().selected(), MENUTYPE::CAMPAIGNDETAIL);
  player.pressBack();
}

class OfferWall : public HomeTest {
 protected:
  struct Twin final : Plugin {
    explicit Twin(OfferWall& of) : test(of) {}
    // Questions return before the last lines and leave no trace in "heard", which therefore lists
    // orders only, in the order they came. setGUID is both stored and listed.
    Value call(std::string_view method, const Arguments& arguments) override {
      if (method == "isConnect" || method == "hasOffers" || method == "hasBanner") return test.connected;
      if (method == "getGUID") return test.user;
      if (method == "setGUID") test.user = std::get<std::string>(arguments.at(0));
      test.heard.emplace_back(method);
      return {};
    }
    OfferWall& test;
  };
  OfferWall() {
    // The hook has to be set before the title is entered, because entering it is what asks for the
    // plugin. Other plugin names get nullptr.
    Plugin::maker = [this](const std::string& name) {
      return name == "OfferWall" ? std::make_unique<Twin>(*this) : nullptr;
    };
    enter("Title");
    player.wait(15);
  }
  ~OfferWall() override { Plugin::maker = nullptr; }
  // Replies reach the game as messages to an object named "OfferWall", so a test decides when each
  // one arrives and with what result.
  static void answer(const char* operation, const char* result) {
    world().sendMessage("OfferWall", operation, result);
  }
  std::ptrdiff_t count(const char* method) const { return std::ranges::count(heard, method); }

  std::vector<std::string> heard;
  // The name the service holds for its user. getGUID reads it and setGUID overwrites it; a test
  // may preset it to play a service that remembers somebody.
  std::string user;
  bool connected = false;
  ADManager& ad = AppManager::getInstance().ad;
};

TEST_F(OfferWall, GivesUpAfterThreeMoreTries) {
  // One connect came from the title and three follow the first refusals, which makes 4. The
  // remaining refusals start nothing.
  for (int i = 0; i < 6; ++i) answer("ConnectCallBack", "5");
  EXPECT_EQ(count("connect"), 4);
  enter("Title");
  player.wait(15);
  EXPECT_EQ(count("setUp"), 1) << "a second title brings no second handler";
  // Coming back from a pause grants a fresh round of one try and three repeats, so the total grows
  // from 4 to 8.
  world().pause(true);
  world().pause(false);
  for (int i = 0; i < 6; ++i) answer("ConnectResumeCallBack", "5");
  EXPECT_EQ(count("connect"), 8);
  EXPECT_EQ(count("showBanner"), 0);
}

TEST_F(OfferWall, ShowsItsBannerReportsThePlayerAndOpensUnderHisName) {
  // Set before the answer is sent, because the game may ask isConnect while it handles that
  // answer.
  connected = true;
  user = "from the last run";
  answer("ConnectCallBack", "4");
  player.tapPath("Cache");
  player.wait(15);
  EXPECT_EQ(heard.back(), "closeBanner");
  player.tapPath("UIButtonCancel");
  player.wait(15);
  EXPECT_EQ(heard.back(), "showBanner");
  // The account is made directly at the server and its UUID put into the preferences, so that the
  // title starts as a player who already exists.
  const auto account = ask<Net::Api::CreateUser>("");
  Preferences::current().set(OrvaneCommon::UUIDPrefsKey, account.UUID);
  player.tapPath("TitleMain/Start");
  arriveAt("Download");
  player.wait(2);
  // The server is using the same database, so it is opened for reading only and waits up to 5000
  // ms for a lock to go.
  SQLite::Database state(server.folder / "state", SQLite::OPEN_READONLY, 5000);
  EXPECT_EQ(state.execAndGet("SELECT account FROM relations WHERE kind = 'offerwall'").getString(),
            "from the last run");

  int opened = 0;
  // With a foreign name in the service, the first viewOffer has to hand over the player's name and
  // hold its callback back until GUIDCallBack. The second finds the name in place and opens at
  // once, so both callbacks have run by then.
  user = "somebody else";
  ASSERT_TRUE(ad.viewOffer([&] { ++opened; }));
  EXPECT_EQ(opened, 0) << "not before the service knows who plays";
  answer("GUIDCallBack", "4");
  EXPECT_EQ(user, Net::Api::OrvApiStats::encodedUserIDforOfferWall());
  ASSERT_TRUE(ad.viewOffer([&] { ++opened; }));
  EXPECT_EQ(opened, 2);
  EXPECT_EQ(count("showOffers"), 2);
  ad.closeOffer();
  EXPECT_EQ(heard.back(), "closeOffers");

  // Two reports are made but only one answer is sent. Each callback still runs exactly once, and
  // the refusal comes before the success.
  std::vector<bool> results;
  for (int i = 0; i < 2; ++i)
    ad.commitAchieve(ADManager::LEVELUP, [&](bool accepted) { results.push_back(accepted); });
  answer("commitAchieveCallBack", "0");
  EXPECT_EQ(results, (std::vector{false, true}));
}

}  // namespace
