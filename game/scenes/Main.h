#pragma once
#include <string>

#include "game/base/Engine.h"
#include "game/map/MapProductions.h"

// The root of the map scene. It leads from the start screen through the first-time guides to the running map.
// When the map can't start, it says why and returns to the home.
class Main : public Component {
 public:
  enum MAINSTATE {
    CREATE,
    INITIALIZE,        // loads tables and player
    STARTVIEW,         // waits for the first picture of the map
    STARTVIEWENDWAIT,  // the start screen fades
    STARTVIEWEND,
    TUTEVENT,  // shows the guides that are told once
    UIJUMP,    // opens the screen that another scene asked for
    UIJUMPWAIT,
    MAP,
    INFO,
    UI,
    BATTLE_RESTART,
    DIALOG,  // says why there is no map
    TITLE,   // TITLE and HOME may be set by anybody and leave the scene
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
  static constexpr double timeoutSeconds = 30;  // for loading the player and for the first location

  Step<> Initialize();
  Step<bool> LoadUser();
  Step<bool> waitForMap();
  Step<> TutorialEventCheck();
  Step<bool> tellOnce(const char* scenario);
  Step<> showGuide(Orvane::FirstNestView::EVENT event);
  Step<> onUpdateBadge();
  void giveUp(const std::string& head, const std::string& reason);
};
