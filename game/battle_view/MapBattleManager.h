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

// The root of the battle layer, which lies over the map or the home while a battle runs: against a
// monster of the map, in a nest, or against a portal boss. Set-up and start are in
// MapBattleManager.cpp, damage and heals in MapBattleBlows.cpp, the end and the way back in
// MapBattleEnd.cpp, attempts against a boss in boss/.
class MapBattleManager : public Component, public BackListener {
 public:
  enum class EndPattern { WIN, HelperWIN, Lose, TimeUp, PortalEscape, Error, None };
  using ResultCallback = std::function<void()>;

  // Begins the battle that the session was prepared for. `endCallBack` runs when the player is back on the
  // map or at home, however the battle has ended. False when the battle cannot begin; the scene's state is
  // then restored.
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
  bool _UserTapAction = true;  // false: taps do no damage and earn no coins, and the coin counter is hidden
  void fields(Slots& slots) override;

  Ref<BattleProductionManager> productionManager;
  Ref<PortalBattleManager> portalManager;  // only against a boss
  const std::shared_ptr<BattleDataManager> battleDataManager = std::make_shared<BattleDataManager>();
  const std::shared_ptr<ActiveSkillManager> activeSkillManager = std::make_shared<ActiveSkillManager>();
  BattleAutoSystemManager autoSystem;
  BattleSoundProduction sound;
  EndPattern endPattern = EndPattern::None;
  bool isSaveBattle = false;  // continued from a save

  static BattleManager& session();
  static BattleDamageManager& rules() { return session().battleDamageManager; }
  BATTLEMODE nowBattleMode() const { return mode_; }
  BattleUserData& party() const { return battleDataManager->userData; }
  BattleEnemyData* getNowBattleEnemy() const;  // null between two enemies
  bool EnemyDeadCheck() const { return !getNowBattleEnemy(); }
  bool stops(BattleHolds::Activity activity) const { return updateManager->stops(activity); }

  // Shows a member's shot at the enemy. `arrived` runs when it hits.
  void EnemyMonsterDamageEffectCreate(int damage, int deckIndex, ACTOR_ATTRIBUTE element,
                                      std::function<void()> arrived);
  void EnemyDamageADD(int damage, bool isUser);  // `isUser` false: by another player of a boss fight
  void UserDamageADD(int damage);
  void UsedHealItem();
  void AddCoin(int count);

  void NextEnemyCreate();  // call it when the enemy is defeated
  void BattleEnd(EndPattern pattern);
  void API_CallBattleEnd();  // reports the battle, then shows its result
  void PressEscapeButton();
  static void dismiss(Ref<UIDialog> dialog);  // closes a dialog that the battle's end has made pointless

  void CheckPortalBattleStart(bool isFirst);
  void PortalBattleStart();
  void setBattleTime(float seconds);  // seconds left, corrected by the server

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

  void MonsterGrowth(const std::vector<int>& places);  // shows that these members have grown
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
  float battleTime_ = 0;     // seconds left in a nest or against a boss
  bool isHurrying_ = false;  // in the last of them
  BattleDPS dps_;
  Ref<UIDialog> escapeDialog_;
  bool reporting_ = false;
};

}  // namespace Orvane
