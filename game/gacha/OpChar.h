#pragma once
#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"

// The guide's figure in productions.
class OpChar : public Component {
 public:
  enum CHARTYPE { TITLE, DOWNLOAD, PORTALADV, INITGACHA, CHARTYPE_NUM };

  static OpChar* Create(Object& parent, int type);  // null when the template is missing
  void destroy();

  int m_charType = TITLE;

 private:
  Ref<Skeleton> light_;  // the light around her; only for INITGACHA
};
