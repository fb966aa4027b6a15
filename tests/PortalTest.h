#pragma once
#include "game/portal/lists/UIPortalListView.h"
#include "game/portal/world/PortalInfoManager.h"
#include "game/portal/world/PortalManager.h"
#include "tests/MapTest.h"
#include "tests/PreparedWorld.h"

// The map with its portals, and the ways to open them.
class PortalTest : public MapTest {
 protected:
  using MapTest::MapTest;
  using MapPortal = Orvane::MapPortal;
  static constexpr const char* lobby = "PortalInfomationLobby(Clone)";

  static Orvane::PortalManager& portals() { return *Orvane::PortalManager::instance; }
  static Orvane::UIPortalListView& cards() { return game().UIPortalList->get<Orvane::UIPortalListView>(); }

  // Opens the map with the guides of the lobby already read.
  void goToPortals() {
    game().user->setUserStep("FstPortal", 2);
    beKnown({"FstPortalLv2"});
    goToMap();
    player.wait(5);
  }
  // The nearest generated portal for which `wanted` returns true.
  static std::shared_ptr<MapPortal> nearPortal(const std::function<bool(const MapPortal&)>& wanted = {}) {
    for (const auto& group : portals().actorList)
      if (group->front()->id != Orvane::PortalInfoManager::VUVAVADA_TRAINING_CENTER_PORTAL_ID &&
          (!wanted || wanted(*group->front())))
        return group->front();
    throw std::runtime_error("no such portal is near");
  }
  // Walks to the portal and opens its card.
  void approach(const MapPortal& portal) {
    const std::int64_t id = portal.id;
    walkTo({portal.m_mapLat - 0.0003, portal.m_mapLng}, 40);
    onMap();
    Orvane::UIPortalListView::open(id);
    player.wait(20);
  }
  // Checks in by the card and waits through all productions until the lobby is open.
  void checkIn() {
    player.tapPath("Cards/Chosen/Buttons/Button1");
    inLobby();
  }
  // Presses the button of the current production, whichever it is.
  static void goOn() {
    for (Button* next : world().find("UIFPoint")->allInChildren<Button>())
      if (next->usable()) return next->press();
  }
  void inLobby() {
    const auto there = [] {
      goOn();
      if (Object* guide = world().find("NaviWindow(Clone)")) guide->call("onEventClick");
      return world().find(lobby) && footer().isBackMenu() && !footer().isSliding();
    };
    player.waitFor("the lobby", there, 900);
  }
  void leaveLobby() {
    player.pressBack();
    player.wait(10);
    onMap();
  }
};
