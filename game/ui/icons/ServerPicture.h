#pragma once
#include <string>
#include "engine/draw/Image.h"
#include "game/base/Engine.h"

// Loads a picture from the server's picture folder, by its name in a master table; returns an empty sprite
// when that fails. A picture that is shown somewhere already is not loaded again.
Step<Sprite> loadServerPicture(std::string name);

// Shows a server picture in the image of its object. Until it has loaded, and when it can't be loaded, the
// image shows `meanwhile` or the picture of its template.
class ServerPicture : public Component {
 public:
  void show(const std::string& name, const Sprite& meanwhile = {});

 protected:
  void created() override;

 private:
  Step<> load(std::string name);

  Sprite standIn_;
  std::string name_;
  Routine loading_;
};
