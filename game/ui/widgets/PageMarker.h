#pragma once
#include "engine/draw/Image.h"
#include "game/base/Engine.h"

// One dot of a page indicator.
class PageMarker : public Component {
 public:
  static PageMarker& Create(Object& parent);
  // Among the dots below `markers`, lights the one of this page and no other.
  static void light(const Object& markers, int page);

  Ref<Image> m_onImage, m_offImage;
  FIELDS(m_onImage, m_offImage)

  void SetEnable(bool flag);
};
