#pragma once
#include <string>
#include "engine/draw/Image.h"
#include "game/base/Engine.h"

// A picture of the server's picture folder, by its name in a master table; none when it can't be had.
Step<Sprite> loadServerPicture(std::string name);

// Shows such a picture in the image of its object. Until it has come, and when it does not come, the image shows
// what the caller has at hand, or is as its template made it.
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
