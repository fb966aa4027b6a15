#pragma once
#include <functional>
#include <memory>

#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/MonsterInfo.h"
#include "game/net/api/PortalBattleData.h"

namespace Orvane {

// The ways into a fight against a portal boss, once the session holds it. Both close a curtain and run their
// callback behind it. Whatever fails on the way, the scene is the player's again.
class ProductionEntryPortalBoss : public Component {
 public:
  using BossType = Net::Api::PortalBattleData::BossType;
  using Call = std::function<void()>;

  // After a summon: the crystals drain, and the boss rises from its circle.
  static void ProductionStartFadeOut(Call callback, const MonsterInfo& monster, BossType type, int cost);
  // Into a fight that runs already.
  static void ReChallengeStartFadeOut(Call callback);

  Ref<Skeleton> m_frontProduction, m_backProduction, m_lightProduction, m_characterProduction;
  Ref<Object> m_frameBoss, m_frameOwner, m_ruzarOvodeBG, m_crystalGauge, monsterPoint;
  Ref<Text> m_cost;
  FIELDS(m_frontProduction, m_backProduction, m_lightProduction, m_characterProduction, m_frameBoss,
         m_frameOwner, m_ruzarOvodeBG, m_crystalGauge, monsterPoint, m_cost)

  // Loads the boss, plays, and ends when the boss has vanished. `ready` runs as the first picture stands.
  Step<> startProduction(std::shared_ptr<MonsterInfo> info, int cost, BossType type, Call ready);

 protected:
  void frame() override;
};

}  // namespace Orvane
