/*
 * Checks the page view from loading to painting, with a map of addresses standing in for the web.
 * The fixture puts its own function into the static fetch hook, which notes what was asked and
 * answers at once from `pages`, `moved` or with a 404; a style sheet can be held back to be
 * answered later. The view's results and messages are gathered in lists that the tests compare.
 * Links are found by tapping across the shown page, so layout, hit testing and navigation are
 * tried together.
 */
#include "engine/web/PageView.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>

#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/ui/ScriptedPlayer.h"
#include "engine/ui/Ui.h"

namespace engine {
namespace {

// Holds what the tests look for: a style sheet and a picture to fetch, a link with the game's
// scheme, a link to a second page, a tall gap that makes it scroll and an anchor behind that gap.
constexpr const char* notice = R"(<html><head><link rel="stylesheet" href="/game.css"></head><body>
<h1>ハロウィンイベント開催！</h1>
<p class="lead">期間中、地図に「かぼちゃの巣」があらわれます。倒すと<b>限定バッジ</b>が手に入ります。（おひとり様一日五回まで）</p>
<h2>開催期間</h2>
<table><tr><th>開始</th><td>10月20日 15:00</td></tr><tr><th>終了</th><td>10月31日 23:59</td></tr></table>
<ul><li>巣は公園や駅のまわりに多く出ます。</li><li>合言葉は<a href="gorlen://move?to=shop&amp;type=%E3%83%A1dia">お店</a>で。</li></ul>
<p><img src="badge.png" width="96" height="96"></p>
<p><a class="button" id="more" href="more.html">くわしく見る</a></p>
<div style="height: 900px"></div><p id="end">おわり</p></body></html>)";

constexpr const char* style = R"(body { background: #fff8ea; }
h1 { background: #f2a03d; color: #ffffff; border-radius: 12px; padding: 8px 14px; }
th { background: #f7e3c0; } td, th { border: 1px solid #d9c3a0; }
.lead { border: 2px solid #f2a03d; border-radius: 10px; padding: 10px; }
.button { display: inline-block; background: #5aa05a; color: #ffffff; border-radius: 20px; padding: 6px 26px;
  text-decoration: none; })";

struct Web : testing::Test {
  Web() {
    // The order matters: a late style sheet is only stored, a moved address answers with its
    // target, and the rest comes from `pages`. The answer is given before fetch returns, so load()
    // can finish within its own call.
    PageView::fetch = [this](const std::string& address, const PageView::Answer& answer) {
      asked.push_back(address);
      if (late && address.ends_with(".css")) return static_cast<void>(waiting = answer);
      if (moved.contains(address)) return answer({false, "", "302", moved.at(address)});
      const auto page = pages.find(address);
      answer(page == pages.end() ? PageView::Reply{false, "", "404"}
                                 : PageView::Reply{true, page->second, ""});
    };
    view.object().setSizeDelta({500, 700});
    // Links with this scheme become messages to the game instead of pages to load.
    view.addScheme("gorlen");
    view.onLoaded.add([this](bool ok, const std::string& error) { loads.push_back(ok ? "ok" : error); });
    view.onMessage.add([this](const PageView::Message& message) { messages.push_back(message); });
    world.onFault = [](const std::string& fault) { ADD_FAILURE() << fault; };
  }
  // Both hooks are static and hold references into this test, so they must not outlive it.
  ~Web() override { PageView::fetch = nullptr, PageView::post = nullptr; }

  // Taps the page row by row until `done` is true, to find a link.
  bool tapUntil(const std::function<bool()>& done) {
    // The view is 500 by 700 around the middle, so these points stay just within it. Any tap may
    // follow a link, which is why `done` is asked after each one.
    for (float y = 340; y > -340; y -= 12)
      for (float x = -230; x < 230; x += 24) {
        player.tapAt({x, y});
        if (done()) return true;
      }
    return false;
  }

  // The keys are full addresses, so relative links are found only if the view resolves them
  // against the page.
  std::map<std::string, std::string> pages = {{"https://game.test/news/index.html", notice},
                                              {"https://game.test/game.css", style},
                                              {"https://game.test/news/more.html", "<p>二ページ目</p>"}};
  std::map<std::string, std::string> moved;
  std::vector<std::string> asked, loads;
  std::vector<PageView::Message> messages;
  bool late = false;
  PageView::Answer waiting;
  Input device;
  World world;
  Ui ui{world};
  // Needs the world above it, so the order of these members matters.
  PageView& view = world.create("Web").add<PageView>();
  ScriptedPlayer player{[this] { world.step(1 / 30.f); }};
};

TEST_F(Web, SurvivesAPageNestedWithoutEnd) {
  for (const int depth : {15000, 200000}) {
    // The reference is to the same entry in both rounds, so the second page is 15000 + 200000
    // deep.
    std::string& page = pages["https://game.test/deep.html"];
    for (int i = 0; i < depth; ++i) page += "<span>";
    view.load("https://game.test/deep.html");
    player.wait(3);
  }
  // Both loads must come to an end; whether they succeed is left open.
  EXPECT_EQ(loads.size(), 2u);
}

TEST_F(Web, LoadsWithItsStylesAndTellsIt) {
  late = true;
  view.load("https://game.test/news/index.html");
  EXPECT_TRUE(loads.empty());  // the page must not show before its style sheet is there
  // Gives the held answer now, and the load completes within this call.
  waiting({true, style, ""});
  EXPECT_EQ(loads, std::vector<std::string>{"ok"});
  // A leading slash starts at the host's root and the picture stands beside the page. That the
  // picture is not found doesn't spoil the load.
  EXPECT_EQ(asked,
            (std::vector<std::string>{"https://game.test/news/index.html", "https://game.test/game.css",
                                      "https://game.test/news/badge.png"}));
  // Loading alone doesn't open the view.
  EXPECT_FALSE(view.shown());
  view.load("https://game.test/none.html");
  EXPECT_EQ(loads.back(), "404");
}

TEST_F(Web, LinksHistoryAndMessages) {
  view.load("https://game.test/news/index.html");
  view.show();
  player.wait(2);
  ASSERT_TRUE(tapUntil([&] { return !messages.empty(); }));
  EXPECT_EQ(messages[0].scheme, "gorlen");
  EXPECT_EQ(messages[0].path, "move");
  EXPECT_EQ(messages[0].arguments.at("to"), "shop");
  // The page writes & as an entity and one letter as percent-coded UTF-8; both must be undone.
  EXPECT_EQ(messages[0].arguments.at("type"), "メdia");
  player.drag({0, -100}, {0, 50}, 30);
  // Lets the page come to rest, so that the position noted next is still the one to return to.
  player.wait(60);
  const float scrolled = view.content->anchoredPosition().y;
  EXPECT_GT(scrolled, 100);
  ASSERT_TRUE(tapUntil([&] { return view.address().ends_with("more.html"); }));
  EXPECT_TRUE(view.canGoBack());
  EXPECT_FALSE(view.canGoForward());
  view.goBack();
  player.wait(2);
  // Going back restores the place where the reader was, not just the page.
  EXPECT_FLOAT_EQ(view.content->anchoredPosition().y, scrolled);
  view.goForward();
  EXPECT_TRUE(view.address().ends_with("more.html"));
  view.load("https://game.test/news/index.html#end");
  player.wait(2);
  // The anchor lies below a gap of 900, so the view must have scrolled to it by itself.
  EXPECT_GT(view.content->anchoredPosition().y, 600);
}

TEST_F(Web, LeavesOutTheHeadingThatItsFrameTells) {
  pages["https://game.test/short.html"] = "<h1>お知らせ</h1><p>一行</p><div style='height: 900px'></div>";
  const auto heightOf = [&](const char* address) {
    view.load(address);
    player.wait(2);
    return view.content->size().y;
  };
  const float whole = heightOf("https://game.test/short.html");
  view.headingInFrame = true;
  // The address with a fragment is still the same page, so its heading is left out and it gets
  // more than 28 shorter.
  EXPECT_LT(heightOf("https://game.test/short.html#part"), whole - 28);
  // Another page keeps its heading.
  pages["https://game.test/other.html"] = pages["https://game.test/short.html"];
  EXPECT_EQ(heightOf("https://game.test/other.html"), whole);
}

TEST_F(Web, NumbersStandOnTheLinesOfTheirWords) {
  Screen screen({.visible = false});
  // The word is a 1 like the item's number, so both have their ink on the same rows if they share
  // a line. The doubled line height would show a number placed by another rule.
  view.setHtml("<body style='margin: 0; line-height: 200%'><ol><li>1</li></ol></body>");
  view.show();
  player.wait(2);
  const auto shot = screen.shot(world);
  // Rows are counted from the bottom.
  const auto footOfInk = [&](std::size_t from, std::size_t to) {
    for (int y = 130; y < 830; ++y)
      for (std::size_t x = from; x < to; ++x)
        if (shot->row(y)[x] != shot->row(400)[300]) return y;
    return 0;
  };
  // Without this check two empty strips, both giving 0, would count as equal. The columns left of
  // 48 hold the number and those from 48 on the word.
  EXPECT_GT(footOfInk(20, 47), 0);
  EXPECT_EQ(footOfInk(20, 47), footOfInk(48, 80));
}

TEST_F(Web, AnswersForAClosedPageAreDropped) {
  late = true;
  view.load("https://game.test/news/index.html");
  view.object().destroy();
  player.wait(1);
  // The stored answer outlives the view; calling it must neither touch the destroyed view nor tell
  // of a load.
  waiting({true, style, ""});
  EXPECT_TRUE(loads.empty());
}

TEST_F(Web, RedirectsStayOnTheEncryptedWebOrEndInTheGame) {
  view.addOutside("chat.test");
  const std::string start = "https://game.test/news/old";
  // A target, how many addresses are asked for and whether the page arrives. The one that leads to
  // itself is given up after 6 requests; the last three are refused before their target is asked
  // for.
  for (const auto& [to, calls, arrives] : {std::tuple("more.html", 2u, true),
                                           {"old", 6u, false},
                                           {"http://game.test/news/more.html", 1u, false},
                                           {"file:///etc/passwd", 1u, false},
                                           {"run:this?chat.test", 1u, false}}) {
    asked.clear();
    moved[start] = to;
    view.load(start);
    EXPECT_EQ(asked.size(), calls) << to;
    EXPECT_EQ(loads.back() == "ok", arrives) << to;
  }
  // Schemes that the view was not told of reach the game no more than they reach the web.
  EXPECT_TRUE(messages.empty());
  moved[start] = "gorlen://done#token=7";
  view.load(start);
  // Arguments are read from the fragment too, not only from the query.
  EXPECT_EQ(messages.at(0).arguments.at("token"), "7");
}

TEST_F(Web, AFormGoesOnceAndNeverInTheClear) {
  std::vector<std::string> posted;
  // Never answers, so the first sending is still open when the button is tapped again.
  PageView::post = [&](const std::string& address, const std::string& form, const PageView::Answer&) {
    posted.push_back(address + " " + form);
  };
  view.show();
  // Without a method the form would go by fetch, which is why `asked` is checked too. Only the
  // last may go: "in" resolves to https beside the login page.
  for (const std::string form : {"action='http://game.test/in'", "method=post action='http://game.test/in'",
                                 "method=post action='file:///in'", "method=post action='in'"}) {
    view.setHtml("<form " + form + "><input type=password name=word><input type=submit name=go value=1>" +
                     "<input type=submit name=stop value=1></form>",
                 "https://game.test/login");
    player.wait(2);
    player.tapPath("word");
    player.type("a&b=ü");
    // The buttons stand below the field; this point hits the first of them.
    const Vec2 button = ScriptedPlayer::reach(ScriptedPlayer::find("word")) - Vec2{0, 100};
    player.tapAt(button);
    player.tapAt(button);
  }
  EXPECT_TRUE(asked.empty());
  // The text is percent-coded as UTF-8, and only the button that was tapped adds its name.
  EXPECT_EQ(posted, std::vector<std::string>{"https://game.test/in word=a%26b%3D%C3%BC&go=1"});
}

// Saves the page as build/page.png for viewing.
TEST_F(Web, Paints) {
  Texture badge(96, 96);
  badge.fill(0xff3d7ef2);
  const auto png = badge.encodePng();
  // Gives the picture an answer; the other tests leave it at 404.
  pages["https://game.test/news/badge.png"] = std::string(png.begin(), png.end());
  Screen screen({.visible = false});
  screen.background = {0.3f, 0.45f, 0.35f, 1};
  view.load("https://game.test/news/index.html");
  view.show();
  player.wait(3);
  const auto shot = screen.shot(world);
  const auto bytes = shot->encodePng();
  std::ofstream(std::filesystem::path(BUILD_DIR) / "page.png", std::ios::binary)
      .write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
  const std::uint32_t ground = shot->row(480)[25];  // the page's cream background, in its margin
  // Red is in the lowest byte, so #fff8ea reads as 0xeaf8ff; the mask drops the alpha.
  EXPECT_EQ(ground & 0xffffff, 0xeaf8ffu);
}

}  // namespace
}  // namespace engine
