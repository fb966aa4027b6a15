/*
 * Runs a paged text box, its bouncing mark and a line of rotating tips. The box ignores touches
 * until setTextAsset has counted the pages and shown the first; frame then turns a page per
 * released touch, and the release after the last page raises the flag behind isEndScenario. The
 * mark and the tips are endless coroutines that their components start.
 */
#include "game/ui/dialogs/TalkWindow.h"

#include "engine/input/Input.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/ui/widgets/UIExtensions.h"

using Orvane::MasterScenarioInfo;

COMPONENT(TapMark)
COMPONENT(TalkWindow)
COMPONENT(TipsObject)

Step<> TapMark::bounce() {
  // Each round starts 8 above the rest position, drops in 0.1 seconds, waits 0.3 and rises in 0.5.
  // It ends where the next round begins, so the loop shows no jump.
  constexpr float height = 8;
  for (;;) {
    object().setLocalPosition(rest_ + Vec2{0, height});
    co_await moveY(object(), rest_.y, 0.1f);
    co_await seconds(0.3);
    co_await moveY(object(), rest_.y + height, 0.5f);
  }
}

// Puts the mark back, since a cancelled tween would leave it halfway.
void TapMark::switchedOff() {
  cancelTweens(object());
  object().setLocalPosition(rest_);
}

TalkWindow* TalkWindow::Create(Object& parent) {
  const Template prefab = Orvane::LoadManager::load("prefabs/Production/TalkWIndow");
  return prefab ? &prefab.instantiate<TalkWindow>(&parent) : nullptr;
}

void TalkWindow::setTextAsset(const std::string& id, bool bAsset) {
  const auto& master = game().master;
  scenario_ = id;
  asset_ = bAsset;
  pages_ = bAsset ? master.getScenarioCount(id) : master.getInitScenarioCount(id);
  page_ = 0;
  enabled_ = true;  // without pages, the first touch ends the scenario
  ended_ = false;
  if (pages_ == 0) return;
  show(1);
  tap->object().setActive(true);
}

void TalkWindow::show(int page) {
  // Advances even if the page turns out to have no lines; the previous text then stays, and the
  // next touch moves on instead of trying the same page again.
  page_ = page;
  const auto& master = game().master;
  const auto* lines = asset_ ? master.getScenario(scenario_, page) : master.getInitScenario(scenario_, page);
  if (!lines || lines->empty()) return;
  headtxt->text = lines->front().headText;
  maintxt->text = Orvane::textOfPage(*lines, 3);
}

void TalkWindow::frame() {
  if (!enabled_ || !input().up() || input().dropped()) return;
  // With three pages, the first two releases show pages 2 and 3 and the third ends the scenario.
  if (page_ < pages_) {
    show(page_ + 1);
    playSE(tapSound);
    return;
  }
  // Makes the end happen once; another setTextAsset call starts the window again.
  enabled_ = false;
  ended_ = true;
  if (isEndAction) tap->object().setActive(false);
}

void TalkWindow::setActive(bool bActive) {
  // The texts are cleared when showing as well as when hiding, so call this before setTextAsset or
  // the first page is wiped.
  headtxt->text.clear();
  maintxt->text.clear();
  object().get<CanvasGroup>().alpha = bActive ? 1 : 0;
}

Step<> TipsObject::showTips() {
  std::vector<std::string> tips;
  const auto& master = game().master;
  for (int page = 1; page <= master.getScenarioCount("scout"); ++page)
    if (const auto* lines = master.getScenario("scout", page); lines && !lines->empty())
      tips.push_back(lines->front().mainText);
  // The list must not be empty, because the loop below takes the index modulo its size.
  if (tips.empty()) tips = {"失敗しても逃亡しなければ再チャンス!!", "おくりものは最大10個まで贈れる!!"};
  Text& text = object().get<Text>();
  const auto fade = [&text](float alpha) { text.color.a = alpha; };
  text.color = UIExtensions::ToRGB(0xC0271B);
  for (std::size_t i = 0;; i = (i + 1) % tips.size()) {
    text.text = tips[i];
    // Skipped while the text is already opaque. With the default times, a full turn takes 0.5 + 3
    // + 0.5 = 4 seconds.
    if (text.color.a < 1) co_await tween(object(), 0, 1, _InAnimTime, fade).ease(Ease::outQuad);
    co_await seconds(_ViewingTime);
    co_await tween(object(), 1, 0, _OutAnimTime, fade).ease(Ease::outQuad);
  }
}
