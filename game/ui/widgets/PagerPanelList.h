#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/ui/widgets/PageScrollRect.h"

// The player's teams, one per page. The visible team is selected for battles in nests.
class PagerPanelList : public Component {
 public:
  // Loads the list and adds it to `parent`, if this still exists.
  static void LoadAsync(Ref<Object> parent, Ref<Object> nestEntrance);

  Ref<Button> leftArrow, rightArrow;
  Ref<Object> content, pageMarkers;
  Ref<PageScrollRect> scrollRect;
  Ref<Text> teamName;
  Template elementPath;  // a page, with a BasePanel
  // Whether arrows and dots are shown. Always true at present.
  bool isShowArrow = true, isShowPageMarkers = true;
  FIELDS(leftArrow, rightArrow, content, pageMarkers, scrollRect, teamName, elementPath, isShowArrow,
         isShowPageMarkers)

  Ref<Object> nestEntrance;  // the screen that contains the list; set before started()

 protected:
  void started() override;

 private:
  void ScrollEndEvent(int page);
};
