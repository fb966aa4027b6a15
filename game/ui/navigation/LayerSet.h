#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/base/Engine.h"

namespace Orvane {

// Knows the eight canvases of a scene and the points on them where screens are placed.
class LayerSet : public Component {
 public:
  // Which canvases stay active in this scene, from back to front.
  bool m_DefaultCanvas = true, m_MapFrontCanvas = true, m_UICanvas = true, m_UIHFCanvas = true,
       m_UIFrontCanvas = true, m_FrontCanvas = true, m_FadeCanvas = true, m_DebugCanvas = true;
  FIELDS(m_DefaultCanvas, m_MapFrontCanvas, m_UICanvas, m_UIHFCanvas, m_UIFrontCanvas, m_FrontCanvas,
         m_FadeCanvas, m_DebugCanvas)

  std::vector<Ref<Object>> m_Canvases;  // the active canvases
  Ref<Object> m_Point, m_UIPoint, m_UIHFPoint, m_UIFPoint, m_FadePanel;

  static LayerSet* getLayerSet();
  static Object* getParentCanvasPoint(std::string_view name);
  static Object* getParentCanvasPanel(std::string_view name);
  // Set the object's parent to the first canvas, panel or point with this name and keep its local position.
  // Do nothing when there is none.
  static void setParentCanvas(Object& object, std::string_view name);
  static void setParentCanvasPanel(Object& object, std::string_view name);
  static void setParentCanvasPoint(Object& object, std::string_view name);

  // Hides the canvases below the front ones during a battle, or shows them again.
  void setFilterUIFrontBelow(bool bEnable);

 protected:
  void created() override;
};

}  // namespace Orvane
