#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

// Shows cells in pages, which turn by arrows and swipes (Prefabs/Monster/MonsterPages). It does not know what
// the cells show. While a page turns, requests for another turn are ignored.
class MonsterPages : public Component, public PointerListener {
 public:
  static constexpr int columns = 5;
  static constexpr float minSwipeDistX = 25;

  Ref<Object> _ListPoint;  // holds the pages; takes no touches while a page turns
  Template _MonsterList;   // a page, with the grid "Content"
  Ref<Object> _TempPoint;  // hidden; holds cells that are on no page, and the selection frame
  Ref<Object> _SelectFrame;
  Ref<Object> _MonsterSwipeArea;  // where a swipe may begin
  Ref<Button> _LeftArrow, _RightArrow;
  Ref<Text> _MPossesitonText;  // "2/5"
  Ref<Object> _EmptyText;
  FIELDS(_ListPoint, _MonsterList, _TempPoint, _SelectFrame, _MonsterSwipeArea, _LeftArrow, _RightArrow,
         _MPossesitonText, _EmptyText)

  std::function<void(Object& content)> onNewPage;  // may add other cells at the beginning
  std::function<void()> onTurn;                    // runs when the page changes

  // Puts these cells into the pages, `perPage` on each. Cells of the last call that are not in the list are
  // hidden. There is always at least one page. A turn that is running is finished at once.
  void deal(const std::vector<Ref<Object>>& cells, int perPage);

  int _NowMonsterPage = 0;  // may be set before the first deal
  int _MonsterListLength = 1;
  bool turning() const { return turn_.running(); }
  void MonsterScrollStart(bool moveRight) { turnTo(_NowMonsterPage + (moveRight ? 1 : -1), moveRight); }
  void MonsterScrollForc(int next) { turnTo(next, true); }  // comes in from the right, whatever the direction
  // After other cells were dealt: the page `before` leaves to the left, and the current one comes in.
  void turnFrom(int before, bool moveRight = true);
  void showPageOf(const Object& cell);  // without animation

  // Moves the selection frame to this object; null hides the frame.
  void SelectFrameMove(Object* obj, bool animFrag);

  bool dragBegan(const PointerEvent& event) override;
  void dragEnded(const PointerEvent& event) override;

 protected:
  void created() override;

 private:
  Object& page(int number) const { return *monsterListBox_.at(number); }
  Object& content(std::size_t number);
  void turnTo(int next, bool moveRight);
  void rest();
  void ArrowCheck();

  std::vector<Ref<Object>> monsterListBox_, dealt_;
  Tween turn_;
};
