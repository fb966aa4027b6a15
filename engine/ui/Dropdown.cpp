/*
 * Shows a list of options and keeps the chosen index and the label in step. open() builds the
 * blocker and the list with one row per option; a tap on a row closes both before it sets the
 * value. The two references are the open state, and close() clears them.
 */
#include "engine/ui/Dropdown.h"

#include "engine/draw/Image.h"
#include "engine/draw/View.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollRect.h"

namespace engine {

COMPONENT(Dropdown)

void Dropdown::created() {
  Control::created();
  setSilently(value_);
}

void Dropdown::setSilently(int value) {
  // Limits the index to the options: 5 of 3 options becomes 2. Without options the upper limit is
  // -1, and the outer max makes it 0.
  value_ = std::max(0, std::min(value, static_cast<int>(options.size()) - 1));
  if (label) label->text = options.empty() ? "" : options[static_cast<std::size_t>(value_)];
}

void Dropdown::set(int value) {
  const int before = value_;
  setSilently(value);
  // Compared after limiting, so a value that lands on the present choice fires nothing.
  if (value_ != before) onChanged.fire(value_);
}

void Dropdown::open() {
  if (isOpen() || options.empty()) return;
  Object& blocker = world().create("Blocker");
  blocker.setSizeDelta({view().world().w, view().world().h});
  blocker.add<Image>().color = {0, 0, 0, 0};
  blocker.add<Button>().onClick.add(this, [this] { close(); });
  Object& shown = list.instantiate(&object());
  shown.name = "Dropdown List";
  for (Object* one : {&blocker, &shown}) {
    auto* canvas = one->find<Canvas>();
    if (!canvas) canvas = &one->add<Canvas>();
    canvas->sortingLayer = layer;
    // By default the list gets 1000 and the blocker 999.
    canvas->order = one == &shown ? order : order - 1;
  }
  const auto* scroll = shown.findInChildren<ScrollRect>(true);
  Object& rows = scroll && scroll->content ? *scroll->content : shown;
  for (int i = 0; i < static_cast<int>(options.size()); ++i) {
    Object& made = row.instantiate(&rows);
    if (Text* text = made.findInChildren<Text>(true)) text->text = options[static_cast<std::size_t>(i)];
    made.get<Button>().onClick.add(this, [this, i] {
      close();
      set(i);
    });
  }
  blocker_ = blocker;
  list_ = shown;
}

// May be called when nothing is open. Clearing the references makes isOpen() false at once.
void Dropdown::close() {
  if (list_) list_->destroy();
  if (blocker_) blocker_->destroy();
  list_ = {};
  blocker_ = {};
}

void Dropdown::clicked(const PointerEvent&) {
  if (!usable()) return;
  if (isOpen())
    close();
  else
    open();
}

bool Dropdown::backPressed() {
  const bool open = isOpen();
  close();
  return open;
}

void Dropdown::switchedOff() {
  Control::switchedOff();
  // The blocker isn't created under this object, so it has to be removed here.
  close();
}

}  // namespace engine
