#pragma once
#include "engine/input/Input.h"
#include "engine/ui/Pointers.h"

namespace engine {

class World;

// Hooks input, pointer events and layout into a world's frame:
//
//   Input input; World world; Ui ui(world);      in this order, as what goes with the world may still use the
//   input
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
