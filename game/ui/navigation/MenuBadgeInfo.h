#pragma once
#include <string>

namespace Orvane {

class CommonEventInfo;

// Counts of new things for the badges of all menus. Stored by the footer.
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
  // Updates all values from the server's last reply and the list of new monsters.
  void read(const CommonEventInfo& events);

  static constexpr int most = 99;  // higher counts are shown as this
  static std::string text(int count);

  // The list of monsters that the player has not looked at yet. It is kept when the scene changes.
  static void addNewMosnterID(const std::string& id);
  static bool isNewMosnterID(const std::string& id);
  static bool removeNewMosnterID(const std::string& id);
  static void initNewMonsterList();
  static int countNewMonsterList();
};

}  // namespace Orvane
