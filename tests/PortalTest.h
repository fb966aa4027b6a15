#pragma once
#include "game/portal/lists/UIPortalListView.h"
#include "game/portal/world/PortalInfoManager.h"
#include "game/portal/world/PortalManager.h"
#include "tests/MapTest.h"
#include "tests/PreparedWorld.h"

// The map with its portals, and the ways into them.
class PortalTest : public MapTest {
 protected:
  using MapTest::MapTest;
  using MapPortal = Orvane::MapPortal;
  static constexpr const char* lobby = "PortalInfomationLobby(Clone)";

  static Orvane::PortalManager& portals() { return *Orvane::PortalManager::instance; }
  static Orvane::UIPortalListView& cards() { return game().UIPortalList->get<Orvane::UIPortalListView>(); }

  // With the guides of the lobby behind.
  void goToPortals() {
    game().user->setUserStep("FstPortal", 2);
    beKnown({"FstPortalLv2"});
    goToMap();
    player.wait(5);
  }
  // The nearest one of the country that is wanted.
  static std::shared_ptr<MapPortal> nearPortal(const std::function<bool(const MapPortal&)>& wanted = {}) {
    for (const auto& group : portals().actorList)
      if (group->front()->id != Orvane::PortalInfoManager::VUVAVADA_TRAINING_CENTER_PORTAL_ID &&
          (!wanted || wanted(*group->front())))
        return group->front();
    throw std::runtime_error("no such portal is near");
  }
  // Walks up to it, and brings its card up.
  void approach(const MapPortal& portal) {
    const std::int64_t id = portal.id;
    walkTo({portal.m_mapLat - 0.0003, portal.m_mapLng}, 40);
    onMap();
    Orvane::UIPortalListView::open(id);
    player.wait(20);
  }
  // From the card through all productions into the lobby.
  void checkIn() {
    player.tapPath("Cards/Chosen/Buttons/Button1");
    inLobby();
  }
  // In whichever production shows.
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
