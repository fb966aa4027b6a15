/*
 * Runs the result screen as one coroutine, from the curtain over the finished battle to the
 * caller's callback. `create` loads the prefab and starts `present`, which initializes the pages,
 * waits until they are ready and plays them in turn through `showPage`. Input reaches that
 * coroutine through two members: `showing_` is set while a page animates and lets a tap skip it,
 * and `awaitsNext_` is set once the button has appeared and lets a press move on. They are never
 * set together.
 */
#include "game/battle_view/result/NewBattleResultView.h"

#include "game/audio_fx/SoundManager.h"
#include "game/audio_fx/playToEnd.h"
#include "game/base/OrvaneCommon.h"
#include "game/battle/BattleManager.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/ui/navigation/UIFade.h"

namespace Orvane {

COMPONENT(NewBattleResultView)

namespace {

constexpr int resultMusic = 5, guardian = 1;
constexpr float popTime = OrvaneCommon::UIMoveTime;
constexpr double skipGuard = 0.1;  // the tap that ended one page does not skip the next

// Both arguments may be empty. `complete` does not wait for the fade: it runs right after the fade
// has started, and the curtain destroys itself when the fade ends.
void reveal(Ref<UIFade> curtain, const NewBattleResultView::Call& complete) {
  if (curtain) curtain->startFadeIn([curtain] { UIFade::destroy(curtain.get()); });
  if (complete) complete();
}

std::string nestLabel(const BattleManager& session) {
  static constexpr std::array levels{"", "かんたん:", "ふつう:", "むずかしい:"};
  // Difficulty 2 with a time of 10 gives "(ふつう:10分)". Difficulty 0 adds no word, and `at` throws
  // for a value outside 0 to 3.
  return std::string("(") + levels.at(session.getNestDifficalty()) +
         std::to_string(session.nestChallengeTime) + "分)";
}

}  // namespace

void NewBattleResultView::create(ViewState viewState, Call complete) {
  game().state.setState(StateManager::STATE::RESULT);
  const Ref<UIFade> curtain = UIFade::create();
  if (curtain) curtain->endPosition();
  LoadManager::loadAsync("ui/battle", "NewBattleResultLayer", "", AssetType::Prefab,
                         [=, scene = world().activeScene()](LoadState& loaded) {
                           if (world().activeScene() != scene) return;
                           // Without a prefab there is no view to run the ending, so the curtain
                           // opens and the caller continues from here.
                           if (!loaded.m_prefab) return reveal(curtain, complete);
                           auto& view = loaded.m_prefab.instantiate<NewBattleResultView>();
                           view.viewState_ = viewState;
                           view.onComplete_ = complete;
                           view.uiFade_ = curtain;
                           view.run(view.present());
                         });
}

std::vector<Ref<ResultPage>> NewBattleResultView::pages() const {
  switch (viewState_.mode) {
    case BATTLEMODE::WAVEBATTLE:
      return {m_deckResView, m_nestBattleRes};
    case BATTLEMODE::PORTALBATTLE:
    case BATTLEMODE::PORTALBOSSBATTLE:
      return {m_portalBattleRes, m_helperResView};
    default:
      return {m_deckResView, m_mapBattleRes};
  }
}

Step<> NewBattleResultView::present() {
  m_btNext->onClick.add([this] { pressNext(); });
  if (viewState_.mode == BATTLEMODE::WAVEBATTLE) m_resultBg->sprite = m_monsterNestBg;
  SoundManager& sound = *SoundManager::Instance();
  sound.StopBGM();
  sound.PlayBGM(resultMusic);
  sound.LoadSE(SoundManager::Mode::Battle);  // scout time has released the battle's sounds
  const std::vector<Ref<ResultPage>> all = pages();
  // The first wait comes after every page has been initialized, so the pages can get ready side by
  // side.
  for (const Ref<ResultPage> page : all) page->initialize(viewState_);
  for (const Ref<ResultPage> page : all) co_await until([page] { return page->isReady(); });
  co_await seconds(0.1);
  m_rehearsal->setActive(false);

  if (uiFade_) uiFade_->startFadeIn();
  co_await showTitle();
  // The title plays while the curtain is still opening. The first page waits for both to finish.
  co_await until([this] { return !uiFade_ || uiFade_->state() != UIFade::FADEIN; });
  for (const Ref<ResultPage> page : all) {
    co_await showPage(page);
    // The last page is neither closed nor hidden. It stays in view until the curtain covers it.
    if (page == all.back()) break;
    // This tween is not awaited, so the button shrinks away while the page closes.
    popNext(1, 0).then([this] { m_btNext->object().setActive(false); });
    co_await page->close();
    page->object().setActive(false);
  }

  if (uiFade_) uiFade_->startFadeOut();
  co_await until([this] { return !uiFade_ || uiFade_->state() != UIFade::FADEOUT; });
  object().destroy();
  reveal(uiFade_, onComplete_);
}

Step<> NewBattleResultView::showTitle() {
  if (viewState_.findMyself && viewState_.bossType == guardian) {
    co_await playToEnd(m_nushiClear, "nushi_clear");
    m_nushiClear->object().setActive(false);
  }
  const bool nest = viewState_.mode == BATTLEMODE::WAVEBATTLE;
  if (nest) m_nestLevelInfo->text = nestLabel(*game().battle);
  (nest ? m_nestBattleTitle : m_mapBattleTitle)->setActive(true);
}

Step<> NewBattleResultView::showPage(Ref<ResultPage> page) {
  page->object().setActive(true);
  showing_ = page;
  showBegan_ = world().time();
  co_await page->show();
  // Cleared before the button appears, so from here on a tap has no animation to skip.
  showing_ = {};

  m_btNext->object().setActive(true);
  co_await popNext(0, 1);
  // Set only after the button has fully appeared. `pressNext` ignores a press that comes earlier.
  awaitsNext_ = true;
  co_await until([this] { return !awaitsNext_; });
}

Tween NewBattleResultView::popNext(float from, float to) {
  Object& button = m_btNext->object();
  const auto show = [&button](float shown) {
    // The parent shrinks from 1.5 to 1 while the button fades in. With `from` and `to` swapped the
    // same function plays it backwards.
    button.parent()->setScale(1.5f - shown / 2);
    button.get<CanvasGroup>().alpha = shown;
  };
  // An older tween on the button would go on writing scale and alpha against the new one. The
  // start value is then applied at once, without waiting for the first step of the tween.
  cancelTweens(button);
  show(from);
  return tween(button, from, to, popTime, show);
}

void NewBattleResultView::pressNext() {
  // Taking the flag and clearing it in one step means that a double tap advances one page and
  // plays one sound.
  if (std::exchange(awaitsNext_, false)) playSE("SE-5FIELD_TAP");
}

void NewBattleResultView::skip() {
  if (showing_ && world().time() - showBegan_ >= skipGuard) showing_->skipAnimation();
}

void NewBattleResultView::frame() {
  if (input().up() && !game().state.isDialog) skip();
}

bool NewBattleResultView::backPressed() {
  if (game().state.isConnect) return false;
  // At most one of these two calls has an effect, because a page is either animating or waiting
  // for the button.
  pressNext();
  skip();
  return true;
}

}  // namespace Orvane
