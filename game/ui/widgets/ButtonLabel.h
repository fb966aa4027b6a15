#pragma once
#include "engine/draw/Image.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

// On a button that has its word as a picture.
class ButtonLabel : public Component {
 public:
  Ref<Image> image;
  FIELDS(image)

  static Image& of(const Button& button) { return *button.object().get<ButtonLabel>().image; }
};
