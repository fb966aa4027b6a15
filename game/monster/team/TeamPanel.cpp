#include "game/monster/detail/UIMonsterDetail.h"
#include "game/monster/team/TeamMembers.h"
#include "game/ui/icons/CharacterBoxScript.h"
#include "game/ui/widgets/BasePanel.h"
#include "game/ui/widgets/Buttons.h"

using namespace Orvane;

namespace {

// One team in the dialog before a nest. Holding a member opens its page.
class TeamPanel : public BasePanel {
 public:
  std::vector<Ref<Object>> boxBaseList;  // by slot
  FIELDS(boxBaseList)

  void setElementInfo(Ref<Object>, std::shared_ptr<DeckInfo> deckInfo) override {
    for (std::size_t slot = 0; slot < deckInfo->member.size(); ++slot) {
      const auto monster = memberOf(deckInfo->member[slot]);
      if (!monster) continue;
      CharacterBoxScript& cell = CharacterBoxScript::Create(boxBaseList.at(slot).get());
      cell.SetInit(monster->actorGuid, monster, true, MonsterBoxManager::None, false);
      cell.TextSet(std::to_string(monster->level), true);
      cell.object().add<UIButtonLongPress>().setLongPressEvent([this, &cell] {
        cell.button->setEnabled(true);
        TransitionMonsterDetail(*cell._Info);
      });
    }
  }

 private:
  // Opens the monster's page over the dialog, but none for a second finger. Closing it restores the game's state.
  void TransitionMonsterDetail(const MonsterInfo& monsterInfo) {
    if (blockingGroup(object()) || world().findType<UIMonsterDetail>()) return;
    UIMonsterDetail* page = UIMonsterDetail::Create(nullptr, 2);
    if (!page) return;
    if (game().UIPortalList) game().UIPortalList->call("closeView");
    StateManager& state = game().state;
    page->LoadMonster(monsterInfo, MonsterBoxManager::None);
    page->SetCallType(UIMonsterDetail::NORMAL, false, {},
                      [&state, was = state.state, onMap = state.mapState] {
                        state.setState(was);
                        state.setMapState(onMap);
                      });
    state.setState(StateManager::STATE::UI);
    state.setMapState(StateManager::MAPSTATE::DEFAULT);
  }
};

}  // namespace

COMPONENT(TeamPanel)
