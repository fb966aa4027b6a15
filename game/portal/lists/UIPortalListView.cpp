/*
 * Runs a strip of three cards for the selected portal and its neighbours. The selection lives in
 * PortalManager's actorList, not here: opening, arrows and swipes change it there, and
 * updateListView() then refills the cards from it. While the view is open, frame() repeats the
 * refill at intervals and closes the view once nothing is selected. Arrows, drags and the two
 * action buttons all pass isAtRest() first, so that no new move starts during a slide.
 */
#include "game/portal/lists/UIPortalListView.h"

#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/actor/ActorDetector.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/Util.h"
#include "game/core/GameManager.h"
#include "game/map/MapMenuController.h"
#include "game/portal/boss/BossEntry.h"
#include "game/portal/lobby/PortalCheckinView.h"
#include "game/portal/world/PortalManager.h"
#include "game/portal/world/PortalUtils.h"
#include "game/ui/banner/MapBannerLink.h"

namespace Orvane {
namespace {

constexpr float moveDistance = 540, moveSeconds = OrvaneCommon::UIMoveTime, flickWay = 30;
// The longest time for a flick, the pause after a move before isTouchEnd() is true, and the
// interval between refills.
constexpr double flickSeconds = 0.5, restSeconds = 0.3, refillSeconds = 0.25;

SelectablePortalList& list() { return PortalManager::instance->actorList; }

UIPortalListView* carousel() {
  return game().UIPortalList ? game().UIPortalList->find<UIPortalListView>() : nullptr;
}

// The card of one portal.
class PortalCard : public Component {
 public:
  Ref<Text> name, kind, distance, level, coolDownTime, checkInLabel;
  Ref<Image> icon, element;
  Ref<Object> occupation, coolDown, checkIn, boss, tooFar;
  FIELDS(name, kind, distance, level, coolDownTime, checkInLabel, icon, element, occupation, coolDown,
         checkIn, boss, tooFar)

  void setContent(const MapPortal& portal) {
    // If the portal has left the manager's list, the card keeps its previous content.
    const auto group = PortalManager::instance->GetPortalList().GetByPortalId(portal.id);
    if (!group) return;
    // Refills come several times a second, so names and pictures are set only when the portal or
    // its icon changes. A value that can change while the card stays on one portal belongs in
    // setContent() instead.
    if (portal.id != shown_ || portal.objid != shownIcon_) showWhatStays(portal);
    distance->text = std::to_string(static_cast<int>(std::min(group->distanceFromPlayer(), 999.f))) + "m";
    occupation->setActive(portal.m_bOoccupied);

    // `cooldown` is the Unix time at which the wait ends. Minutes are rounded down: 150 seconds
    // left show as 2, and 59 as less than one. Once the time is over the text is hidden with its
    // object.
    const std::int64_t left = portal.cooldown - Util::UnixNow();
    coolDown->setActive(left > 0);
    coolDownTime->text = left < 60 ? "1分未満" : std::to_string(left / 60) + "分";
    const bool inReach = group->isInActiveArea();
    checkIn->setActive(inReach);
    checkInLabel->text = left > 0 ? "ロビーへ" : "チェックイン";
    boss->setActive(inReach && portal.m_portalBossInfo.bExist());
    tooFar->setActive(!inReach);
  }

 private:
  void showWhatStays(const MapPortal& portal) {
    shown_ = portal.id, shownIcon_ = portal.objid;
    name->text = portal.name;
    name->ellipsize();
    kind->text = portal.icon_obj_info() ? portal.icon_obj_info()->name : "";
    level->text = "Lv." + std::to_string(portal.m_portalLevel);
    PortalUtils::showIcon(*icon, portal.icon_obj_info());
    PortalUtils::showElement(*element, portal.m_portalElement);
  }

  std::int64_t shown_ = 0;
  int shownIcon_ = 0;
};

}  // namespace

COMPONENT(PortalCard)
COMPONENT(UIPortalListView)

void UIPortalListView::created() {
  game().UIPortalList = object();
  // Goes through the static open(), which looks the view up at each tap, so the stored function
  // holds no pointer to this instance.
  ActorDetector::tapTargets().openPortalCard = [](const auto& portal) { open(portal->id); };
  MapBannerLink::nowFadeAction = nowFadeAction;
  // The resting height has to be read before the first fade, which moves the object relative to
  // it.
  currentY_ = object().anchoredPosition().y;
  m_strip->setActive(false);
}

void UIPortalListView::open(std::int64_t portalId) {
  UIPortalListView* self = carousel();
  if (!self) return;
  // When the cards are already open, only the selection and their content change, without a new
  // fade.
  list().SelectByPortal(portalId);
  if (list().isSelected() && !self->isOnView_) self->fade(true);
  self->updateListView();
}

void UIPortalListView::closeView() {
  if (UIPortalListView* self = carousel(); self && self->isOnView_) self->fade(false);
}

bool UIPortalListView::nowFadeAction() {
  const UIPortalListView* self = carousel();
  return self && self->fade_.running();
}

void UIPortalListView::fade(bool in) {
  // Changes at the start of the fade, so a closing view refuses taps and a second closeView() at
  // once.
  isOnView_ = in;
  if (!in) PortalManager::instance->ResetListViewTarget();
  // Opening always hides the home menu; closing brings it back only if the side menu is in STANBY.
  if (const Ref<MapMenuController> menu = game().mapMenu)
    if (in || menu->sideMenu().getState() == SideMenu::STANBY) menu->drawHome(!in);
  CanvasGroup& group = object().get<CanvasGroup>();
  // Input stays off during the fade and returns only at the end of fading in.
  group.interactable = group.blocksRaycasts = false;
  m_strip->setActive(true);
  const auto step = [this, &group](float share) {
    group.alpha = share;
    // At share 0 the view lies half its height below the resting place. With a height of 400 and
    // share 0.25 it is 150 lower.
    object().setAnchoredPosition({0, currentY_ - (1 - share) * object().size().y / 2});
  };
  // The new fade starts from the current alpha, so reversing halfway causes no jump.
  fade_.cancel();
  fade_ = tween(object(), group.alpha, in ? 1 : 0, moveSeconds, step).then([this, &group, in] {
    group.interactable = group.blocksRaycasts = in;
    m_strip->setActive(in);
  });
}

// Distances and buttons are updated regularly, because the player may walk while the cards are open.
void UIPortalListView::frame() {
  if (isOnView_ && world().realTime() - filledAt_ >= refillSeconds) updateListView();
}

void UIPortalListView::updateListView() {
  filledAt_ = world().realTime();
  if (!list().GetSelectedPortalInfo()) return closeView();
  const std::shared_ptr<MapPortal> portals[] = {list().GetPrevPortalInfo(), list().GetSelectedPortalInfo(),
                                                list().GetNextPortalInfo()};
  // The strip needs at least three children, ordered previous, selected, next. Both neighbours
  // must exist whenever a portal is selected, as they are dereferenced here.
  for (std::size_t i = 0; i < std::size(portals); ++i)
    m_strip->children().at(i)->get<PortalCard>().setContent(*portals[i]);
}

// --- changing the card

// `direction` 1 moves the cards right, to the previous portal; -1 left, to the next; 0 back to the middle.
// The cards take their new content and a shifted position at once, so that they continue from where the
// finger left them.
void UIPortalListView::moveContents(int direction) {
  untouchAt_ = world().realTime();
  if (direction != 0) direction > 0 ? list().Prev(true) : list().Next(true);
  // After a drag of 200 to the right, direction 1 puts the strip at 200 - 540 = -340. That is
  // where the previous portal's card just was, and the middle card now shows that portal.
  m_strip->setLocalPosition(m_strip->localPosition() - Vec2{static_cast<float>(direction) * moveDistance, 0});
  updateListView();
  slide_ = moveX(*m_strip, 0, moveSeconds).ease(Ease::outCubic);
}

// untouchAt_ starts at -1, so this is already true before the first move.
bool UIPortalListView::isTouchEnd() const { return world().realTime() - untouchAt_ >= restSeconds; }

bool UIPortalListView::isAtRest() const {
  return isOnView_ && !slide_.running() && !swiping_ && !game().state.isMapEvent() &&
         !game().state.isForceEvent();
}

void UIPortalListView::pointerEntered(const PointerEvent&) {
  // The flick time counts from here and not from the start of the drag, so holding still first
  // makes a flick less likely. Another pointer during a swipe does not restart it.
  if (!swiping_) touchAt_ = world().realTime();
}

bool UIPortalListView::dragBegan(const PointerEvent&) {
  if (!isAtRest() || input().touches().size() > 1) return false;
  return swiping_ = true;
}

void UIPortalListView::dragged(const PointerEvent& event) {
  // The strip follows the finger by one card at most, since there is nothing beyond the
  // neighbours.
  const float way = std::clamp(event.position.x - event.pressPosition.x, -moveDistance, moveDistance);
  m_strip->setLocalPosition({way, m_strip->localPosition().y});
}

void UIPortalListView::dragEnded(const PointerEvent& event) {
  swiping_ = false;
  const float way = event.position.x - event.pressPosition.x;
  const bool isFlick = world().realTime() - touchAt_ < flickSeconds && std::abs(way) >= flickWay;
  // A slow drag must exceed 180, a third of a card; a flick needs only 30 in under half a second.
  // Anything less gives 0 and slides back.
  moveContents(isFlick || std::abs(way) > moveDistance / 3 ? (way > 0 ? 1 : -1) : 0);
}

void UIPortalListView::onArrowTap(int direction) {
  if (!isAtRest()) return;
  playSE(SoundManager::TAP_OK);
  moveContents(direction);
}

bool UIPortalListView::backPressed() {
  // Returning false leaves the back press to others when the cards are closed or the game is not
  // on the map.
  if (!isOnView_ || !game().state.isMap()) return false;
  playSE(cancelSound);
  closeView();
  return true;
}

// --- check-in and boss fight

void UIPortalListView::onCheckinTap() {
  const auto portal = list().GetSelectedPortalInfo();
  if (!isAtRest() || !portal) return;
  playSE(SoundManager::TAP_OK);
  // During the cooldown the button still opens the view, but with no check-in, which matches its
  // lobby label.
  PortalCheckinView::Create(portal->id, portal->isCoolingDown() ? CheckinType::None : CheckinType::CheckIn);
}

void UIPortalListView::onBossTap() {
  const auto portal = list().GetSelectedPortalInfo();
  // The boss is checked again because the card may be up to one refill interval old.
  if (!isAtRest() || !portal || !portal->m_portalBossInfo.bExist()) return;
  playSE(SoundManager::TAP_OK);
  run(enterFight(portal->m_portalBossInfo.bossId));
}

Step<> UIPortalListView::enterFight(std::int64_t bossId) {
  const BossEntry::Outcome outcome = co_await BossEntry::join(bossId, "ポータルバトル");
  // A refused entry leaves the cards open for another try. closeView() is static and finds the
  // view again, so no member is used after the wait.
  if (outcome != BossEntry::refused) closeView();
}

}  // namespace Orvane
