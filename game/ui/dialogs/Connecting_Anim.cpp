/*
 * Controls the waiting indicator: its cover, its animation and the notice of a lost connection.
 * The newest instance registers itself on creation, and Connecting finds it through getInstance()
 * and shows it for as long as the Connecting object lives. show() and hide() also keep the game's
 * isConnect flag in step, while the two NoImage methods move only the cover.
 */
#include "game/ui/dialogs/Connecting_Anim.h"

#include "engine/draw/Image.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/net/http/OrvHttpManager.h"

COMPONENT(Connecting_Anim)

namespace {
Ref<Connecting_Anim> newest;
}

void Connecting_Anim::create() {
  if (const Template prefab = Orvane::LoadManager::load("Prefabs/test/Connecting"))
    prefab.instantiate(world().find("FadeCanvas"));
}

// Searches the scene when no living instance is registered; the result may still be null.
Connecting_Anim* Connecting_Anim::getInstance() {
  if (!newest)
    if (Object* object = world().find("FadeCanvas/Connecting(Clone)"))
      newest = object->find<Connecting_Anim>();
  return newest.get();
}

void Connecting_Anim::created() {
  newest = this;
  // Without this the wait would be counted from time 0, and the notice could appear at once.
  idleAt_ = world().realTime();
  curtain->setActive(false);
  commonLoad->setActive(false);
}

void Connecting_Anim::show(bool curtainDraw) {
  // Even when fully transparent the cover is active, so it blocks touches in both cases.
  curtain->get<Image>().color.a = curtainDraw ? 0.5f : 0;
  curtain->setActive(true);
  commonLoad->setActive(true);
  game().state.isConnect = true;
}

void Connecting_Anim::hide() {
  curtain->setActive(false);
  commonLoad->setActive(false);
  game().state.isConnect = false;
}

void Connecting_Anim::showNoImage() { curtain->setActive(true); }
void Connecting_Anim::hideNoImage() { curtain->setActive(false); }

void Connecting_Anim::frame() {
  constexpr double secondsToNotice = 5;
  // Also for calls without animation, behind a screen's own lock.
  const bool cutOff = Orvane::Net::OrvHttpManager::isCutOff();
  // The wait is measured from the start of the call, not from the cut: if the animation starts at
  // 100 s and the connection is lost at 103 s, the notice appears just after 105 s.
  if (!commonLoad->activeSelf() && !cutOff) idleAt_ = world().realTime();
  // The notice would lie over the buttons of a dialog that waits for the player.
  const bool playerAsked = game().state.isDialog && !commonLoad->activeSelf();
  notice->setActive(cutOff && !playerAsked && world().realTime() - idleAt_ > secondsToNotice);
}

// Without the indicator, nothing would reset isConnect.
void Connecting_Anim::destroyed() {
  // An older indicator that is destroyed late must not end the wait shown by the newest.
  if (newest.get() == this && commonLoad->activeSelf()) game().state.isConnect = false;
}

Connecting::Connecting(bool curtainDraw) : indicator_(Connecting_Anim::getInstance()) {
  if (indicator_) indicator_->show(curtainDraw);
}

Connecting::~Connecting() {
  // hide() uses both children, so it is left out when one of them has already been destroyed.
  if (indicator_ && indicator_->curtain && indicator_->commonLoad) indicator_->hide();
}
