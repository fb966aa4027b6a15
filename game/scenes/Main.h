#pragma once
#include <string>

#include "game/base/Engine.h"
#include "game/map/MapProductions.h"

// The root of the map scene. It leads from the start screen through the first-time guides to the living map,
// or with a word of explanation back home.
class Main : public Component {
 public:
  enum MAINSTATE {
    CREATE,
    INITIALIZE,        // tables and player are loading
    STARTVIEW,         // waits for the first picture of the map
    STARTVIEWENDWAIT,  // the start screen fades
    STARTVIEWEND,
    TUTEVENT,  // what is told once
    UIJUMP,    // opens what another scene asked for
    UIJUMPWAIT,
    MAP,
    INFO,
    UI,
    BATTLE_RESTART,
    DIALOG,  // tells why there is no map
    TITLE,   // set by anybody, these two lead away
    HOME,
    EXIT,
    MAINSTATE_NUM
  };
  MAINSTATE status = CREATE;

  // Stop and restart the coming of monsters and nests.
  static void pauseGame();
  static void resumeGame();

 protected:
  void started() override { runLasting(Initialize()); }
  void frame() override;
  void destroyed() override;

 private:
  static constexpr double patience = 30;  // seconds, for the player's data and for the first fix

  Step<> Initialize();
  Step<bool> LoadUser();
  Step<bool> waitForMap();
  Step<> TutorialEventCheck();
  Step<bool> tellOnce(const char* scenario);
  Step<> showGuide(Orvane::FirstNestView::EVENT event);
  Step<> onUpdateBadge();
  void giveUp(const std::string& head, const std::string& reason);
};
