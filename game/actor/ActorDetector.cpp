/*
 * Loads the figure for a view, attaches it and controls where it is drawn and touched. A setter
 * stores the record and the wanted motion, then starts an asynchronous load that ends in take(),
 * which hangs the figure below the view, applies the layer and colour set in the meantime, calls
 * back and runs the arrival step of monsters, enemies and nests. Layer, colour and motion may
 * therefore be set before the figure exists, because they are kept in fields until then.
 */
#include "game/actor/ActorDetector.h"

#include "engine/skeleton/Skeleton.h"
#include "engine/ui/BoxArea.h"
#include "game/actor/SkeletonGeometry.h"
#include "game/audio_fx/EffMonster.h"
#include "game/audio_fx/EffectManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/data/PortalInfo.h"

namespace Orvane {

COMPONENT(ActorDetector)

// --- loading

void ActorDetector::setEnemySkeleton(const EnemyInfo& enemy, MONSTERTYPE type, onComplete callback,
                                     MOTION motion) {
  actor_ = std::make_shared<EnemyInfo>(enemy);
  // Only the view's copy changes its type, and setMotion() accepts MONSTER, so the motions work
  // whatever type the caller's record has.
  actor_->actorType = ACTORTYPE::MONSTER;
  monsterType = type;
  setActor("Monster", type == MONSTERTYPE::MAPPOP ? enemy.scaleMap : enemy.scale, motion,
           std::move(callback));
  loadMonsterObject(enemy.objid, &ActorDetector::enemyArrived);
}

void ActorDetector::setMonsterSkeleton(const MonsterInfo& monster, onComplete callback, MOTION motion) {
  actor_ = std::make_shared<MonsterInfo>(monster.clone(ACTORTYPE::MONSTER));
  const MonsterObjectInfo* art = game().master.getMonsterObject(monster.objid);
  setActor("Monster", art ? art->scale : 1, motion, std::move(callback));
  loadMonsterObject(monster.objid, &ActorDetector::monsterArrived);
}

void ActorDetector::setNestSkeleton(const NestInfo& nest, onComplete callback) {
  actor_ = std::make_shared<NestInfo>(nest);
  const PortalObjectInfo* known = game().master.getPortalObject(nest.objid);
  const PortalObjectInfo art = known ? *known : PortalObjectInfo();
  setActor("Nest", art.scale, MOTION::IDLE, std::move(callback));
  load(art.assetBundleName, art.assetName, {}, &ActorDetector::nestArrived);
}

void ActorDetector::setPortal(const std::shared_ptr<PortalInfo>& portal, onComplete callback) {
  // actor() prefers actor_ to portal_, so a record left from an earlier setter would hide the
  // portal.
  actor_ = nullptr;
  portal_ = portal;
  const PortalObjectInfo art = portal->icon_obj_info() ? *portal->icon_obj_info() : PortalObjectInfo();
  setActor("Portal", art.scale, MOTION::IDLE, std::move(callback));
  load(art.assetBundleName, art.assetName, std::string(OrvaneCommon::ABPortalPath) + art.pathName, nullptr);
}

void ActorDetector::setPlayerSkeleton(const PlayerInfo& player, onComplete callback) {
  actor_ = std::make_shared<PlayerInfo>(player);
  setActor("Player", 50, MOTION::IDLE, std::move(callback));
  load({}, {}, "Prefabs/Player", nullptr);
}

void ActorDetector::setActor(const char* tag, float scale, MOTION motion, onComplete callback) {
  object().tag = tag;
  baseScale = scale;
  // Only stored here; for monsters and enemies playMotion() starts it from the arrival step,
  // unless setMotion() has put another in its place by then.
  motionID_ = motion;
  onComplete_ = std::move(callback);
  actor()->width = actor()->height = 64;
}

// Loads a monster's figure. When the tables lack it, this fails like the load of a missing file.
void ActorDetector::loadMonsterObject(int objid, Arrival arrival) {
  const MonsterObjectInfo* art = game().master.getMonsterObject(objid);
  load(art ? art->assetBundleName : "", art ? art->assetName : std::to_string(objid), {}, arrival);
}

void ActorDetector::load(const std::string& bundle, const std::string& asset, const std::string& path,
                         Arrival arrival) {
  // The answer may come after the view is gone, so the lambda holds a Ref rather than a plain
  // pointer. A figure that arrives too late has no owner and is destroyed here.
  LoadManager::loadAsyncWithInstantiate(bundle, asset, path, [self = Ref(this), arrival](LoadState& loaded) {
    if (self && !self->object().dying())
      self->take(loaded.m_object.get(), arrival);
    else if (loaded.m_object)
      loaded.m_object->destroy();
  });
}

// Takes over the loaded figure. Null means that loading has failed.
void ActorDetector::take(Object* figure, Arrival arrival) {
  if (figure) {
    actorObject_ = figure;
    figure->setParent(&object());
    figure->setLocalPosition({0, 0});
    figure->setScale(figure->scale() * baseScale);
    figure->tag = "Actor";
    figure_ = figure->get<Drawable>();
    figure_->raycastTarget = false;
    touchArea_ = figure->add<BoxArea>();
    touchArea_->center = figure->rect().center();
    touchArea_->size = touchSize_ = figure->size();
    if (sorting_) setLayer(sorting_->layer, sorting_->order);
    setOverlay(overlay_);
  }
  // The callback is moved out of its field first, so it runs once. While it runs, isComplete()
  // still has its earlier value.
  if (const onComplete callback = std::exchange(onComplete_, {})) callback(figure);
  isComplete_ = figure != nullptr;
  // The arrival steps use the skeleton without a check, so a figure of another kind skips them, as
  // does a first load that failed.
  if (arrival && skeletonAnimation()) (this->*arrival)();
}

void ActorDetector::enemyArrived() {
  if (!isRare_ && monsterType == MONSTERTYPE::MAPPOP) {
    setRenderEnable(false);  // hidden until the effect covers it
    EffectManager::getInstance().setEffect(EffectManager::EMERGE, object());
  }
  playMotion();
  // Comes after playMotion() and may overlap with its pop-up: that one scales the view, this one
  // the figure inside it.
  if (isRare_) growInAura();
}

void ActorDetector::monsterArrived() {
  if (monsterType == MONSTERTYPE::MAPPOP)
    EffectManager::getInstance().setEffect(EffectManager::EMERGE, object());
  playMotion();
}

void ActorDetector::nestArrived() {
  skeletonAnimation()->play("portal_popup", false);
  skeletonAnimation()->queue(OrvaneCommon::Anim_Portal, true);
}

// Adds the aura of a rare monster and lets the monster grow. The aura has the same size for all monsters:
// rays around the body, and sparks that rise from the feet.
void ActorDetector::growInAura() {
  Object& figure = *actorObject_;
  // Read before the figure shrinks to 0 below, since it is both the target of the growth and the
  // divisor for the aura's scale.
  const float full = figure.scale().x;
  const auto aura = [&](const char* path, Vec2 place) -> Object* {
    const Template prefab = LoadManager::load(path);
    if (!prefab) return nullptr;
    Object& made = prefab.instantiate(&figure);
    made.setLocalPosition(place);
    // Cancels the figure's scale: at full 0.5 the aura gets 2, and 0.5 * 2 is 1 once the figure is
    // grown.
    made.setScale(1 / full);
    return &made;
  };
  const Vec2 body = SkeletonGeometry::getMonsterCenterPoint(*skeletonAnimation()).value_or(Vec2());
  rareEffect_ = aura("prefabs/Monster/EffMonsterRare", body);
  rareEffectFront_ = aura("prefabs/Monster/EffMonsterRareF", {});
  // Sorts the new effects around the figure. A view that so far followed its canvas takes over the
  // canvas's layer and order as its own here and keeps them.
  setLayer(sorting().layer, sorting().order);
  // Passes the figure's present state on to the effects, so that a hidden figure does not show its
  // aura.
  setRenderEnable(isRenderEnabled());
  figure.setScale(0);
  scaleTo(figure, full, 0.7f).ease(Ease::outBack);
}

const EnemyInfo* ActorDetector::enemy() const { return dynamic_cast<const EnemyInfo*>(actor_.get()); }
Skeleton* ActorDetector::skeletonAnimation() const { return dynamic_cast<Skeleton*>(figure_.get()); }

bool ActorDetector::is(std::initializer_list<ACTORTYPE> types) const {
  const auto record = actor();
  return record && std::ranges::find(types, record->actorType) != types.end();
}

// --- drawing and touching

void ActorDetector::setLayer(SortingLayer layer, int order) {
  sorting_ = Sorting{layer, order};
  if (figure_) figure_->ownSorting = sorting_;
  // The rays go behind the figure and the sparks in front: at order 10 they get 9 and 11.
  if (rareEffect_) setEffectSorting(*rareEffect_, {layer, order - 1});
  if (rareEffectFront_) setEffectSorting(*rareEffectFront_, {layer, order + 1});
  if (EffMonster* bubbles = object().find<EffMonster>()) bubbles->setLayer(layer, order);
}

Sorting ActorDetector::sorting() const {
  if (sorting_) return *sorting_;
  const Canvas* canvas = object().findInParents<Canvas>();
  return canvas ? Sorting{canvas->sortingLayer, canvas->order} : Sorting();
}

void ActorDetector::setRenderEnable(bool on) {
  if (!figure_) return;
  figure_->setEnabled(on);
  touchArea_->setEnabled(on);
  if (rareEffect_) rareEffect_->setActive(on);
  if (rareEffectFront_) rareEffectFront_->setActive(on);
}

bool ActorDetector::isRenderEnabled() const { return figure_ && figure_->enabled(); }

// False until the figure has arrived, because the touch area is made in take().
bool ActorDetector::contains(Vec2 world) const {
  return touchArea_ && !object().dying() && touchArea_->contains(world);
}

// When two views have the same draw order, the later one in the tree is in front.
ActorDetector* ActorDetector::at(const Object& parent, Vec2 world) {
  ActorDetector* front = nullptr;
  for (ActorDetector* view : parent.allInChildren<ActorDetector>())
    if (view->contains(world) && (!front || view->sorting() >= front->sorting())) front = view;
  return front;
}

}  // namespace Orvane
