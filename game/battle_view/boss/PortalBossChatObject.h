#pragma once
#include <deque>
#include <string>

#include "engine/text/Text.h"
#include "engine/ui/ScrollRect.h"
#include "game/base/Engine.h"

namespace Orvane {

// Shows the messages and events of a boss fight: as lines that slide in and disappear after some seconds, and
// in a log that keeps all of them.
class PortalBossChatObject : public Component {
 public:
  Ref<CanvasGroup> _MainObject;  // the lines, with the newest at the bottom
  Template _Culumn;
  Ref<Object> _BattleLogObject;
  Ref<ScrollRect> _LogScrollView;
  Ref<Text> _BattleLogText;
  FIELDS(_MainObject, _Culumn, _BattleLogObject, _LogScrollView, _BattleLogText)

  void add(std::string text) {
    if (!text.empty()) logsQueue_.push_back(std::move(text));
  }
  void UpdateLogText(const std::string& line);  // adds a line to the log only
  bool isLogOpen() const { return _BattleLogObject->activeSelf(); }
  void PushLogOpenButton(bool isOpen);
  bool _IsAninFlag = false;  // a line is sliding in, and the next one waits

 protected:
  void frame() override;

 private:
  void ADDLog(const std::string& text);
  void toNewest();

  std::deque<std::string> logsQueue_;
};

}  // namespace Orvane
