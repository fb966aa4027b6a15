/*
 * Hangs a 540 by 960 page under UIPoint, switches on its controller's fade-in and its destruction
 * after fade-out, and titles its head with the key.
 */
#pragma once
#include <string>

#include "engine/draw/Drawable.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIController.h"

// Adds an empty full screen, for tests of things that stand on screens.
inline Object& addPage(const std::string& key, bool wantsBackground = false) {
  // UIPoint must exist before the call, because its pointer is used at once.
  Object& page = Orvane::LayerSet::getParentCanvasPoint("UIPoint")->addChild(key);
  page.setSize({540, 960});
  page.add<CanvasGroup>();
  auto& screen = page.add<Orvane::UIController>();
  screen.m_screenKey = key;
  screen.m_bStartUpFadeIn = screen.m_bDestroyAfterFadeOut = true;
  screen.m_bViewBackGround = wantsBackground;
  Template("Prefabs/Parts/ScreenBack").instantiate(&page);
  Template("Prefabs/Parts/ScreenHead").instantiate(&page).child("Title").get<Text>().text = key;
  return page;
}
