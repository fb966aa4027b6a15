/*
 * Creates and removes full-screen objects that block touches: background masks, one front mask and
 * one message window. The background masks form a stack in a static list: a new one hides the
 * earlier ones, and when one goes, the newest left is shown. The front mask and the window are
 * each held in one reference, tested before creating, so neither exists twice.
 */
#include "game/ui/navigation/ScreenMasks.h"

#include "game/core/AppManager.h"
#include "game/core/LoadManager.h"

using Orvane::AppManager;

COMPONENT(ScreenBgMask)
COMPONENT(ScreenFrontMask)
COMPONENT(NotificationWindow)

std::vector<Ref<ScreenBgMask>> ScreenBgMask::masks_;

ScreenBgMask* ScreenBgMask::Create() {
  const Template prefab = Orvane::LoadManager::load("Prefabs/UI/General/ScreenBgMask");
  if (!prefab) return nullptr;
  ScreenBgMask& mask = prefab.instantiate<ScreenBgMask>();
  // Destroyed masks must leave the list first, since the loop below dereferences each entry.
  std::erase_if(masks_, [](const auto& one) { return !one; });
  for (const auto& one : masks_) one->object().setActive(false);
  masks_.push_back(mask);
  return &mask;
}

ScreenBgMask* ScreenBgMask::CreateWithTarget(Object& target, FuncOnClickDelegate funcOnClick) {
  ScreenBgMask* mask = Create();
  if (!mask) return nullptr;
  mask->object().setParent(&target);
  // As the first child, the mask lies behind the target's other children.
  mask->object().toFirst();
  mask->object().setActive(true);
  mask->funcOnClick = std::move(funcOnClick);
  return mask;
}

void ScreenBgMask::OnClick() {
  if (funcOnClick) funcOnClick(object());
}

void ScreenBgMask::destroyed() {
  std::erase_if(masks_, [this](const auto& one) { return !one || one.get() == this; });
  // Of A, B and C, closing C shows B again, while closing A leaves C active.
  if (!masks_.empty()) masks_.back()->object().setActive(true);
}

namespace {
Ref<Object> frontMask;
}

void ScreenFrontMask::SetActive(bool bact) {
  if (!bact) {
    if (frontMask) frontMask->destroy();
    // Cleared at once, so Status is false right away and a new mask can follow immediately.
    frontMask = nullptr;
  } else if (!frontMask) {
    frontMask = AppManager::getInstance().createPrefab("Prefabs/UI/General/ScreenFrontMask", "FrontStretch",
                                                       true, true);
  }
}

bool ScreenFrontMask::Status() { return static_cast<bool>(frontMask); }

namespace {
Ref<NotificationWindow> notification;
}

void NotificationWindow::Open(const std::string& text) {
  if (!notification) {
    Object* made = AppManager::getInstance().createPrefab("Prefabs/UI/General/NotificationWindow",
                                                          "FrontStretch", true, true);
    if (!made) return;
    notification = made->get<NotificationWindow>();
    // With an empty handler, taps on the mask do nothing.
    ScreenBgMask::CreateWithTarget(*made, {});
  }
  notification->msgText->text = text;
}

void NotificationWindow::Close() {
  if (notification) notification->object().destroy();
  notification = nullptr;
}
