#include "game/core/GameManager.h"
#include "game/monster/MonsterMenuBase.h"
#include "game/monster/detail/UIMonsterDetail.h"
#include "game/net/api/SaveBook.h"
#include "game/ui/navigation/UIPageFooter.h"

using namespace Orvane;

namespace {

// The monster book: every kind of monster. Monsters that the player has not met are shown dark.
class UIMonsterBook : public MonsterMenuBase {
 public:
  std::vector<Ref<Text>> _myCountTextList, _masterCountTextList;  // by rarity
  FIELDS_OF(MonsterMenuBase, _myCountTextList, _masterCountTextList)

 protected:
  void started() override;
  void SelectInit() override;

 private:
  void count();
  void MonsterSelect(CharacterBoxScript& cell);
  void TransitionMonsterDetail(const std::string& monsterId);
  void leave();

  Ref<UIPageFooter> footer_;
  std::string selected_;  // a master id
  bool isUpdated_ = false;
};

void UIMonsterBook::started() {
  footer_ = UIPageFooter::Create(object());
  footer_->SetReturnEvent([this] { leave(); });
  footer_->SetExtraEvent2([this] { TransitionMonsterDetail(selected_); });
  footer_->SetExtraLabel2(UIPageFooter::OBSERVATION);
  footer_->SetEnableExtraButton2(false);
  onCellTap = [this](CharacterBoxScript& cell) { MonsterSelect(cell); };
  onLongClick = [this](const MonsterInfo& monster) { TransitionMonsterDetail(monster.id); };

  Init(MonsterBoxManager::MonsterBook);
  SortModeSet(NowMode::Book);
  CreateMonsterList(MonsterBoxManager::MonsterBook);
  count();
}

// Counts the monsters of each rarity, including those that the filters hide.
void UIMonsterBook::count() {
  for (std::size_t i = 0; i < _myCountTextList.size(); ++i) {
    int known = 0, total = 0;
    for (const auto& [id, monster] : _DicMonster) {
      if (monster->rare != static_cast<int>(i) + 1) continue;
      ++total;
      if (game().user->userMonsterBookInfo.getMonsterBook(id)) ++known;
    }
    _myCountTextList[i]->text = std::to_string(known);
    _masterCountTextList.at(i)->text = "/" + std::to_string(total);
  }
}

void UIMonsterBook::MonsterSelect(CharacterBoxScript& cell) {
  SelectFrameMove(cell._ObjectPoint.get(), true);
  selected_ = cell._MyIntId;
  footer_->SetEnableExtraButton2(true);
}

void UIMonsterBook::SelectInit() {
  SelectFrameMove(nullptr, false);
  selected_.clear();
  footer_->SetEnableExtraButton2(false);
}

void UIMonsterBook::TransitionMonsterDetail(const std::string& monsterId) {
  UIMonsterDetail* page = isBusy() ? nullptr : UIMonsterDetail::Create(object().parent(), 2);
  if (!page) return;
  _SceneChangeFlag = true;
  if (MonsterBook* record = game().user->userMonsterBookInfo.getMonsterBook(monsterId);
      record && !std::exchange(record->viewMonster, true)) {
    isUpdated_ = true;
    _DicCharcterBox[monsterId]->NewBadgeSet(false);
  }
  page->LoadBookMonster(monsterId);
  page->SetCallType(UIMonsterDetail::BOOK, false, {}, whileAlive([this] { _SceneChangeFlag = false; }));
}

// Saves which entries were looked at. The screen does not wait for the call: if it fails, an entry is only
// marked as new once more.
void UIMonsterBook::leave() {
  if (isBusy()) return;
  if (isUpdated_) Net::Api::send<Net::Api::SaveBook>(nullptr, *game().user);
  TempBackButton();
}

}  // namespace

COMPONENT(UIMonsterBook)
