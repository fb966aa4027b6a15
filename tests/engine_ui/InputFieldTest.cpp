/*
 * Checks text entry from simulated keys, taps and input method events to the field's text, its
 * label and its signals. The Typing fixture builds one field with a label and records what
 * onChanged and onEnded send. Most tests focus the field by a tap, since typing without focus
 * fails, and then compare the stored text with what the label shows. The last test instead draws a
 * field and measures its underline in the picture.
 */
#include "engine/ui/InputField.h"

#include "engine/platform/linux/Walker.h"
#include "tests/Picture.h"
#include "tests/engine_ui/Stage.h"

namespace engine {
namespace {

struct Typing : Stage {
  Typing() {
    Object& name = panel("Name", {200, 40});
    Object& label = world.create("Label", &name);
    label.setSizeDelta({200, 40});
    // The label is set before the object takes over the field. After the move, field is empty, and
    // typing is a plain pointer to what the object owns.
    auto field = std::make_unique<InputField>();
    field->label = label.add<Text>();
    typing = static_cast<InputField*>(&name.add(std::move(field)));
    typing->onChanged.add([this](const std::string& text) { changes.push_back(text); });
    typing->onEnded.add([this](const std::string& text) { ends.push_back(text); });
    player.wait(1);
  }
  void keys(std::initializer_list<int> pressed) {
    for (const int key : pressed) player.pressKey(key);
  }
  InputField* typing = nullptr;
  std::vector<std::string> changes, ends;
};

TEST_F(Typing, TextComesInAtTheCaretAndEnds) {
  EXPECT_THROW(player.type("a"), ScriptFailure);
  player.tapPath("Name");
  player.type("りゅう");
  // Left puts the caret between ゅ and う, so backspace removes ゅ and ょ goes into its place. Moving
  // the caret reports no change.
  keys({key::left, key::backspace});
  player.type("ょ");
  EXPECT_EQ(typing->text(), "りょう");
  EXPECT_EQ(typing->label->text, "りょう");
  EXPECT_EQ(changes, (std::vector<std::string>{"りゅう", "りう", "りょう"}));
  player.pressKey(key::enter);
  EXPECT_EQ(ends, std::vector<std::string>{"りょう"});
  EXPECT_EQ(input().focus(), nullptr);
  player.tapPath("Name");
  player.tapAt({0, 300});  // outside the field
  EXPECT_EQ(ends.size(), 2u);
}

TEST_F(Typing, NobodyWalksMeanwhile) {
  Walker walker;
  // Sends no key up, so w is still held when the field gets the focus. The second call thus shows
  // that neither the old key nor the new one moves the walker.
  const auto walksWith = [&](int key) {
    input().post({.kind = InputEvent::Kind::keyDown, .key = key});
    player.wait(1);
    const GeoPoint before = walker.place();
    walker.step(1);
    return walker.place() != before;
  };
  EXPECT_TRUE(walksWith('w'));
  player.tapPath("Name");
  EXPECT_FALSE(walksWith(key::left)) << "nor by the key that was down before";
}

TEST_F(Typing, TheInputMethodShowsWhatItHasNotTyped) {
  player.tapPath("Name");
  input().post({.kind = InputEvent::Kind::composing, .text = "にほ", .caret = 2});
  player.wait(1);
  EXPECT_EQ(typing->label->text, "にほ");
  EXPECT_EQ(typing->text(), "");
  // Were the field to handle this key itself, it would edit its own text while the label shows
  // characters that are not part of it yet.
  player.pressKey(key::backspace);  // belongs to the input method
  input().post({.kind = InputEvent::Kind::composing});
  player.type("日本");
  EXPECT_EQ(typing->label->text, "日本");
  EXPECT_EQ(changes, std::vector<std::string>{"日本"});
}

TEST_F(Typing, AFieldThatIsLeftTakesOverWhatIsBeingComposed) {
  typing->limit = 3;
  player.tapPath("Name");
  input().post({.kind = InputEvent::Kind::composing, .text = "さくらの", .caret = 4});
  player.wait(1);
  player.tapAt({0, 300});
  EXPECT_EQ(ends, std::vector<std::string>{"さくら"});
  EXPECT_EQ(changes, ends);

  // Emptied first, since さくら already fills the limit of 3. Now the composed text would fit, so
  // only the password setting can keep it out.
  typing->setText("");
  typing->password = true;
  player.tapPath("Name");
  input().post({.kind = InputEvent::Kind::composing, .text = "さくら", .caret = 3});
  player.wait(1);
  player.tapAt({0, 300});
  EXPECT_EQ(typing->text(), "") << "not into a password, which nobody could read";
}

TEST_F(Typing, AShortcutTypesNothing) {
  std::string copied;
  input().writeClipboard = [&](const std::string& text) { copied = text; };
  player.tapPath("Name");
  player.type("ソラ");
  input().post({.kind = InputEvent::Kind::keyDown, .key = key::control});
  // Each key is followed by the letter such a keyboard sends with it. Control and a selects the
  // text and control and c copies it, while both letters must be dropped.
  for (const auto& [key, letter] : {std::pair('a', "チ"), std::pair('c', "ソ")}) {
    player.pressKey(key);
    player.type(letter);  // as a keyboard that writes kana does
  }
  EXPECT_EQ(typing->text(), "ソラ");
  EXPECT_EQ(copied, "ソラ");
  input().post({.kind = InputEvent::Kind::keyUp, .key = key::control});
  player.type("チ");
  EXPECT_EQ(typing->text(), "チ") << "in place of the selected text";
}

// The field has room for two lines of ten characters.
TEST_F(Typing, OfTooManyLinesThoseAroundTheCaretAreShown) {
  typing->multiline = true;
  typing->label->size = 20;
  typing->label->lineHeight = 1;
  typing->focus();
  const std::string top = "あいうえおかきくけこ", middle = "さしすせそたちつてと",
                    end = "なにぬねのまみむめも";
  const struct {
    int caret;
    std::string shown;
  } cases[] = {{30, middle + end}, {20, middle + end}, {19, top + middle}, {0, top + middle}};
  // A label 200 wide and 40 high holds two lines of ten at size 20. Caret 20 stands at the start
  // of the third line, so the last two lines are shown; 19 is still on the second, so the first
  // two are. The label gets just these lines, while text returns the whole.
  for (const auto& [caret, shown] : cases) {
    typing->composing(top + middle + end, caret);
    EXPECT_EQ(typing->label->text, shown) << caret;
  }
  typing->endEditing();
  EXPECT_EQ(typing->text(), top + middle + end);
}

TEST_F(Typing, LimitAndFilterCountIn16BitUnits) {
  typing->limit = 5;
  player.tapPath("Name");
  player.type("ab🐉🐉");  // two units each, so the second one does not fit
  EXPECT_EQ(typing->text(), "ab🐉");
  player.type("cd");
  EXPECT_EQ(typing->text(), "ab🐉c") << "the last unit is there to be used";
  std::vector<std::pair<int, char16_t>> asked;
  // A filter returns the unit to insert, or 0 to refuse it. The position counts units too: x is
  // asked about at 2, since the dragon before it takes two. setText put that dragon in although
  // the filter refuses its units.
  typing->filter = [&](const std::string&, int at, char16_t unit) -> char16_t {
    asked.emplace_back(at, unit);
    return unit == 'x' ? 'X' : unit >= 0xd800 ? 0 : unit;
  };
  typing->setText("🐉");
  changes.clear();
  player.type("🐉");
  EXPECT_TRUE(changes.empty());  // refused, so there is neither a change nor an event
  player.type("x");
  EXPECT_EQ(typing->text(), "🐉X");
  EXPECT_EQ(asked.back(), (std::pair<int, char16_t>(2, u'x')));
}

TEST_F(Typing, SelectionAndPassword) {
  typing->password = true;
  player.tapPath("Name");
  player.type("secret");
  EXPECT_EQ(typing->label->text, "●●●●●●");
  // Shift stays down, so home selects from the caret back to the start and the new word replaces
  // the whole password.
  input().post({.kind = InputEvent::Kind::keyDown, .key = key::shift});
  keys({key::home});
  player.type("new");
  EXPECT_EQ(typing->text(), "new");
}

// A base of its own for the device: bases are built from left to right before any member, so it
// exists before PictureTest and is destroyed after it.
struct WithInput {
  Input device;
};
struct Drawn : WithInput, PictureTest {};

// The first line has room for five characters, and all five are underlined.
TEST_F(Drawn, MarksReachTheEndOfTheLine) {
  Text& label = add<Text>({0, 0}, {100, 100});
  label.size = 20;
  auto field = std::make_unique<InputField>();
  field->label = label;
  field->multiline = true;
  auto& writing = static_cast<InputField&>(canvas.add(std::move(field)));
  writing.focus();
  writing.composing("さくらですこん", 0);
  const auto picture = shot();
  int longest = 0;
  // Finds the longest unbroken run of pixels in a row that are not opaque black, the background.
  // Five characters of 20 make 100, so a line that stopped early at the break would give less.
  for (int y = 0; y < 960; ++y)
    for (int x = 0, run = 0; x < 540; ++x)
      longest = std::max(longest, run = picture->row(y)[x] == 0xff000000 ? 0 : run + 1);
  EXPECT_EQ(longest, 100);
}

}  // namespace
}  // namespace engine
