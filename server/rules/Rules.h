#pragma once

#include "server/api/Call.h"

// The rules of the calls, one file an area. Each gives the members of its reply.

// Servers.cpp
Json listServers(Call& call);
Json checkServer(Call& call);
Json checkTracking(Call& call);

// Accounts.cpp
Json createUser(Call& call);
Json login(Call& call);
Json setPassword(Call& call);
Json switchUser(Call& call);
Json setRelation(Call& call);
Json inquiryCode(Call& call);

// Players.cpp
Json loadUser(Call& call);
Json checkUser(Call& call);
Json loadProfil(Call& call);
Json saveProfil(Call& call);
Json loadOptions(Call& call);
Json saveOptions(Call& call);
Json loadSteps(Call& call);
Json saveSteps(Call& call);
Json loadCurrency(Call& call);
Json loadItems(Call& call);
Json checkBadge(Call& call);

// Teams.cpp
Json loadDecks(Call& call);
Json saveDecks(Call& call);

// Book.cpp
Json loadBook(Call& call);
Json saveBook(Call& call);

// Contents.cpp
Json loadMasters(Call& call);

// Logs.cpp
Json logAction(Call& call);
Json logSystem(Call& call);
Json logMoving(Call& call);

// Presents.cpp
Json listPresents(Call& call);
Json listReceivedPresents(Call& call);
Json receivePresents(Call& call);

// Bonuses.cpp
Json loginBonus(Call& call);
