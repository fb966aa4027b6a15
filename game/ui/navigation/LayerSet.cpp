/*
 * Looks up a scene's canvases, panels and points by tag and object name, and hangs other objects
 * under them. The static lookups search the world at each call, so they work without an instance.
 * At creation an instance stores the common points, then sorts the canvases by its flags: kept
 * ones go into m_Canvases, the others are made inactive. The filter later goes through that list
 * alone, so it never switches on a canvas that was switched off at creation.
 */
#include "game/ui/navigation/LayerSet.h"

#include <algorithm>

namespace Orvane {
namespace {

Object* tagged(std::string_view tag, std::string_view name) {
  for (Object* object : world().allTagged(tag))
    if (object->name == name) return object;
  return nullptr;
}

}  // namespace

COMPONENT(LayerSet)

LayerSet* LayerSet::getLayerSet() {
  Object* object = world().findTagged("LayerSet");
  return object ? object->find<LayerSet>() : nullptr;
}

Object* LayerSet::getParentCanvasPoint(std::string_view name) { return tagged("CanvasPoint", name); }
Object* LayerSet::getParentCanvasPanel(std::string_view name) { return tagged("CanvasPanel", name); }

void LayerSet::setParentCanvas(Object& object, std::string_view name) {
  if (Object* parent = tagged("Canvas", name)) object.setParent(parent);
}
void LayerSet::setParentCanvasPanel(Object& object, std::string_view name) {
  if (Object* parent = getParentCanvasPanel(name)) object.setParent(parent);
}
void LayerSet::setParentCanvasPoint(Object& object, std::string_view name) {
  if (Object* parent = getParentCanvasPoint(name)) object.setParent(parent);
}

// Runs before any component starts, so that all of them can use the points.
void LayerSet::created() {
  // m_Point and m_UIPoint refer to the same object. A point that the scene lacks stays null.
  m_Point = m_UIPoint = getParentCanvasPoint("UIPoint");
  m_UIHFPoint = getParentCanvasPoint("UIHFPoint");
  m_UIFPoint = getParentCanvasPoint("UIFPoint");
  m_FadePanel = getParentCanvasPanel("FadePanel");

  // A canvas whose name isn't in this table is neither listed nor switched off.
  const std::pair<std::string_view, bool> keep[] = {
      {"DefCanvas", m_DefaultCanvas}, {"MapFCanvas", m_MapFrontCanvas}, {"UICanvas", m_UICanvas},
      {"UIHFCanvas", m_UIHFCanvas},   {"UIFCanvas", m_UIFrontCanvas},   {"FrontCanvas", m_FrontCanvas},
      {"FadeCanvas", m_FadeCanvas},   {"DebugCanvas", m_DebugCanvas},
  };
  for (Object* canvas : world().allTagged("Canvas"))
    for (const auto& [name, kept] : keep)
      if (canvas->name == name) kept ? m_Canvases.push_back(canvas) : canvas->setActive(false);
}

void LayerSet::setFilterUIFrontBelow(bool bEnable) {
  static constexpr std::string_view lower[] = {"DefCanvas", "MapFCanvas", "UICanvas", "UIHFCanvas",
                                               "UIFCanvas"};
  // FrontCanvas, FadeCanvas and DebugCanvas are in the list too but keep their state.
  for (const Ref<Object>& canvas : m_Canvases)
    if (canvas && std::find(std::begin(lower), std::end(lower), canvas->name) != std::end(lower))
      canvas->setActive(!bEnable);
}

}  // namespace Orvane
