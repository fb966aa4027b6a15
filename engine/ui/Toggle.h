#pragma once
#include "engine/ui/Control.h"

namespace engine {

class ToggleGroup;

// A switch that is on or off. In a group at most one is on.
class Toggle : public Control {
 public:
  Event<bool> onChanged{this};
  Ref<Object> mark;        // shown while the toggle is on
  Ref<ToggleGroup> group;  // by default the nearest above, if any
  FIELDS_OF_AS(Control, "on, changed, mark, group", on_, onChanged, mark, group)

  bool on() const { return on_; }
  // set() calls the listeners when the value changes; setSilently() does not.
  void set(bool on);
  void setSilently(bool on);

  void clicked(const PointerEvent& event) override;

 protected:
  void created() override;
  void destroyed() override;

 private:
  void show();
  bool on_ = false;
};

// Keeps at most one of its toggles on.
class ToggleGroup : public Component {
 public:
  bool mayBeOff = false;  // a tap on the toggle that is on switches it off
  FIELDS(mayBeOff)

 private:
  friend class Toggle;
  std::vector<Ref<Toggle>> toggles_;
};

}  // namespace engine
