#pragma once
#include "engine/input/Input.h"
#include "engine/ui/Pointers.h"

namespace engine {

class World;

// Connects input, pointer events and layout to the frame of a world:
//
//   Input input; World world; Ui ui(world);
//
// Create them in this order: objects that are destroyed with the world may still use the input.
class Ui {
 public:
  explicit Ui(World& world);
  ~Ui();
  Ui(const Ui&) = delete;
  Ui& operator=(const Ui&) = delete;

 private:
  World& world_;
  Pointers pointers_;
};

}  // namespace engine
