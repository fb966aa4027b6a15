#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"

namespace engine {

// A choice from a list that opens below the widget. The list is a hidden child of the template with one row
// in it, which is copied by its own template for every option.
//
// While it is open, a child "Dropdown List" carries the rows and an object "Blocker" behind it catches
// touches elsewhere. Both stand on canvases of their own.
class Dropdown : public Control, public BackListener {
 public:
  std::vector<std::string> options;
  Ref<Text> label;  // shows the chosen option
  Template row;     // an object with a Button and a Text below it
  Template list;    // an object with the rows' layout, or a scroll view with one in its content
  Action changed;
  FIELDS_OF_AS(Control, "options, value, label, row, list, changed", options, value_, label, row, list,
               changed)

  Event<int> onChanged{this};
  int value() const { return value_; }
  void set(int value);
  void setSilently(int value);

  void open();
  void close();
  bool isOpen() const { return static_cast<bool>(list_); }

  // Where the open list stands in the draw order; the blocker stands one behind it.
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
