#include "game/battle_view/boss/PortalBossChatObject.h"

#include "engine/ui/Layout.h"

namespace Orvane {
namespace {

constexpr float slideSeconds = 0.5f, staySeconds = 6, width = 540;

}  // namespace

COMPONENT(PortalBossChatObject)

void PortalBossChatObject::frame() {
  if (_IsAninFlag || _LogsQueue.empty()) return;
  run(ADDLog(std::move(_LogsQueue.front())));
  _LogsQueue.pop_front();
}

Step<> PortalBossChatObject::ADDLog(std::string text) {
  UpdateLogText(text);
  Object& line = _Culumn.instantiate(&_MainObject->object());
  Text& words = *line.findInChildren<Text>();
  words.text = text;
  words.ellipsize();
  Object& plate = *words.object().parent();
  plate.setSize({std::min(words.preferredWidth(), words.object().size().x) + 28, plate.size().y});
  const float rest = plate.anchoredPosition().x;
  plate.setAnchoredPosition({width, 0});

  _IsAninFlag = true;
  co_await moveAnchoredX(plate, rest, slideSeconds).ease(Ease::outExpo);
  _IsAninFlag = false;
  co_await seconds(staySeconds);
  co_await moveAnchoredX(plate, -width, slideSeconds).ease(Ease::inOutQuad);
  line.destroy();
}

// An open log follows the new lines, unless the player has scrolled back.
void PortalBossChatObject::UpdateLogText(const std::string& line) {
  const bool follows =
      isLogOpen() && (_LogScrollView->hidden().y <= 0 || _LogScrollView->verticalPosition() < 0.02f);
  _BattleLogText->text += _BattleLogText->text.empty() ? line : "\n" + line;
  if (follows) toNewest();
}

void PortalBossChatObject::PushLogOpenButton(bool isOpen) {
  _MainObject->alpha = isOpen ? 0 : 1;
  _BattleLogObject->setActive(isOpen);
  if (isOpen) toNewest();
}

void PortalBossChatObject::toNewest() {
  layOut();
  _LogScrollView->setVerticalPosition(0);
}

}  // namespace Orvane
