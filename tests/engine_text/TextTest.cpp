/*
 * Checks text from its bytes to the finished picture: decoding UTF-8, breaking lines, reading
 * tags, measuring and shortening, and drawing. The layout tests call layOutText directly, mostly
 * through broken, which turns the lines into one string that is easy to compare. The later tests
 * use Text components, at first for sizes and the ellipsis and at the end for a picture that is
 * compared with a stored one.
 */
#include "engine/text/Text.h"

#include "engine/draw/Image.h"
#include "engine/text/Utf8.h"
#include "tests/Picture.h"

namespace engine {
namespace {

// The lines of a text, separated by "|", at a width of `characters` full-width characters.
std::string broken(std::string_view text, float characters, bool rich = false) {
  // At size 20 a full-width character is 20 wide and the Latin letters here 10, so a width of 4
  // characters holds eight letters.
  const TextLayout layout = layOutText(text, {.size = 20}, characters * 20, rich);
  std::string lines;
  for (const auto& line : layout.lines) {
    if (!lines.empty()) lines += '|';
    std::u32string letters;
    for (std::size_t i = line.first; i < line.last; ++i) letters += layout.letters[i].character;
    lines += toUtf8(letters);
  }
  return lines;
}

TEST(TextLayoutTest, JapaneseLineBreaks) {
  struct Case {
    const char *text, *lines;
  };
  // A small kana or a full stop may not begin a line, so the character before it moves down too:
  // five characters of 今日は晴。 do not fit into four, and 晴 goes with its stop. Where no break is
  // allowed, as in a row of stops, the line is cut at its width. A final line feed leaves an empty
  // last line.
  for (const Case& c : {
           Case{"今日は晴れです。", "今日は晴|れです。"},
           Case{"今日は晴。明日", "今日は|晴。明日"},
           Case{"これは「本」です", "これは|「本」で|す"},
           Case{"あいうえっと", "あいう|えっと"},
           Case{"残り12,345歩", "残り|12,345歩"},
           Case{"ab cdefgh", "ab |cdefgh"},
           Case{"abcdefghijk", "abcdefgh|ijk"},  // a word longer than the line is split
           Case{"あのモンスター",
                "あのモン|スター"},  // words stay whole only where the line is still well filled
           Case{"今日はモカ", "今日は|モカ"},
           Case{"改\n行\n", "改|行|"},
           Case{"。。。。。。", "。。。。|。。"},
       })
    EXPECT_EQ(broken(c.text, 4), c.lines);
}

TEST(TextLayoutTest, LeavesNoRestOfAWordForTheLastLine) {
  struct Case {
    const char *text, *lines;
  };
  // The first text has 20 characters for a width of 18. Filling the line would leave two for the
  // last one, so the break moves back to the comma and gives ten and ten.
  for (const Case& c : {
           Case{"参加人数が上限の為、参加できませんでした", "参加人数が上限の為、|参加できませんでした"},
           Case{"現在、開催中のコラボレーションはありません", "現在、開催中の|コラボレーションはありません"},
           Case{"変更は保存されませんがよろしいですか？", "変更は保存されませんが|よろしいですか？"},
           Case{"ポータルを見つけたら、そこでチェックインしてください",
                "ポータルを見つけたら、そこで|チェックインしてください"},  // this last line was long enough
           Case{"しばらく待ってから、もういちどためしてください",
                "しばらく待ってから、|もういちどためしてください"},
           Case{"ボックスがいっぱいだったのでおあずかりしました",
                "ボックスがいっぱいだったので|おあずかりしました"},
           Case{"なにもかもあたらしいきらきらなせかいだよ",
                "なにもかもあたらしいきらきらなせかい|だよ"},  // has no particle
       })
    EXPECT_EQ(broken(c.text, 18, true), c.lines);
  // Without rich text the line is simply filled: twelve characters, then the remaining two.
  EXPECT_EQ(broken("雨がふりだしたので、帰ります", 12), "雨がふりだしたので、帰り|ます")
      << "a text that a player writes does not jump";
}

TEST(TextLayoutTest, TagsColourAndSize) {
  const std::string text = "a<color=#ff0000>b<size=40>c</size></color>d<b>e<color=#xyz>";
  const TextLayout layout = layOutText(text, {.size = 20, .color = Color::rgba(0x000000ff)}, endless, true);
  std::u32string letters;
  for (const auto& letter : layout.letters) letters += letter.character;
  EXPECT_EQ(toUtf8(letters), "abcd<b>e<color=#xyz>") << "unknown tags are text";
  // Letters are counted without the tags that were understood, so index 1 is b. Closing a tag
  // brings back the values from before it, which d at index 3 shows for both colour and size.
  EXPECT_EQ(layout.letters[1].color, Color::rgba(0xff0000ff));
  EXPECT_EQ(layout.letters[2].size, 40);
  EXPECT_EQ(layout.letters[3].color, Color::rgba(0x000000ff));
  EXPECT_EQ(layout.letters[3].size, 20);
  EXPECT_EQ(layout.size.y, 40) << "the highest character";
  EXPECT_EQ(broken(text, 99), text) << "without rich text tags are shown";
}

TEST(SignsTest, DamagedTextStaysReadable) {
  EXPECT_EQ(toUtf8(toCodePoints("aé漢😀")), "aé漢😀");
  // Each byte that belongs to no valid sequence becomes one replacement character, so the two
  // bytes of the cut-off character give two.
  EXPECT_EQ(toUtf8(toCodePoints("a\xff漢\xe6\xbc")), "a\ufffd漢\ufffd\ufffd");
  EXPECT_EQ(toCodePoints("\xc0\xaf\xed\xa0\x80"), U"\xfffd\xfffd\xfffd\xfffd\xfffd")
      << "no disguised characters";
}

TEST(TextTest, SizesAndEllipsis) {
  World world;
  Object& object = world.create("Name");
  object.setSize({100, 24});
  Text& text = object.add<Text>();
  text.size = 20;
  text.text = "あいうえお";
  EXPECT_FLOAT_EQ(text.preferredWidth(), 100);
  EXPECT_FLOAT_EQ(text.preferredHeight(), 20);
  text.ellipsize();
  EXPECT_EQ(text.text, "あいうえお");
  text.text = "あいうえおかきくけこ";
  // Ten characters of 20 need two lines at a width of 100: 20 for one line and 30 for the step to
  // the other.
  EXPECT_FLOAT_EQ(text.preferredHeight(), 50) << "two lines, one and a half apart";
  text.ellipsize();
  EXPECT_EQ(text.text, "あいうえおかきくけこ") << "only for texts that truncate";
  text.overflow = Text::Overflow::truncate;
  text.ellipsize();
  // The object is 24 high, enough for one line of five places, and the ellipsis takes one of them.
  EXPECT_EQ(text.text, "あいうえ…");
}

TEST_F(PictureTest, Texts) {
  screen.background = Color::rgba(0xfff4dcff);
  float y = 440;
  const auto text = [&](const char* words, float size, float height, auto set) {
    // y is the upper edge of the next box. It goes down by half the height to the centre, then by
    // the other half and a gap of 14.
    y -= height / 2;
    add<Image>({0, y}, {480, height}).color = Color::rgba(0xf0dcb4ff);
    Text& made = add<Text>({0, y}, {480, height});
    made.text = words;
    made.size = size;
    made.color = Color::rgba(0x4a2f1cff);
    set(made);
    y -= height / 2 + 14;
  };
  text("本日の歩数 12,345歩 <color=#e04020>Lv.9</color> <size=36>大</size>", 24, 50, [](Text&) {});
  text("小さい文字：経験値がたまりました（15）♥©é", 15, 30, [](Text& t) { t.align = Align::middleLeft; });
  text("バトル開始！", 44, 70, [](Text& t) {
    t.color = Color();
    t.bold = 0.04f;
    t.outline = t.shadow = 0.09f;
  });
  text("冒険者よ、「ゴルレン」の世界へようこそ。あなたの歩みが、モンスターとの出会いを生みます！", 22, 120,
       [](Text& t) { t.align = Align::upperLeft; });
  text("一行目\n二行目\n三行目", 22, 60, [](Text& t) {
    t.overflow = Text::Overflow::truncate;
    t.align = Align::lowerRight;
  });
  text("かたむく", 26, 40, [](Text& t) { t.object().setAngle(8); });
  text("大きく", 26, 60, [](Text& t) { t.object().setScale(1.8f); });
  expectGolden("texts");
}

}  // namespace
}  // namespace engine
