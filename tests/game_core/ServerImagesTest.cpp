/*
 * Checks which pictures from the server LoadManager keeps and which it loads again. The fixture
 * replaces the download with a lookup in `files` and counts each one, so asksFor() can tell by the
 * counter whether a picture came from memory.
 */
#include "game/core/LoadManager.h"
#include "game/net/http/OrvHttpManager.h"
#include "tests/GameTest.h"

using namespace Orvane;

namespace {

class ServerImages : public GameTest {
 protected:
  ServerImages() {
    Net::OrvHttpSettings::web_url_base = "https://server/web/";
    LoadManager::setDownload([this](const std::string& url, const LoadManager::onDownload& done) {
      ++downloads;
      const std::string bytes = files.contains(url) ? files[url] : "";
      // Posted instead of called, so the answer comes on a later frame. The copies are needed
      // because the text and the callback must outlast this call.
      Net::OrvHttpManager::dispatcher().post([=] { done(bytes, bytes.empty() ? "status 404" : ""); });
    });
  }
  // The address is static and would otherwise stay set for later tests.
  ~ServerImages() override { Net::OrvHttpSettings::web_url_base.clear(); }

  // A small picture in a file of any size.
  static std::string picture(std::size_t bytes = 0) {
    const auto png = Texture(20, 20).encodePng();
    // Zero bytes behind the picture add to its size and leave it readable.
    return std::string(png.begin(), png.end()) + std::string(bytes, '\0');
  }
  // Whether the picture had to be downloaded.
  bool asksFor(const std::string& url) {
    const int before = downloads;
    std::optional<LoadServerImageState> answer;
    LoadManager::LoadServerImage(url, [&answer](const LoadServerImageState& state) { answer = state; });
    EXPECT_FALSE(answer) << "the answer comes on a later frame";
    player.waitFor("the picture", [&answer] { return answer.has_value(); });
    // Tells pictures from other answers by length: a missing file has 0 bytes and "<html>" has 6,
    // while an encoded picture is longer than 50.
    EXPECT_EQ(answer->m_success, files[url].size() > 50) << url;
    EXPECT_EQ(answer->m_size, files[url].size());
    return downloads > before;
  }

  const std::string folder = "https://server/web/_/img_src/";
  std::map<std::string, std::string> files;
  int downloads = 0;
};

}  // namespace

TEST_F(ServerImages, AreLoadedOnceUntilTheNextLogin) {
  const std::string banner = folder + "banner/start.png", face = "https://elsewhere/face.png";
  EXPECT_TRUE(asksFor(banner)) << "a missing picture";
  files[banner] = "<html>";
  EXPECT_TRUE(asksFor(banner)) << "a failure is not kept";
  files[banner] = files[face] = picture();
  EXPECT_TRUE(asksFor(banner)) << "what is no picture is not kept";
  EXPECT_FALSE(asksFor(banner));
  EXPECT_TRUE(asksFor(face));
  EXPECT_TRUE(asksFor(face)) << "nobody tells when others change theirs";
  LoadManager::forgetServerImages();
  EXPECT_TRUE(asksFor(banner));
}

TEST_F(ServerImages, TakeNoMoreThanTheirRoom) {
  const std::string first = folder + "1", second = folder + "2", huge = folder + "3", small = folder + "4";
  // The map is walked in the order of its keys: first, second, huge, small. The first is then the
  // oldest and has to make way, while the huge one is never kept and so is downloaded each time.
  files = {
      {first, picture(5 << 20)}, {second, picture(5 << 20)}, {huge, picture(9 << 20)}, {small, picture()}};
  for (const auto& [url, file] : files) EXPECT_TRUE(asksFor(url)) << file.size();
  EXPECT_FALSE(asksFor(small)) << "a picture without room drives nothing out";
  EXPECT_TRUE(asksFor(huge));
  EXPECT_FALSE(asksFor(second));
  EXPECT_TRUE(asksFor(first)) << "the one unused for longest has gone";
}
