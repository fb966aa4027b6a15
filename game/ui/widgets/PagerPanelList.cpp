/*
 * Builds a page and a dot for each team, then keeps arrows, dots, name and selected team in step
 * with the page. Arrow taps and finger drags both end in the scroll view's MoveContent(), whose
 * callback runs ScrollEndEvent().
 */
#include "game/ui/widgets/PagerPanelList.h"

#include <algorithm>

#include "engine/ui/Layout.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/ui/widgets/BasePanel.h"
#include "game/ui/widgets/PageMarker.h"

using namespace Orvane;

COMPONENT(PagerPanelList)

void PagerPanelList::LoadAsync(Ref<Object> parent, Ref<Object> nestEntrance) {
  // Captures the references by value, because the callback may run after this function has
  // returned and the parent has gone.
  LoadManager::loadAsync("ui/ui", "PagerPanelList", "", AssetType::Prefab, [=](LoadState& state) {
    if (parent && state.m_prefab)
      state.m_prefab.instantiate<PagerPanelList>(parent.get()).nestEntrance = nestEntrance;
  });
}

void PagerPanelList::started() {
  const UserDeckInfo& teams = game().user->userDeckInfo;
  for (const auto& team : teams.deckList) {
    elementPath.instantiate<BasePanel>(content.get()).setElementInfo(nestEntrance, team);
    PageMarker::Create(*pageMarkers);
  }
  pageMarkers->setActive(isShowPageMarkers);
  leftArrow->onClick.add(*this, [this] { scrollRect->PrevPage(); });
  rightArrow->onClick.add(*this, [this] { scrollRect->NextPage(); });
  scrollRect->setEndDragEvent([this](int page) { ScrollEndEvent(page); });

  layOut();  // otherwise the scroll view would limit the content to its old size
  const int last = std::max(0, static_cast<int>(teams.deckList.size()) - 1);
  // Limits a stored index that no longer fits: 5 becomes 2 with three teams, and 0 with none.
  const int page = std::clamp(teams.selected_deck.monsters_nest, 0, last);
  scrollRect->setPagePostion(page);
  // setPagePostion() does not run the callback, so the first display is updated here.
  ScrollEndEvent(page);
}

void PagerPanelList::ScrollEndEvent(int page) {
  UserDeckInfo& teams = game().user->userDeckInfo;
  leftArrow->object().setActive(isShowArrow && page > 0);
  rightArrow->object().setActive(isShowArrow && teams.getDeckInfo(page + 1) != nullptr);
  PageMarker::light(*pageMarkers, page);
  teamName->text = teams.nameOf(page);
  // A page without a team leaves the stored selection as it was.
  if (teams.getDeckInfo(page)) teams.selected_deck.monsters_nest = page;
}
