#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

// Cells in pages that turn by arrows and swipes (Prefabs/Monster/MonsterPages). It knows nothing of what the
// cells show. One turn runs at a time: whatever asks for another one meanwhile is ignored.
class MonsterPages : public Component, public PointerListener {
 public:
  static constexpr int columns = 5;
  static constexpr float minSwipeDistX = 25;

  Ref<Object> _ListPoint;  // holds the pages, and takes no touches while they turn
  Template _MonsterList;   // a page, with the grid "Content"
  Ref<Object> _TempPoint;  // out of sight: cells that are on no page, and the selection frame
  Ref<Object> _SelectFrame;
  Ref<Object> _MonsterSwipeArea;  // where a swipe may begin
  Ref<Button> _LeftArrow, _RightArrow;
  Ref<Text> _MPossesitonText;  // "2/5"
  Ref<Object> _EmptyText;
  FIELDS(_ListPoint, _MonsterList, _TempPoint, _SelectFrame, _MonsterSwipeArea, _LeftArrow, _RightArrow,
         _MPossesitonText, _EmptyText)

  std::function<void(Object& content)> onNewPage;  // may put cells of its own first
  std::function<void()> onTurn;                    // the page has changed

  // Fills the pages with these cells, so many a page; those of before that are not among them are parked.
  // There is at least one page. A turn that runs ends at once.
  void deal(const std::vector<Ref<Object>>& cells, int perPage);

  int _NowMonsterPage = 0;  // may be set before the first deal
  int _MonsterListLength = 1;
  bool turning() const { return turn_.running(); }
  void MonsterScrollStart(bool moveRight) { MonsterScrollForc(_NowMonsterPage + (moveRight ? 1 : -1)); }
  void MonsterScrollForc(int next);
  void showPageOf(const Object& cell);  // at once

  // Puts the frame on a cell's point, or away for null.
  void SelectFrameMove(Object* obj, bool animFrag);

  bool dragBegan(const PointerEvent& event) override;
  void dragEnded(const PointerEvent& event) override;

 protected:
  void created() override;

 private:
  Object& page(int number) const { return *_MonsterListBox.at(static_cast<std::size_t>(number)); }
  Object& content(std::size_t number);
  void rest();
  void ArrowCheck();

  std::vector<Ref<Object>> _MonsterListBox, dealt_;
  Tween turn_;
};
