#pragma once
#include <functional>
#include <memory>

#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/MonsterInfo.h"
#include "game/net/api/PortalBattleData.h"

namespace Orvane {

class UIFade;

// Leads from the map or a menu into a fight against a portal boss that the session is prepared for. Both
// static functions close a curtain and run their callback behind it. If the fight cannot begin, the player
// gets the scene back.
class ProductionEntryPortalBoss : public Component {
 public:
  using BossType = Net::Api::PortalBattleData::BossType;
  using Call = std::function<void()>;

  // After a summon: plays the production in which the crystals are used up and the boss appears.
  static void ProductionStartFadeOut(Call callback, const MonsterInfo& monster, BossType type, int cost);
  // For a fight that is already running.
  static void ReChallengeStartFadeOut(Call callback);
  // The next entry closes this curtain instead of one of its own, and destroys it in the end.
  static void SetFadeObject(UIFade* fade);

  Ref<Skeleton> m_frontProduction, m_backProduction, m_lightProduction, m_characterProduction;
  Ref<Object> m_frameBoss, m_frameOwner, m_ruzarOvodeBG, m_crystalGauge, monsterPoint;
  Ref<Text> m_cost;
  FIELDS(m_frontProduction, m_backProduction, m_lightProduction, m_characterProduction, m_frameBoss,
         m_frameOwner, m_ruzarOvodeBG, m_crystalGauge, monsterPoint, m_cost)

  // Loads the boss's figure, plays the production, and ends when the boss has disappeared. `ready` runs when
  // the first picture is there.
  Step<> startProduction(std::shared_ptr<MonsterInfo> info, int cost, BossType type, Call ready);

 protected:
  void frame() override;
};

}  // namespace Orvane
