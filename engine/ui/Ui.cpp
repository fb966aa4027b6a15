/*
 * Installs the world's input and layout callbacks and clears them on destruction, as one captures
 * this object.
 */
#include "engine/ui/Ui.h"

#include "engine/object/World.h"
#include "engine/ui/Layout.h"

namespace engine {

Ui::Ui(World& world) : world_(world) {
  world.onInput = [this] {
    input().frame();
    pointers_.frame(input());
  };
  world.onLayout = [] { layOut(); };
}

Ui::~Ui() { world_.onInput = world_.onLayout = nullptr; }

}  // namespace engine
