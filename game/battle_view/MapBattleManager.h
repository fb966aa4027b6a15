#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "engine/ui/Control.h"
#include "game/audio_fx/BattleSoundProduction.h"
#include "game/battle/BattleAutoSystemManager.h"
#include "game/battle/BattleManager.h"
#include "game/battle_view/BattleCanvasManager.h"
#include "game/battle_view/BattleUpdateManager.h"
#include "game/battle_view/productions/BattleProductionManager.h"

class UIDialog;

namespace Orvane {

class BattleDeckObject;
class BattleEffectManager;
class BattleEnemyObject;
class BattleSkillManager;
class BattleUIUpdater;
class MovedManager;
class PortalBattleManager;
struct BattleOutcome;

// The root of the battle layer, which lies over the map or the home while a battle runs: against a monster
// of the map, in a nest, or against a portal boss. Set-up and start stand in MapBattleManager.cpp, blows and
// heals in MapBattleBlows.cpp, the end and the way back in MapBattleEnd.cpp, a boss's attempts in boss/.
class MapBattleManager : public Component, public BackListener {
 public:
  enum class EndPattern { WIN, HelperWIN, Lose, TimeUp, PortalEscape, Error, None };
  using ResultCallback = std::function<void()>;

  // Begins the battle that the session has been prepared for. `endCallBack` runs when the player is back,
  // however the battle has ended. False when it cannot begin: then the scene has its state back.
  static bool begin(BATTLEMODE mode, ResultCallback endCallBack = {});
  static MapBattleManager* getInstance();  // null while no battle runs

  Ref<BattleCanvasManager> canvasManager;
  Ref<BattleUpdateManager> updateManager;
  Ref<BattleDeckObject> battleDeck;
  Ref<BattleEnemyObject> battleEnemy;
  Ref<BattleSkillManager> skillManager;
  Ref<BattleUIUpdater> uiUpdater;
  Ref<BattleEffectManager> effectManager;
  Ref<MovedManager> movedManager;
  Ref<Button> escapeButton;
  bool _UserTapAction = true;  // off: taps neither hurt nor earn coins, and no counter is shown
  void fields(Slots& slots) override;

  Ref<BattleProductionManager> productionManager;
  Ref<PortalBattleManager> portalManager;  // only against a boss
  const std::shared_ptr<BattleDataManager> battleDataManager = std::make_shared<BattleDataManager>();
  const std::shared_ptr<ActiveSkillManager> activeSkillManager = std::make_shared<ActiveSkillManager>();
  BattleAutoSystemManager autoSystem;
  BattleSoundProduction sound;
  EndPattern endPattern = EndPattern::None;
  bool isSaveBattle = false;  // taken up again from a save

  static BattleManager& session();
  static BattleDamageManager& rules() { return session().battleDamageManager; }
  BATTLEMODE nowBattleMode() const { return mode_; }
  BattleUserData& party() const { return battleDataManager->userData; }
  BattleEnemyData* getNowBattleEnemy() const;  // null between two enemies
  bool EnemyDeadCheck() const { return !getNowBattleEnemy(); }
  bool stops(BattleHolds::Activity activity) const { return updateManager->stops(activity); }

  // A member's shot at the enemy, which calls back when it lands.
  void EnemyMonsterDamageEffectCreate(int damage, int deckIndex, ACTOR_ATTRIBUTE element,
                                      std::function<void()> arrived);
  void EnemyDamageADD(int damage, bool isUser);  // not the user's: another player's, against a boss
  void UserDamageADD(int damage);
  void UsedHealItem();
  void AddCoin(int count);

  void NextEnemyCreate();  // the enemy has fallen
  void BattleEnd(EndPattern pattern);
  void API_CallBattleEnd();  // reports the battle, then shows its result
  void PressEscapeButton();
  static void dismiss(Ref<UIDialog> dialog);  // a question that the end has overtaken

  void CheckPortalBattleStart(bool isFirst);
  void PortalBattleStart();
  void setBattleTime(float seconds);  // by the server's clock

  bool backPressed() override;

 protected:
  void frame() override;
  void destroyed() override;

 private:
  using Call = std::function<void()>;
  using APPEAR_TYPE = BattleProductionManager::APPEAR_TYPE;
  using CHARACTER_TYPE = BattleProductionManager::CHARACTER_TYPE;

  static MapBattleManager* BattleCreate(BATTLEMODE mode);
  void SetInit();
  bool BattleInit();
  bool PortalInit();
  void createBG();
  bool EnemyInit();
  void SendActionLog() const;
  Step<> BattleInitCheck();
  void BattleStart(bool isFirst);
  void StartProduction(APPEAR_TYPE type, Call then);
  void BattleTimerStart();
  void TimerCheck();
  void BattleTimeUp();

  void MonsterGrowth(const std::vector<int>& places);  // shows it
  Step<> EnemyCreate();
  void PortalBattleEnd(EndPattern pattern);
  void conclude(bool won);
  void showEnd(Call then);
  void endInError();
  void TransitionNextView();
  void CreateScoutTime();
  Step<> BattleEndConnect();
  void TransitionResultView(const BattleOutcome& outcome);
  void leave();
  Call wayBack() const;

  BATTLEMODE mode_ = BATTLEMODE::NOBATTLE;
  ResultCallback resultCallback_;
  float battleTime_ = 0;  // seconds left in a nest or against a boss
  BattleDPS dps_;
  Ref<UIDialog> escapeDialog_;
  bool reporting_ = false;
};

}  // namespace Orvane
