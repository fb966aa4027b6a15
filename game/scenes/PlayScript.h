#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/draw/Screen.h"
#include "engine/ui/ScriptedPlayer.h"

namespace Orvane {

class App;

// Plays the game from a script with one step per line; "#" starts a comment.
//
//   tap PATH           touches an object          tap-text TEXT    touches what shows the text
//   hold PATH SECONDS  drag PATH X Y              type TEXT        into the field that has the focus
//   back               the back key               wait FRAMES
//   until PATH         waits until it is there    until-text TEXT
//   gone PATH          waits until it is gone     state NAME       waits for the game's state: MAP, UI, …
//   walk LATITUDE LONGITUDE                       walks to the place and waits until the player is there
//   read               taps through all that the guide has to say
//   tap-nearest KIND   touches the nearest Monster, Nest or Portal on the map
//   strike TIMES       taps the enemy, five times a second
//   save NAME          saves a picture NAME.png to the folder of pictures
//   save-small NAME    saves the picture at half the size
//
// The words on the buttons of dialogs and of the footer are pictures: tap UIButtonOK, UIButtonCancel, Slot1 to
// Slot6.
class PlayScript {
 public:
  PlayScript(App& app, std::filesystem::path shots);
  // For a play in a window: `frame` runs one frame, and the pictures are taken from `screen`.
  PlayScript(App& app, std::filesystem::path shots, std::function<void()> frame,
             std::shared_ptr<engine::Screen> screen);
  // Throws engine::ScriptFailure with "file:line: why" when a step can't be done.
  void play(const std::filesystem::path& file);
  void step(const std::string& line);
  void save(const std::string& name, bool small = false);

 private:
  App& app_;
  engine::ScriptedPlayer player_;
  const std::filesystem::path shots_;
  std::shared_ptr<engine::Screen> screen_;
};

}  // namespace Orvane
