#pragma once
#include <string>
#include <vector>

#include "engine/text/Text.h"
#include "game/base/Engine.h"

// Types its texts out, letter by letter. A touch shows the rest at once, the next one leads on to the next
// text. What stands in further lines is an answer, in green.
class TalkText : public Component {
 public:
  std::vector<std::string> scenarios;
  Ref<Text> uiText;
  float intervalForCharacterDisplay = 0.05f;  // seconds a letter
  FIELDS(scenarios, uiText, intervalForCharacterDisplay)

  bool IsCompleteDisplayText() const;

 protected:
  void started() override { advance(); }
  void frame() override;

 private:
  void advance();
  std::string typed(std::size_t letters) const;

  std::vector<std::u32string> lines_;  // of the present text
  std::size_t currentLine = 0;         // texts begun
  std::size_t length_ = 0, shown_ = 0;
  double timeElapsed = 0;  // when the text was begun
};
