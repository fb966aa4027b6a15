#pragma once
#include "engine/text/Text.h"
#include "engine/ui/ScrollRect.h"
#include "game/base/Engine.h"

// A text that scrolls, as the body of a dialog.
class LongText : public Component {
 public:
  Ref<ScrollRect> scroll;
  Ref<Text> text;
  FIELDS(scroll, text)
};
