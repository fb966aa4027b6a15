#pragma once
#include <gtest/gtest.h>

#include "engine/draw/Drawable.h"
#include "engine/object/World.h"
#include "engine/ui/ScriptedPlayer.h"
#include "engine/ui/Ui.h"

namespace engine {

// A drawable that draws nothing.
class Panel : public Drawable {
 public:
  void draw(Painter&, const Affine&, Color) override {}
  std::optional<Vec2> preferredSize() const override { return wanted; }
  std::optional<Vec2> wanted;
};

// A world with input and a scripted player. A fault that the test does not expect fails it.
class Stage : public testing::Test {
 protected:
  Stage() {
    world.onFault = [this](const std::string& fault) { faults.push_back(fault); };
  }
  ~Stage() override {
    for (const std::string& fault : faults) ADD_FAILURE() << fault;
  }

  Object& panel(const std::string& name, Vec2 size, Vec2 position = {}, Object* parent = nullptr) {
    Object& made = world.create(name, parent);
    made.setSizeDelta(size);
    made.setAnchoredPosition(position);
    made.add<Panel>();
    return made;
  }
  template <class T>
  T& widget(const std::string& name, Vec2 size, Vec2 position = {}, Object* parent = nullptr) {
    T& made = panel(name, size, position, parent).add<T>();
    player.wait(1);
    return made;
  }

  std::vector<std::string> faults;
  Input device;
  World world;
  Ui ui{world};
  ScriptedPlayer player{[this] { world.step(1 / 30.f); }};
};

}  // namespace engine
