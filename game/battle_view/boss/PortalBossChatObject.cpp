#include "game/battle_view/boss/PortalBossChatObject.h"

#include "engine/ui/Layout.h"

namespace Orvane {
namespace {

constexpr float slideSeconds = 0.5f, staySeconds = 6, width = 540;

}  // namespace

// One line of the chat, which disappears after seven seconds.
class ChatTextCulumn : public Component {
 public:
  Ref<Text> _CommentText;
  Ref<Object> plate;
  FIELDS(_CommentText, plate)

  // A long text is broken into several rows.
  void SetInit(const std::string& text) {
    _CommentText->text = text;
    const Vec2 room = _CommentText->object().size(), needed = _CommentText->preferredSize().value();
    _CommentText->object().setSize({room.x, needed.y});
    plate->setSize({std::min(needed.x, room.x) + 28, needed.y + 8});
    object().setSize({width, needed.y + 10});
  }

  Step<> SlideInStart(Ref<PortalBossChatObject> parent) {
    const float rest = plate->anchoredPosition().x;
    plate->setAnchoredPosition({width, 0});
    co_await moveAnchoredX(*plate, rest, slideSeconds).ease(Ease::outExpo);
    parent->_IsAninFlag = false;
    co_await seconds(staySeconds);
    co_await moveAnchoredX(*plate, -width, slideSeconds).ease(Ease::inOutQuad);
    object().destroy();
  }

 protected:
  // New lines at the bottom are fully visible. Lines further up are more transparent, so that
  // the boss can be seen.
  void frame() override {
    constexpr float clear = 90, faintest = 0.3f;
    object().get<CanvasGroup>().alpha =
        std::clamp(1 - (object().localPosition().y - clear) / 200, faintest, 1.f);
  }
};

COMPONENT(ChatTextCulumn)
COMPONENT(PortalBossChatObject)

void PortalBossChatObject::frame() {
  if (_IsAninFlag || logsQueue_.empty()) return;
  ADDLog(logsQueue_.front());
  logsQueue_.pop_front();
}

void PortalBossChatObject::ADDLog(const std::string& text) {
  UpdateLogText(text);
  auto& line = _Culumn.instantiate<ChatTextCulumn>(&_MainObject->object());
  line.SetInit(text);
  _IsAninFlag = true;
  line.run(line.SlideInStart(this));
}

// An open log follows the new lines, unless the player has scrolled back.
void PortalBossChatObject::UpdateLogText(const std::string& line) {
  const bool follows =
      isLogOpen() && (_LogScrollView->hidden().y <= 0 || _LogScrollView->verticalPosition() < 0.02f);
  if (line.empty()) return;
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
