/*
 * Lets the player choose difficulty and time limit for a monster nest, then starts the battle
 * there. Create loads the dialog's content asynchronously, open builds the dialog around it, and
 * the buttons go through change, which writes the choice to the user's MonsterNestInfo and
 * redraws. The choice therefore lives in the user data, not in this component. Confirming runs the
 * coroutine enter, which copies the choice into the battle session before preparing and beginning
 * the battle.
 */
#include "game/battle_view/MonsterNestEntrance.h"

#include "engine/draw/Sheets.h"
#include "game/actor/ActorDetector.h"
#include "game/audio_fx/EffectManager.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Flag.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/widgets/ButtonLabel.h"
#include "game/ui/widgets/PagerPanelList.h"

namespace Orvane {
namespace {

constexpr int lastChoice = 2;  // highest index of the difficulties and of the time limits

MonsterNestInfo& nestInfo() { return game().user->monsterNestInfo; }

// The nest vanishes, then the battle begins. Without a battle the nest stays.
Step<> enter(Ref<ActorDetector> nest) {
  playSE("SE-13ENCOUNT_BOSS");
  const Flag vanished;
  Ref<Object> effect;
  if (nest)
    effect = EffectManager::getInstance().setEffect(EffectManager::VANISH, nest->object(), vanished.raise());
  // The second condition ends the wait if the nest disappears meanwhile, since its effect might
  // then never raise the flag.
  co_await until([&] { return vanished.isRaised() || !nest; });
  if (effect) effect->destroy();
  // The player may have left the map while the effect ran; no battle is begun then.
  if (!isOnMap()) co_return;
  BattleManager& session = *game().battle;
  session.nestChallengeLevel = nestInfo().GetCurrentLevel();
  session.nestChallengeTime = nestInfo().GetCurrentTime();
  // The order matters: begin needs a prepared session, so it is skipped when setNestBattleInfo
  // fails. Either failure gives the map back and leaves the nest standing.
  if (!session.setNestBattleInfo() || !MapBattleManager::begin(BATTLEMODE::WAVEBATTLE))
    game().state.setMap();
  else if (nest)
    nest->destroyActorObject(true);
}

}  // namespace

COMPONENT(MonsterNestEntrance)

void MonsterNestEntrance::Create(ActorDetector& acterDetector) {
  LoadManager::loadAsync("ui/ui", "MonsterNestEntrance", {}, AssetType::Prefab,
                         [nest = Ref(acterDetector)](const LoadState& load) {
                           // Loading takes time, so the nest can be gone by now. The map state is
                           // then restored, but only if a map event still holds it.
                           if (nest && load.m_prefab)
                             open(load.m_prefab, nest);
                           else if (game().state.isMapEvent())
                             game().state.setMap();
                         });
}

void MonsterNestEntrance::open(const Template& body, Ref<ActorDetector> nest) {
  // Passed both for cancelling and for the dialog's disappearance, so it must bear being called
  // twice. The state check keeps it from overriding a state other than MAP.
  const auto back = [] {
    if (game().state.state == StateManager::STATE::MAP) game().state.setMap();
  };
  Dialog entrance(UIDialog::LARGE);
  entrance.head("モンスターの巣").body(body, true).cancel(UIPageFooter::CLOSE, back).gone(back);
  entrance.ok(UIPageFooter::ENTER, [nest] { GameController::getInstance()->run(enter(nest)); });
  UIDialog* dialog = entrance.open();
  if (!dialog) return;
  Image& word = ButtonLabel::of(dialog->okButton());
  word.sprite = sprite("Textures/UI/Battle/nest:text_enter");
  word.setNativeSize();
  PagerPanelList::LoadAsync(entrance.openedBody()->get<MonsterNestEntrance>().teamPoint, dialog->object());
}

void MonsterNestEntrance::started() {
  levelPrevButton->onClick.add(*this, [this] { change(-1, 0); });
  levelNextButton->onClick.add(*this, [this] { change(1, 0); });
  timePrevButton->onClick.add(*this, [this] { change(0, -1); });
  timeNextButton->onClick.add(*this, [this] { change(0, 1); });
  initUI();
}

void MonsterNestEntrance::change(int levels, int times) {
  playSE(SoundManager::TAP_OK);
  MonsterNestInfo& info = nestInfo();
  // Clamping keeps the index in 0 to lastChoice: at 2, a step of +1 gives 3 and is cut back to 2.
  info.SelectedLevel = SELECT_LEVEL(std::clamp(static_cast<int>(info.SelectedLevel) + levels, 0, lastChoice));
  info.SelectedTime = SELECT_TIME(std::clamp(static_cast<int>(info.SelectedTime) + times, 0, lastChoice));
  initUI();
}

void MonsterNestEntrance::initUI() {
  const MonsterNestInfo& info = nestInfo();
  const int level = static_cast<int>(info.SelectedLevel), time = static_cast<int>(info.SelectedTime);
  // The list's order must match SELECT_LEVEL, because the word is chosen by its position.
  for (int each = 0; const Ref<Object>& word : levelTextList) word->setActive(each++ == level);
  timeText->text = std::to_string(info.GetCurrentTime());
  recordCountText->text = std::to_string(info.getRecordCount());
  levelPrevButton->interactable = level > 0;
  levelNextButton->interactable = level < lastChoice;
  timePrevButton->interactable = time > 0;
  timeNextButton->interactable = time < lastChoice;
}

}  // namespace Orvane
