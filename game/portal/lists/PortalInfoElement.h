#pragma once
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"

namespace Orvane {

class MapPortal;

// A small card with the selected portal. Stays folded until showPortalInfo() is called.
class PortalInfoElement : public Component {
 public:
  Ref<Image> m_icon, m_elements;
  Ref<Text> m_portalName, m_portalLevel;
  Ref<Object> m_occupation;
  FIELDS(m_icon, m_elements, m_portalName, m_portalLevel, m_occupation)

  void setParameter(const MapPortal& info);
  void showPortalInfo();

 protected:
  void created() override { object().setScale({1, 0}); }
};

}  // namespace Orvane
