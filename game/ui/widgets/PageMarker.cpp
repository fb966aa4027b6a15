/*
 * Creates page dots from a prefab and swaps their on and off images. Dots count from 0 in the
 * order they are found; a page beyond them lights none.
 */
#include "game/ui/widgets/PageMarker.h"

COMPONENT(PageMarker)

PageMarker& PageMarker::Create(Object& parent) {
  return Template("Prefabs/UI/Part/PagingView/PageMarker").instantiate<PageMarker>(&parent);
}

void PageMarker::light(const Object& markers, int page) {
  int at = 0;
  for (PageMarker* marker : markers.allInChildren<PageMarker>(true)) marker->SetEnable(at++ == page);
}

void PageMarker::SetEnable(bool flag) {
  m_onImage->setEnabled(flag);
  m_offImage->setEnabled(!flag);
}
