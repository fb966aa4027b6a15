// The body of the dialog in which the player picks his favourite among the monsters in his box.
#include "game/core/GameManager.h"
#include "game/data/SortObject.h"
#include "game/monster/MonsterPages.h"
#include "game/social/profile/ProfileChange.h"
#include "game/ui/CharacterBoxScript.h"
#include "game/ui/UIDialog.h"

using namespace Orvane;

namespace {

class FavoriteSelectObject : public Component {
 public:
  Ref<MonsterPages> pages;
  Ref<Text> _MyMonsterCountText;
  FIELDS(pages, _MyMonsterCountText)

 protected:
  void started() override {
    const UserGameInfo& user = *game().user;
    SortObject order;
    order.NowModeSet(NowMode::Book);
    std::vector<Ref<Object>> cells;
    for (const auto& [key, monster] : order.SortStart(user.userMonsterInfo.monsterDic)) {
      CharacterBoxScript& cell = CharacterBoxScript::Create(pages->_TempPoint.get());
      cell.SetInit(key, monster, true, MonsterBoxManager::MonsterBox, false);
      cell.TextSet("", false);
      cell.SetTouchCallBack([this](CharacterBoxScript& tapped) { run(SaveFavorite(tapped._MyIntId)); });
      if (monster->id == user.userInfo.faviorMonster) pages->SelectFrameMove(cell._ObjectPoint.get(), false);
      cells.push_back(cell.object());
    }
    pages->deal(cells, perPage);
    _MyMonsterCountText->text = std::to_string(cells.size()) + "/" + std::to_string(user.userMonsterMax);
  }

 private:
  static constexpr int perPage = 20;

  Step<> SaveFavorite(std::string monsterID) {
    UIDialog& dialog = *object().findInParents<UIDialog>();
    const CanvasGroup::Lock lock = dialog.object().get<CanvasGroup>().lock("the profile is saved");
    const ProfileSave call = co_await changeProfile(&UserInfo::faviorMonster, monsterID);
    dialog.setOKButtonSE("SE-29BUTTON_TAP2");
    dialog.onCloseEventClick(call->GetResponse().success ? 0 : 1);
  }
};

}  // namespace

COMPONENT(FavoriteSelectObject)
