/*
 * Spreads cells over page objects that are made on demand and kept for reuse. deal() assigns the
 * cells and ends in rest(), the settled state in which only the current page is active and touches
 * are accepted. turnFrom() animates between two pages and returns to rest() when the tween ends.
 * Arrows and swipes both arrive through turnTo(), which refuses a page out of range or a second
 * turn.
 */
#include "game/monster/MonsterPages.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/ui/Layout.h"
#include "game/base/OrvaneCommon.h"

namespace {

constexpr float turnSeconds = Orvane::OrvaneCommon::UIMoveTime, slide = 270;

// Places a page during a turn. `away` is 0 for the normal position, 1 for gone to the right, -1
// for gone to the left.
void place(Object& page, float away) {
  // For example, 0.5 puts the page 135 to the right at half opacity, and -1 puts it 270 to the
  // left, fully transparent.
  page.setLocalPosition({away * slide, 0});
  page.get<CanvasGroup>().alpha = 1 - std::abs(away);
}

Object& contentOf(const Object& page) { return page.findInChildren<GridLayout>(true)->object(); }

}  // namespace

COMPONENT(MonsterPages)

void MonsterPages::created() {
  _LeftArrow->onClick.add(*this, [this] { MonsterScrollStart(false); });
  _RightArrow->onClick.add(*this, [this] { MonsterScrollStart(true); });
}

// Makes all pages up to this number if they don't exist yet. onNewPage runs before deal() adds its
// cells, so what it adds comes first in the grid.
Object& MonsterPages::content(std::size_t number) {
  while (monsterListBox_.size() <= number) {
    Object& made = _MonsterList.instantiate(_ListPoint.get(), false);
    made.name = "MonsterList" + std::to_string(monsterListBox_.size());
    monsterListBox_.push_back(made);
    if (onNewPage) onNewPage(contentOf(made));
  }
  return contentOf(*monsterListBox_[number]);
}

void MonsterPages::deal(const std::vector<Ref<Object>>& cells, int perPage) {
  // Parks the old cells first, so those missing from the new list end up hidden. Cells destroyed
  // since the last call are skipped.
  for (const Ref<Object>& cell : dealt_)
    if (cell) cell->setParent(_TempPoint.get());
  dealt_ = cells;
  content(0);
  for (std::size_t i = 0; i < cells.size(); ++i)
    cells[i]->setParent(&content(i / static_cast<std::size_t>(perPage)));
  // Rounds up: 41 cells at 20 per page give (41 + 19) / 20 = 3 pages. An empty list still counts
  // as one, which content(0) has made sure exists.
  _MonsterListLength = std::max(1, (static_cast<int>(cells.size()) + perPage - 1) / perPage);
  _NowMonsterPage = std::clamp(_NowMonsterPage, 0, _MonsterListLength - 1);
  _EmptyText->setActive(cells.empty());
  rest();
}

void MonsterPages::showPageOf(const Object& cell) {
  // The cell's parent is the grid and its grandparent the page. A cell that is on no page leaves
  // the current page as it is.
  for (int number = 0; number < _MonsterListLength; ++number)
    if (cell.parent()->parent() == &page(number)) _NowMonsterPage = number;
  rest();
}

void MonsterPages::rest() {
  turn_.cancel();
  for (int number = 0; number < std::ssize(monsterListBox_); ++number)
    page(number).setActive(number == _NowMonsterPage);
  place(page(_NowMonsterPage), 0);
  _ListPoint->get<CanvasGroup>().interactable = true;
  ArrowCheck();
}

void MonsterPages::ArrowCheck() {
  _LeftArrow->object().setActive(_NowMonsterPage > 0);
  _RightArrow->object().setActive(_NowMonsterPage + 1 < _MonsterListLength);
  _MPossesitonText->text = std::to_string(_NowMonsterPage + 1) + "/" + std::to_string(_MonsterListLength);
}

void MonsterPages::turnTo(int next, bool moveRight) {
  if (!turning() && next >= 0 && next < _MonsterListLength)
    turnFrom(std::exchange(_NowMonsterPage, next), moveRight);
}

void MonsterPages::turnFrom(int before, bool moveRight) {
  if (before == _NowMonsterPage) return;
  const float side = moveRight ? 1 : -1;
  // Turning right, a quarter of the way through, the old page is at -67.5 with alpha 0.75 and the
  // new one at 202.5 with alpha 0.25.
  const auto step = [this, before, side](float done) {
    place(page(before), -side * done);
    place(page(_NowMonsterPage), side * (1 - done));
  };
  // Places both pages before they are activated, so the new one doesn't appear at a position left
  // from an earlier turn.
  step(0);
  page(before).setActive(true);
  page(_NowMonsterPage).setActive(true);
  _ListPoint->get<CanvasGroup>().interactable = false;
  turn_ = tween(object(), 0, 1, turnSeconds, step).then([this] { rest(); });
  ArrowCheck();
  if (onTurn) onTurn();
}

void MonsterPages::SelectFrameMove(Object* obj, bool animFrag) {
  cancelTweens(*_SelectFrame);
  _SelectFrame->setParent(obj ? obj : _TempPoint.get());
  _SelectFrame->setScale(animFrag ? 1.15f : 1);
  if (animFrag) scaleTo(*_SelectFrame, 1, 0.3f).ease(Ease::outCirc);
}

bool MonsterPages::dragBegan(const PointerEvent& event) {
  return input().touches().size() == 1 && _MonsterSwipeArea->containsWorldPoint(event.pressPosition);
}

void MonsterPages::dragEnded(const PointerEvent& event) {
  // Negative when the finger moved left, which brings in the next page.
  const float way = event.position.x - event.pressPosition.x;
  if (std::abs(way) > minSwipeDistX && !blockingGroup(object())) MonsterScrollStart(way < 0);
}
