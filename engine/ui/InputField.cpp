/*
 * Edits a text by caret and selection and shows the part of it that fits in a label. Typed text,
 * pasted text and the deleting keys go through insert or erase into change, which stores the text
 * in both forms, rebuilds the label in refresh and then fires onChanged. Positions such as caret_
 * count code points of the whole text, while carets() knows only the visible part, so first_ is
 * added or subtracted between the two. Text still being composed stays out of characters_ and is
 * merged into the label at caret_.
 */
#include "engine/ui/InputField.h"

#include <algorithm>
#include <cmath>

#include "engine/text/Glyphs.h"
#include "engine/text/Utf8.h"

namespace engine {

COMPONENT(InputField)

// Draws the caret, the selection, and a line under the text that the input method is composing.
class FieldMarks : public Drawable {
 public:
  Ref<InputField> field;

  FieldMarks() { raycastTarget = false; }

  void draw(Painter& painter, const Affine& toWorld, Color tint) override {
    if (!field || !field->focused_ || !field->label) return;
    const InputField& on = *field;
    const Color ink = on.label->color.withAlpha(tint.a);
    const std::vector<Vec2> carets = on.carets();
    const std::u32string shown = toCodePoints(on.label->text);
    // Draws a strip below or behind a range of characters, line by line.
    const auto strip = [&](std::size_t from, std::size_t to, float low, float height, Color color) {
      // Clamping comes before the subtraction because the positions are unsigned: with first_ at
      // 5, the range 2 to 8 becomes 0 to 3. The upper limit on the next line keeps carets[i + 1]
      // valid.
      from = std::max(from, on.first_) - on.first_;
      to = std::min(std::max(to, on.first_) - on.first_, carets.size() - 1);
      for (std::size_t i = from; i < to; ++i) {
        const Vec2 at = carets[i], next = carets[i + 1];
        float width = next.x - at.x;
        if (next.y != at.y)  // the last character of a line
          width = isSpace(shown[i]) ? 0 : glyphs().advance(shown[i]) * on.label->size;
        painter.box(toWorld, {at.x, at.y + low, width, height}, color);
      }
    };
    if (!on.composing_.empty())
      strip(on.caret_, on.caret_ + on.composing_.size(), -3, 2, ink);
    else
      strip(std::min(on.caret_, on.anchor_), std::max(on.caret_, on.anchor_), 0, on.label->size,
            ink.withAlpha(tint.a * 0.25f));
    if (std::fmod(world().realTime() - on.touched_, 1.0) < 0.6) {
      const Vec2 at = carets.at(on.caret_ + on.composingCaret_ - on.first_);
      painter.box(toWorld, {at.x - 1, at.y, 2, on.label->size}, ink);
    }
  }
};

namespace {

constexpr char32_t dot = U'●';

int unitsOf(char32_t character) { return character > 0xffff ? 2 : 1; }

int unitsOf(std::u32string_view characters) {
  int units = 0;
  for (const char32_t character : characters) units += unitsOf(character);
  return units;
}

}  // namespace

int units16(std::string_view utf8) { return unitsOf(toCodePoints(utf8)); }

void InputField::created() {
  Control::created();
  if (label) {
    label->rich = false;
    label->wrap = multiline;
    // The marks cover the label and share its pivot, so the positions from carets(), which are
    // relative to that pivot, can be drawn without conversion.
    Object& marks = label->object().addChild("Marks");
    marks.setAnchors({0, 0}, {1, 1});
    marks.setPivot(label->object().pivot());
    marks.add<FieldMarks>().field = this;
  }
  setSilently(text_);
}

void InputField::setText(std::string text) {
  if (text == text_) return;
  setSilently(std::move(text));
  onChanged.fire(text_);
}

void InputField::setSilently(std::string text) {
  text_ = std::move(text);
  characters_ = toCodePoints(text_);
  caret_ = anchor_ = characters_.size();
  refresh();
}

void InputField::focus() {
  if (focused_ || !active() || !interactable) return;
  focused_ = true;
  touched_ = world().realTime();
  input().setFocus(this, object().worldBounds());
  onBegan.fire();
}

void InputField::endEditing() {
  // What the input method has not typed yet stands in the field like the rest. In a password it would be letters
  // that nobody has chosen.
  if (!composing_.empty() && !password) typed(toUtf8(composing_));
  // Tested only after typed, because its onChanged may run a listener that ends the editing
  // itself; onEnded is then not fired a second time.
  if (!focused_) return;
  leave();
  onEnded.fire(text_);
}

void InputField::leave() {
  if (!focused_) return;
  focused_ = false;
  composing_.clear();
  composingCaret_ = 0;
  anchor_ = caret_;
  // Another field may already have taken the focus, and clearing it here would take it away from
  // that one.
  if (input().focus() == this) input().setFocus(nullptr);
  refresh();
}

void InputField::frame() {
  Control::frame();
  const bool elsewhere = input().down() && !object().containsWorldPoint(input().worldPosition());
  if (focused_ && (elsewhere || !interactable || input().focus() != this)) endEditing();
}

void InputField::switchedOff() {
  Control::switchedOff();
  leave();
}

// --- fingers

bool InputField::pointerDown(const PointerEvent& event) {
  Control::pointerDown(event);
  if (focused_) moveCaret(characterAt(event.position), false);
  return true;
}

// Refusing the drag without the focus lets a parent, such as a scrolling list, take it instead.
bool InputField::dragBegan(const PointerEvent&) { return focused_; }
void InputField::dragged(const PointerEvent& event) { moveCaret(characterAt(event.position), true); }

void InputField::clicked(const PointerEvent& event) {
  if (!usable() || focused_) return;
  focus();
  moveCaret(characterAt(event.position), false);
}

std::size_t InputField::characterAt(Vec2 point) const {
  if (!label) return caret_;
  // The point is lowered by half the text size because carets() gives lower ends; a touch at
  // mid-height then has distance 0 to its own line.
  const Vec2 local = label->object().toWorld().inverse()(point) - Vec2{0, label->size / 2};
  const std::vector<Vec2> places = carets();
  const auto distance = [&](Vec2 caret) {  // the nearest line counts first, then the nearest place in it
    return std::abs(caret.y - local.y) * 1000 + std::abs(caret.x - local.x);
  };
  const auto nearest = std::min_element(places.begin(), places.end(),
                                        [&](Vec2 a, Vec2 b) { return distance(a) < distance(b); });
  // A composition adds places that characters_ does not have, hence the upper limit.
  return std::min(first_ + static_cast<std::size_t>(nearest - places.begin()), characters_.size());
}

// --- typing

void InputField::typed(const std::string& text) {
  // Keyboards that write kana or Russian type the letter of Ctrl-A too, which would replace the selected text.
  if (shortcut_ && input().keyHeld(key::control)) return;
  composing_.clear();
  composingCaret_ = 0;
  insert(toCodePoints(text));
}

void InputField::composing(const std::string& text, int caret) {
  shortcut_ = false;
  // The first composed text replaces the selection. erase joins caret_ and anchor_, so later calls
  // for the same composition delete nothing.
  if (caret_ != anchor_ && !text.empty()) erase(std::min(caret_, anchor_), std::max(caret_, anchor_));
  composing_ = toCodePoints(text);
  composingCaret_ = std::min(static_cast<std::size_t>(std::max(caret, 0)), composing_.size());
  refresh();
}

void InputField::insert(std::u32string_view added) {
  std::u32string characters = characters_;
  std::size_t at = std::min(caret_, anchor_);
  characters.erase(at, std::max(caret_, anchor_) - at);
  for (char32_t character : added) {
    if (character == '\r' || (character == '\n' && !multiline) || (character < ' ' && character != '\n'))
      continue;
    // The selection is already gone from the count, so replaced characters make room. Stopping
    // instead of skipping keeps a later, shorter character from slipping in: with a limit of 5 and
    // 4 units held, an emoji of 2 units ends the insertion, and an "a" after it is left out too.
    if (limit > 0 && unitsOf(characters) + unitsOf(character) > limit) break;
    if (filter) {
      const std::string before = toUtf8(characters);
      const int place = unitsOf(std::u32string_view(characters).substr(0, at));
      if (character > 0xffff) {
        // The filter gets the two halves of a surrogate pair one after the other: U+1F600 gives a
        // rest of 0xf600 and the units 0xd83d and 0xde00. Its results only accept or refuse here;
        // a changed unit is not used.
        const char32_t rest = character - 0x10000;
        if (!filter(before, place, static_cast<char16_t>(0xd800 + (rest >> 10))) ||
            !filter(before, place + 1, static_cast<char16_t>(0xdc00 + (rest & 0x3ff))))
          continue;
      } else if (!(character = filter(before, place, static_cast<char16_t>(character)))) {
        continue;
      }
    }
    characters.insert(at++, 1, character);
  }
  caret_ = anchor_ = at;
  change(std::move(characters));
}

void InputField::erase(std::size_t from, std::size_t to) {
  std::u32string characters = characters_;
  characters.erase(from, to - from);
  caret_ = anchor_ = from;
  change(std::move(characters));
}

void InputField::change(std::u32string characters) {
  touched_ = world().realTime();
  // The caret is kept because a listener that sets an equal text through setSilently moves it to
  // the end. Listeners get the local copy of the text, which stays valid when they replace text_.
  const std::size_t caret = caret_;
  const std::string text = toUtf8(characters);
  // An unchanged text still needs the refresh, for example to remove a composition whose
  // characters were all refused, but it fires no event.
  const bool same = text == text_;
  characters_ = std::move(characters);
  text_ = text;
  refresh();
  if (same) return;
  onChanged.fire(text);
  if (text_ == text) caret_ = anchor_ = caret;  // unless a listener has set another text
}

void InputField::moveCaret(std::size_t to, bool select) {
  caret_ = std::min(to, characters_.size());
  if (!select) anchor_ = caret_;
  touched_ = world().realTime();
  refresh();
}

void InputField::keyPressed(int pressed) {
  if (!composing_.empty()) return;  // these keys belong to the input method
  const bool select = input().keyHeld(key::shift);
  const std::size_t low = std::min(caret_, anchor_), high = std::max(caret_, anchor_);
  shortcut_ = pressed == 'a' || pressed == 'c' || pressed == 'v' || pressed == 'x';
  if (input().keyHeld(key::control)) return control(pressed);
  switch (pressed) {
    case key::back:
      if (backDrops) setText({});
      return endEditing();
    case key::enter:
      if (multiline) return insert(U"\n");
      return endEditing();
    case key::backspace:
      if (low < high) return erase(low, high);
      if (caret_ > 0) erase(caret_ - 1, caret_);
      return;
    case key::remove:
      if (low < high) return erase(low, high);
      if (caret_ < characters_.size()) erase(caret_, caret_ + 1);
      return;
    case key::left:
      // Without the test, caret_ - 1 would wrap around at 0 and moveCaret would clamp it to the
      // end of the text.
      return moveCaret(caret_ > 0 ? caret_ - 1 : 0, select);
    case key::right:
      return moveCaret(caret_ + 1, select);
    case key::home:
      return moveCaret(0, select);
    case key::end:
      return moveCaret(characters_.size(), select);
    default:
      return;
  }
}

void InputField::control(int pressed) {
  const std::size_t low = std::min(caret_, anchor_), high = std::max(caret_, anchor_);
  if (pressed == 'a') {
    anchor_ = 0;
    moveCaret(characters_.size(), true);
  } else if (pressed == 'v' && input().readClipboard) {
    // Pasted text takes the same way as typed text, so the limit, the filter and the rule for line
    // breaks hold for it too.
    insert(toCodePoints(input().readClipboard()));
  } else if ((pressed == 'c' || pressed == 'x') && input().writeClipboard && low < high && !password) {
    input().writeClipboard(toUtf8(std::u32string_view(characters_).substr(low, high - low)));
    if (pressed == 'x') erase(low, high);
  }
}

// --- the label

void InputField::refresh() {
  if (placeholder) placeholder->setActive(characters_.empty() && composing_.empty());
  if (!label) return;
  std::u32string all = password ? std::u32string(characters_.size(), dot) : characters_;
  all.insert(caret_, composing_);
  first_ = multiline ? 0 : std::min(first_, caret_);
  if (!multiline) {
    // When the line is too long, only the part around the caret is shown.
    const float width = label->object().size().x;
    const auto lengthOf = [&](std::size_t from, std::size_t to) {
      float length = 0;
      for (std::size_t i = from; i < to; ++i) length += glyphs().advance(all[i]) * label->size;
      return length;
    };
    // The first loop moves the start back while everything from there on fits, the second moves it
    // on until the caret fits, and the third cuts the end, but not before the caret. With 8
    // characters of width 10, room for 50 and the caret at 8, first_ goes from 0 to 3; with the
    // caret back at 6 it stays there.
    const std::size_t caret = caret_ + composingCaret_;
    while (first_ > 0 && lengthOf(first_ - 1, all.size()) <= width) --first_;
    while (first_ < caret && lengthOf(first_, caret) > width) ++first_;
    std::size_t last = all.size();
    while (last > caret && lengthOf(first_, last) > width) --last;
    all = all.substr(first_, last - first_);
  }
  label->text = toUtf8(all);
  if (!multiline) return;
  // Of too many lines, only those around the caret are shown. An input method may compose more than the limit.
  for (TextLayout text = layout(); text.lines.size() > 1 && text.size.y > object().size().y;
       text = layout()) {
    const std::size_t caret = caret_ + composingCaret_ - first_;
    // With lines starting at 0, 10 and 20, a caret at 4 drops the last line, while one at 25 drops
    // the first: first_ grows by 10 and the caret counts as 15 in the next round.
    if (caret < text.lines.back().first) {
      all.resize(std::max(caret, text.lines[text.lines.size() - 2].last));
    } else {
      first_ += text.lines[1].first;
      all.erase(0, text.lines[1].first);
    }
    label->text = toUtf8(all);
  }
}

TextLayout InputField::layout() const {
  TextStyle style;
  style.size = label->size;
  return layOutText(label->text, style, multiline ? label->object().rect().w : endless, false,
                    label->lineHeight);
}

std::vector<Vec2> InputField::carets() const {
  const Rect rect = label->object().rect();
  const TextLayout layout = this->layout();
  const auto [side, above] = freeSpace(label->align);
  const float height = std::max(layout.size.y, label->size);
  const float top = rect.top() - (rect.h - height) * above;
  // There is one place more than there are letters, so even an empty text has a place for the
  // caret and characterAt finds one to return.
  std::vector<Vec2> places(layout.letters.size() + 1, {rect.x + rect.w * side, top - label->size});
  for (const TextLayout::Line& line : layout.lines) {
    const float left = rect.x + (rect.w - line.width) * side, bottom = top + line.bottom;
    for (std::size_t i = line.first; i < line.last; ++i) places[i] = {left + layout.letters[i].pen.x, bottom};
    // When the next line starts at this same index, its pass overwrites the entry, and the caret
    // there stands at the start of the new line. An empty line keeps the left edge.
    places[line.last] = {left, bottom};
    if (line.first == line.last) continue;
    const TextLayout::Letter& last = layout.letters[line.last - 1];
    places[line.last].x += last.pen.x + last.size * glyphs().advance(last.character);
  }
  return places;
}

}  // namespace engine
