/*
 * Types out texts by computing, in each frame, how many letters are due since the current text
 * began. advance splits the next text into lines and restarts the clock, and frame rebuilds the
 * markup through typed when the count has changed.
 */
#include "game/ui/dialogs/TalkText.h"

#include "engine/input/Input.h"
#include "engine/text/Utf8.h"

COMPONENT(TalkText)

bool TalkText::IsCompleteDisplayText() const {
  return world().time() - lineBegan_ > static_cast<double>(length_) * intervalForCharacterDisplay;
}

void TalkText::advance() {
  // After the last text, further touches leave it on screen.
  if (currentLine_ >= scenarios.size()) return;
  // One empty line to begin with, so back() is valid for the first letter. "A\nBC" gives two lines
  // and a length_ of 3, as breaks are not counted.
  lines_ = {{}};
  length_ = 0;
  for (const char32_t character : toCodePoints(scenarios[currentLine_]))
    if (character == U'\n')
      lines_.emplace_back();
    else
      lines_.back() += character, ++length_;
  ++currentLine_;
  lineBegan_ = world().time();
  shown_ = 0;
  uiText->text.clear();
}

void TalkText::frame() {
  if (input().down() && !input().dropped()) {
    if (IsCompleteDisplayText())
      advance();
    else
      lineBegan_ = -1e9;  // shows the whole text
  }
  // At 0.05 seconds per letter, 0.12 seconds give 2.4, so two letters. The cap below also handles
  // the huge share after a touch has completed the text.
  const double share = (world().time() - lineBegan_) / intervalForCharacterDisplay;
  const std::size_t letters =
      share >= static_cast<double>(length_) ? length_ : static_cast<std::size_t>(share);
  if (letters != shown_) uiText->text = typed(letters);
  shown_ = letters;
}

// Only visible characters are counted, so that markup is never cut in two.
std::string TalkText::typed(std::size_t letters) const {
  std::string text;
  // For "A\nBC" and two letters this gives "A" and a green "B"; a line break appears together with
  // the first letter after it.
  for (std::size_t i = 0; i < lines_.size() && letters > 0; ++i) {
    const std::string line = toUtf8(lines_[i].substr(0, letters));
    text += i == 0 ? line : "\n<color=#00ff00ff>" + line + "</color>";
    letters -= std::min(letters, lines_[i].size());
  }
  return text;
}
