/*
 * Each stage starts the next through a callback. SetInit loads the sounds, AnimStart() loads and
 * plays the animation, its end calls ResultCreate(), and the end of the gauges calls
 * ResultDetailCreate(). The monsters and items are kept as copies, since the later stages read
 * them long after SetInit has returned.
 */
#include "game/strengthen/UIStrengthening_Production.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/LoadManager.h"
#include "game/strengthen/StrengtheningAnim.h"
#include "game/strengthen/UIStrengthening_result.h"

using namespace Orvane;

COMPONENT(UIStrengthening_Production)

void UIStrengthening_Production::SetInit(MonsterInfo info, std::vector<StrengthenItemData> itemlist,
                                         MonsterInfo afterinfo) {
  beforeMonster_ = std::move(info);
  useItemList_ = std::move(itemlist);
  afterMonster_ = std::move(afterinfo);
  // In both pairs the state before comes first. `true` picks the monster's own level, `false` that
  // of its skill.
  monster_ = {LevelProgress::of(beforeMonster_, true), LevelProgress::of(afterMonster_, true)};
  skill_ = {LevelProgress::of(beforeMonster_, false), LevelProgress::of(afterMonster_, false)};
  SoundManager::Instance()->LoadSE(SoundManager::Mode::MonsterBox, whileAlive([this] { AnimStart(); }));
}

// Plays the production. When it is missing, the result comes at once.
void UIStrengthening_Production::AnimStart() {
  LoadManager::loadAsyncWithInstantiate(
      "ui/strengthening", "StrengtheningAnim", "", [self = Ref(*this)](LoadState& state) {
        // Loading can outlast this screen. The loaded object then has no parent to go to and is
        // destroyed here.
        if (!self) return state.m_object ? state.m_object->destroy() : void();
        if (!state.m_object) return self->ResultCreate();
        state.m_object->setParent(self->animPoint.get());
        // With an empty item list the animation calls back at once, so ResultCreate() can run
        // inside this call.
        state.m_object->get<StrengtheningAnim>().SetInit(self->useItemList_, self->beforeMonster_,
                                                         [self] { self->ResultCreate(); });
      });
}

void UIStrengthening_Production::ResultCreate() {
  moveY(*animPoint, 0, 0.4f).ease(Ease::outCubic);
  _UIStrengtheningResult->setActive(true);
  CanvasGroup& view = _UIStrengtheningResult->get<CanvasGroup>();
  tween(view.object(), 0, 1, 0.3f, [&view](float alpha) { view.alpha = alpha; });
  // The tween is not waited for, so this hides the view until the fade begins.
  view.alpha = 0;
  // The gauges start during the fade; the callback comes when both have ended or were skipped.
  _UIStrengtheningResult->get<UIStrengthening_result>().SetInit(monster_, skill_,
                                                                [this] { ResultDetailCreate(); });
}

void UIStrengthening_Production::ResultDetailCreate() {
  _UIStrengtheningResult->setActive(false);
  _UIStrengtheningResultDetails->setActive(true);
  // The buttons are where the Skip button was. They wait a moment, so that a tap meant for Skip does not
  // leave the screen.
  CanvasGroup& view = _UIStrengtheningResultDetails->get<CanvasGroup>();
  view.interactable = false;
  after(view.object(), 0.4f, [&view] { view.interactable = true; });
  _UIStrengtheningResultDetails->get<UIStrengthening_resultDetails>().SetInit(beforeMonster_, afterMonster_);
}
