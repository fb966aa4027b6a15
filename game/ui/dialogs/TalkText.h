#pragma once
#include <string>
#include <vector>

#include "engine/text/Text.h"
#include "game/base/Engine.h"

// Shows its texts character by character. A touch completes the current text, the next touch starts the next
// one. The second and further lines of a text are an answer, shown in green.
class TalkText : public Component {
 public:
  std::vector<std::string> scenarios;
  Ref<Text> uiText;
  float intervalForCharacterDisplay = 0.05f;  // seconds per character
  FIELDS(scenarios, uiText, intervalForCharacterDisplay)

  bool IsCompleteDisplayText() const;

 protected:
  void started() override { advance(); }
  void frame() override;

 private:
  void advance();
  std::string typed(std::size_t letters) const;

  std::vector<std::u32string> lines_;  // lines of the current text
  std::size_t currentLine_ = 0;        // number of texts started
  std::size_t length_ = 0, shown_ = 0;
  double lineBegan_ = 0;  // start time of the current text
};
