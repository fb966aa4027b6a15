#pragma once
#include "engine/draw/Image.h"
#include "game/base/Engine.h"

// The dot of one page.
class PageMarker : public Component {
 public:
  static PageMarker& Create(Object& parent);
  // Lights the one at that place among those below the object, and no other.
  static void light(const Object& markers, int page);

  Ref<Image> m_onImage, m_offImage;
  FIELDS(m_onImage, m_offImage)

  void SetEnable(bool flag);
};
