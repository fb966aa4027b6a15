#pragma once
#include <functional>

#include "engine/text/Text.h"
#include "game/base/Engine.h"

namespace Orvane {

// A list that makes its rows only when the player scrolls towards them, one a frame, so that a hundred
// entries open as fast as ten.
class RowList : public Component {
 public:
  using Fill = std::function<void(Object& row, std::size_t index)>;
  static constexpr std::size_t INIT_SHOW_COUNT = 10;

  Template row;
  Ref<Object> content;
  Ref<Object> emptyNote;  // shown when there are no rows
  FIELDS(row, content, emptyNote)

  void fill(std::size_t count, Fill fillRow);

 protected:
  void frame() override;

 private:
  void addElement();

  Fill fillRow_;
  std::size_t count_ = 0, made_ = 0;
};

}  // namespace Orvane
