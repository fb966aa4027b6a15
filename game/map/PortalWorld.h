#pragma once
#include "game/map/GeoPos.h"

// All that the map asks of the portals.
namespace Orvane::PortalWorld {

// The list is fetched anew when the view has moved far enough; around the given place in any case.
void refresh(GeoPos around = {});
bool isReady();  // the first list stands on the map
bool isFakePortalDue();

bool areCardsOnView();
bool doCardsHoldTouches();
void closeCards();

void openPendingCheckin();  // the one that the home scene has asked for
void openShareList(bool history);

}  // namespace Orvane::PortalWorld
