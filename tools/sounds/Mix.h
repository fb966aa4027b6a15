#pragma once

#include "tools/sounds/Audio.h"

// Puts notes side by side into a room.
class Mix {
 public:
  // A loop is `seconds` long for good: what rings on at its end is heard at its beginning. Without `loop` the
  // sound grows as long as its notes ring.
  Mix(double seconds, bool loop);

  // `pan` -1 left to 1 right; `room` is the part that echoes.
  void add(const Samples& sound, double time, double pan, double gain, double room);

  [[nodiscard]] Audio finish() const;

 private:
  Audio dry, wet;
  bool loop;
};
