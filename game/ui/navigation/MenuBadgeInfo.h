#pragma once
#include <string>

namespace Orvane {

class CommonEventInfo;

// What waits behind the menus: the footer keeps it, and all menus draw their marks from it.
struct MenuBadgeInfo {
  bool mainMenu = false;
  bool friendMenu = false;
  bool gacha = true;
  bool portalMenu = false;
  bool monster = false;
  int monsterCount = 0;
  bool tropy = false;
  int tropyCount = 0;
  bool present = false;
  int presentCount = 0;
  bool friend_ = false;
  int friendCount = 0;
  bool friendRequest = false;
  int friendRequestCount = 0;
  bool share = false;
  int shareCount = 0;

  void clear() { *this = {}; }
  // As the server's last reply and the list of new monsters say.
  void read(const CommonEventInfo& events);

  static constexpr int most = 99;  // no mark shows more
  static std::string text(int count);

  // Monsters that the player has not looked at yet. The list outlives the scenes.
  static void addNewMosnterID(const std::string& id);
  static bool isNewMosnterID(const std::string& id);
  static bool removeNewMosnterID(const std::string& id);
  static void initNewMonsterList();
  static int countNewMonsterList();
};

}  // namespace Orvane
