#pragma once

#include "tools/sounds/Audio.h"

// Mixes notes into a stereo sound with reverb.
class Mix {
 public:
  // With `loop` the sound is exactly `seconds` long, and notes that still ring at its end continue at its
  // beginning. Without `loop` the sound gets longer until its last note has faded.
  Mix(double seconds, bool loop);

  // `pan` goes from -1 (left) to 1 (right). `room` is the part that gets reverb.
  void add(const Samples& sound, double time, double pan, double gain, double room);

  Audio finish() const;

 private:
  Audio dry_, wet_;
  bool loop_;
};
