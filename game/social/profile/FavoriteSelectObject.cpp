// The content of the dialog in which the player chooses his favourite monster from his box.
#include "engine/input/Input.h"
#include "engine/ui/Pointers.h"
#include "game/core/GameManager.h"
#include "game/data/SortObject.h"
#include "game/monster/MonsterPages.h"
#include "game/social/profile/ProfileChange.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/icons/CharacterBoxScript.h"

using namespace Orvane;

namespace {

class FavoriteSelectObject : public Component {
 public:
  Ref<MonsterPages> pages;
  Ref<Text> _MyMonsterCountText;
  FIELDS(pages, _MyMonsterCountText)
  // For controls in the template. It has none at present.
  void operations(Operations& list) override {
    OPERATION(SortStart)
    OPERATION(SetFavoriteMonster)
  }

 protected:
  void started() override {
    const UserGameInfo& user = *game().user;
    sortObject_.NowModeSet(NowMode::Book);
    std::vector<Ref<Object>> cells;
    for (const auto& [key, monster] : sortObject_.SortStart(user.userMonsterInfo.monsterDic)) {
      CharacterBoxScript& cell = CharacterBoxScript::Create(pages->_TempPoint.get());
      cell.SetInit(key, monster, true, MonsterBoxManager::MonsterBox, false);
      cell.TextSet("", false);
      cell.SetTouchCallBack([this](CharacterBoxScript& tapped) { run(SaveFavorite(tapped._MyIntId)); });
      frameFavourite(cell);
      cells.push_back(cell.object());
      characterBoxList_.push_back(cell);
    }
    pages->deal(cells, perPage);
    _MyMonsterCountText->text = std::to_string(cells.size()) + "/" + std::to_string(user.userMonsterMax);
  }

  // Swipes anywhere on the screen turn the page, not only those that the pages take themselves.
  void frame() override {
    const float finger = input().worldPosition().x;
    if (input().touches().size() > 1 || blockingGroup(object())) return touchStart_.reset();
    if (input().down()) touchStart_ = finger;
    if (!input().up() || !touchStart_) return;
    const float way = finger - *std::exchange(touchStart_, {});
    if (std::abs(way) > MonsterPages::minSwipeDistX) pages->MonsterScrollStart(way < 0);
  }

 private:
  static constexpr int perPage = 20;

  // The cells keep their places and show the monsters in the new order.
  void SortStart(int sortid) {
    sortObject_.SetSortMode(static_cast<SortState>(sortid));
    auto cell = characterBoxList_.begin();
    for (const auto& [key, monster] : sortObject_.SortStart(game().user->userMonsterInfo.monsterDic))
      if (cell != characterBoxList_.end()) {
        (*cell)->SetUpDate(key, monster, false);
        frameFavourite(**cell++);
      }
  }
  void frameFavourite(const CharacterBoxScript& cell) {
    if (cell._MyIntId == game().user->userInfo.faviorMonster)
      pages->SelectFrameMove(cell._ObjectPoint.get(), false);
  }
  void SetFavoriteMonster(std::string monsterID) { run(SaveFavorite(std::move(monsterID))); }

  Step<> SaveFavorite(std::string monsterID) {
    UIDialog& dialog = *object().findInParents<UIDialog>();
    const CanvasGroup::Lock lock = dialog.object().get<CanvasGroup>().lock("the profile is saved");
    const ProfileSave call = co_await changeProfile(&UserInfo::faviorMonster, monsterID);
    dialog.setOKButtonSE("SE-29BUTTON_TAP2");
    dialog.onCloseEventClick(call->GetResponse().success ? 0 : 1);
  }

  std::optional<float> touchStart_;  // where a finger touched the screen
  SortObject sortObject_;
  std::vector<Ref<CharacterBoxScript>> characterBoxList_;
};

}  // namespace

COMPONENT(FavoriteSelectObject)
