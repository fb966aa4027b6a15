#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/draw/Drawable.h"
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"
#include "game/data/Enums.h"

namespace engine {
class BoxArea;
class Skeleton;
}  // namespace engine

namespace Orvane {

struct Actor;
struct EnemyInfo;
struct MonsterInfo;
struct NestInfo;
struct PlayerInfo;
struct PortalInfo;

enum class MOTION : int {
  NONE,
  IDLE,
  ATTACK,
  DAMAGE,
  DAMAGE2,  // with a white flash
  APPEAR,
  VANISH,
  APPEARBOSS,
  WHITE,
  PORTAL_IDLE,
  PORTAL_COOLDOWN,
  PORTAL_BOSS,
};
enum class MOTIONSTATE : int { NONE, COMPLATE, ERROR };
// Where a view is used.
enum class MONSTERTYPE : int { DEFAULT, MAPPOP, PORTALPOP, NESTPOP, DECK, UI, ENEMY };

// Shows the figure of one monster, enemy, nest or portal: on the map, in a battle, on a page or at home.
// GameManager::createMonsterActorObject and its sister functions create views. The figure is loaded later; it
// becomes the child `actorObject()`, with its feet at this object's origin. Functions that need the figure do
// nothing before that.
class ActorDetector : public Component {
 public:
  // Runs once when loading has ended, with the figure's object or null. Does not run when the view is
  // destroyed before.
  using onComplete = std::function<void(Object* skeleton)>;
  using onMotionComplete = std::function<void(MOTIONSTATE)>;
  enum class RENDERSTEP : int { NONE, START, UPDATE, END };

  static constexpr float CollisionSizeRate = 1.8f, CollisionSizeRatePortal = 2.5f, CollisionActionTime = 1;

  MONSTERTYPE monsterType = MONSTERTYPE::DEFAULT;
  float baseScale = 1;  // the figure's scale; APPEAR and APPEARBOSS let the view grow to this size

  // --- What is shown. The view keeps a copy of the record, but only a reference to a portal's record.
  void setEnemySkeleton(const EnemyInfo& enemy, MONSTERTYPE type, onComplete callback, MOTION motion);
  void setMonsterSkeleton(const MonsterInfo& monster, onComplete callback, MOTION motion);
  void setNestSkeleton(const NestInfo& nest, onComplete callback);
  void setPortal(const std::shared_ptr<PortalInfo>& portal, onComplete callback);
  void setPlayerSkeleton(const PlayerInfo& player, onComplete callback);
  void setRareEffect(bool on) { isRare_ = on; }  // call it before the figure is loaded

  // The record that is shown. Null before one is set, and when the portal no longer exists.
  std::shared_ptr<Actor> actor() const { return actor_ ? actor_ : portal_.lock(); }
  void actor(std::shared_ptr<Actor> record) { actor_ = std::move(record); }
  const EnemyInfo* enemy() const;  // null for other kinds
  bool isComplete() const { return isComplete_; }
  Object* actorObject() const { return actorObject_.get(); }
  Skeleton* skeletonAnimation() const;

  void destroyActorObject(bool removeFromSpawnList);
  void destroy() { object().destroy(); }

  // --- Where it is drawn and touched.
  void setPosition(float x, float y) { object().setLocalPosition({x, y}); }
  // Gives the figure its own place in the draw order, also before it is loaded. Without this call it is drawn
  // as a part of the canvas above.
  void setLayer(SortingLayer layer, int order);
  Sorting sorting() const;
  void setRenderEnable(bool on);  // a hidden figure stands still and can't be touched
  bool isRenderEnabled() const;
  bool contains(Vec2 world) const;
  // The front-most view at a point among those below `parent`, or null.
  static ActorDetector* at(const Object& parent, Vec2 world);

  // --- Motions of monsters and enemies. False when the motion runs already and is not forced. Only IDLE,
  // VANISH and APPEARBOSS call back.
  bool setMotion(MOTION motion, onMotionComplete callback = {}, bool force = false);
  MOTION motionID() const { return motionID_; }
  void setMotionPause();
  void setMotionResume();

  // --- The colour over the figure. Its alpha is the strength. Only these functions write Skeleton::flash.
  void setOverlay(Color color);
  Tween fadeOverlay(Color from, float seconds);  // fades the colour out; replaces a running fade
  void SetRenderStep(RENDERSTEP step);           // START and UPDATE: all white; else as drawn
  Step<> WhiteFlash();

  // --- The icons of a portal.
  void setPortalMotion(MOTION motion, const PortalInfo& portal, bool force);
  void setPortalMotion(MOTION motion, int objectID, int number, bool mark, bool force);
  void setPortalMotionSelect(bool selected, bool boss, int objectID, bool event);
  void setPortalMotionEvent(bool event);
  void setPortalMotionPlate(MOTION motion);
  void setPortalMotionIcon(const std::string& iconName);
  void setPortalMotionNumber(int value);
  void setPortalMotionMark(bool mark);
  void setPortalMotionDisable(bool disabled);

  void SetElement(ACTOR_ATTRIBUTE element) { element_ = element; }
  ACTOR_ATTRIBUTE GetElement() const { return element_; }

  // --- Taps on the map. The map scene fills in what they open.
  struct TapTargets {
    std::function<bool()> startBattle;  // begins the session's battle; false when that fails
    std::function<void(ActorDetector& nest)> openNest;
    std::function<void(const std::shared_ptr<PortalInfo>&)> openPortalCard;
  };
  static TapTargets& tapTargets();
  void setTapAction();  // a short pulse as an answer to a tap
  void onMonsterEventClick();
  void onMonsterNestEventClick();
  void onPortalEventClick();
  // For taps that come by a button.
  static void onPortalEventClick(const PointerEvent& event);
  Routine portalDisposable;  // while it runs, a tap on the portal does nothing
  // Prepare the battle session for this enemy. False when no battle can begin.
  bool setBattleInfo();
  bool setBattleInfoFromMapSpawnList();

 protected:
  void destroyed() override;

 private:
  using Arrival = void (ActorDetector::*)();
  void setActor(const char* tag, float scale, MOTION motion, onComplete callback);
  void loadMonsterObject(int objid, Arrival arrival);
  void load(const std::string& bundle, const std::string& asset, const std::string& path, Arrival arrival);
  void take(Object* figure, Arrival arrival);
  void enemyArrived();
  void monsterArrived();
  void nestArrived();
  void growInAura();
  bool is(std::initializer_list<ACTORTYPE> types) const;

  void playMotion();
  void playThenStand(const char* animation);
  Tween popUp(float scale);
  void completeMotion();
  void showSlot(const char* slot, bool on);
  void resetCollision();
  void beginBattle();

  std::shared_ptr<Actor> actor_;
  std::weak_ptr<Actor> portal_;  // the record of a portal, which owns this view
  onComplete onComplete_;
  onMotionComplete onMotionComplete_;
  Ref<Object> actorObject_, rareEffect_, rareEffectFront_, tapEffect_;
  Ref<Drawable> figure_;
  Ref<BoxArea> touchArea_;
  Vec2 touchSize_;  // the size of the touch area as loaded
  std::optional<Sorting> sorting_;
  Color overlay_{1, 1, 1, 0};
  MOTION motionID_ = MOTION::NONE;
  ACTOR_ATTRIBUTE element_ = ACTOR_ATTRIBUTE::NONE;
  Tween overlayFade_, popUp_, vanishing_, pulse_, collisionReset_;
  bool isComplete_ = false, isRare_ = false, leavesSpawnList_ = false;
  bool holdsMap_ = false;  // true between a tap and the battle
};

}  // namespace Orvane
