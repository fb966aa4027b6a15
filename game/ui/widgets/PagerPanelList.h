#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/ui/widgets/PageScrollRect.h"

// The player's teams, one a page. The one that shows is his team for nests.
class PagerPanelList : public Component {
 public:
  // Comes a little later, under that parent if it is still there.
  static void LoadAsync(Ref<Object> parent, Ref<Object> nestEntrance);

  Ref<Button> leftArrow, rightArrow;
  Ref<Object> content, pageMarkers;
  Ref<PageScrollRect> scrollRect;
  Ref<Text> teamName;
  Template elementPath;  // a page, with a BasePanel
  // A list can do without its arrows or its dots; no template asks for it at present.
  bool isShowArrow = true, isShowPageMarkers = true;
  FIELDS(leftArrow, rightArrow, content, pageMarkers, scrollRect, teamName, elementPath, isShowArrow,
         isShowPageMarkers)

  Ref<Object> nestEntrance;  // the screen that holds it; set before it starts

 protected:
  void started() override;

 private:
  void ScrollEndEvent(int page);
};
