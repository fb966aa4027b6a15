#pragma once
#include "engine/input/Input.h"
#include "engine/ui/Pointers.h"

namespace engine {

class World;

// Hooks input, pointer events and layout into a world's frame. Stands beside the world, after it.
class Ui {
 public:
  explicit Ui(World& world);
  ~Ui();
  Ui(const Ui&) = delete;
  Ui& operator=(const Ui&) = delete;

 private:
  World& world_;
  Input input_;
  Pointers pointers_;
};

}  // namespace engine
