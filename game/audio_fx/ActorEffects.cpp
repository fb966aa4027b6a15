/*
 * Plays skeleton animations on an actor view and keeps them sorted in front of its figure. A
 * Create function finds the view on the parent, builds the prefab below the figure, starts the
 * animation and links its signals to the callback. From then on lateFrame copies the figure's
 * sorting again and again. The emerge effect destroys itself at the end, while the vanish effect
 * reports its end and waits for its caller to destroy it.
 */
#include "game/audio_fx/ActorEffects.h"

#include "game/actor/ActorDetector.h"
#include "game/actor/SkeletonGeometry.h"

namespace Orvane {

COMPONENT(EffEmerge)
COMPONENT(EffVanish)

namespace {

// The parent of the effect: the actor's figure, or the view when the figure is missing. So the effect always
// plays and ends.
Object& holderOf(const ActorDetector& view) {
  return view.actorObject() ? *view.actorObject() : view.object();
}

}  // namespace

Object* EffEmerge::Create(Object& parent, EffectManager::onActionComplate callback) {
  const Ref<ActorDetector> view = parent.find<ActorDetector>();
  if (!view) return nullptr;
  // Shows the figure once more at the end, so it becomes visible even if the animation never sent
  // its event.
  const auto end = [view, callback = std::move(callback)] {
    view->setRenderEnable(true);
    if (callback) callback();
  };
  Object* effect = createEffect("prefabs/Effect/eff_MapEmerge", &holderOf(*view), end);
  if (!effect) return nullptr;
  effect->setScale(2);
  effect->get<EffEmerge>().figure_ = view;
  Skeleton& puff = *effect->findInChildren<Skeleton>(true);
  puff.play("eff_Emerge", false);
  // The figure appears in the middle of the animation, when the cloud covers it. The event name
  // need only contain "zako_come".
  puff.on(Skeleton::Moment::event, [view](const Skeleton::Signal& signal) {
    if (signal.event.find("zako_come") != std::string::npos) view->setRenderEnable(true);
  });
  puff.on(Skeleton::Moment::end, [effect, end](const Skeleton::Signal&) {
    effect->destroy();
    end();
  });
  return effect;
}

void EffEmerge::lateFrame() {
  // Read anew in each frame because the figure's sorting can change. One order higher keeps the
  // cloud just in front of it.
  if (figure_) setEffectSorting(object(), {figure_->sorting().layer, figure_->sorting().order + 1});
}

Object* EffVanish::Create(Object& parent, EffectManager::onActionComplate callback) {
  ActorDetector* view = parent.find<ActorDetector>();
  if (!view) return nullptr;
  Object& holder = holderOf(*view);
  Object* effect = createEffect("prefabs/Effect/eff_MapVanish", &holder, callback);
  if (!effect) return nullptr;
  // Centres the flash on the body, or on the middle of the holder's rectangle when the skeleton
  // has no centre bone. Without a skeleton the effect stays where it was created.
  if (const Skeleton* figure = view->skeletonAnimation())
    effect->setLocalPosition(
        SkeletonGeometry::getMonsterCenterPoint(*figure).value_or(holder.rect().center()));
  // Cancels the parent's scale, also for a rare monster that is still growing.
  effect->setScale(1 / std::max(holder.scale().x, view->baseScale));
  effect->get<EffVanish>().figure_ = view;
  Skeleton& flash = *effect->findInChildren<Skeleton>(true);
  flash.play("zako_encount", false);
  // The effect isn't destroyed here; for a tapped monster, beginBattle does that.
  if (callback) flash.on(Skeleton::Moment::end, [callback](const Skeleton::Signal&) { callback(); });
  return effect;
}

void EffVanish::lateFrame() {
  if (figure_) setEffectSorting(object(), {"Front", figure_->sorting().order + 1});
}

}  // namespace Orvane
