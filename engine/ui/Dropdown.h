#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"

namespace engine {

// A choice from a list that opens below the widget. The template holds the hidden list and one row, which is
// copied for every option.
//
// While open, the child "Dropdown List" shows the rows, and an object "Blocker" behind the list closes it
// when the player touches elsewhere. Each stands on its own canvas.
class Dropdown : public Control, public BackListener {
 public:
  std::vector<std::string> options;
  Ref<Text> label;  // shows the chosen option
  Template row;     // a row: an object with a Button, and a Text below it
  Template list;    // the list: an object with a layout for the rows, or a scroll view whose content has one
  FIELDS_OF_AS(Control, "options, value, label, row, list, changed", options, value_, label, row, list,
               onChanged)

  Event<int> onChanged{this};
  int value() const { return value_; }
  void set(int value);
  void setSilently(int value);

  void open();
  void close();
  bool isOpen() const { return static_cast<bool>(list_); }

  // Place of the open list in the draw order; the blocker lies one order behind it.
  SortingLayer layer = "UI";
  int order = 1000;

  void clicked(const PointerEvent& event) override;
  bool backPressed() override;

 protected:
  void created() override;
  void switchedOff() override;

 private:
  int value_ = 0;
  Ref<Object> list_, blocker_;
};

}  // namespace engine
