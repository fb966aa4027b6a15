/*
 * Declares the panel for a portal's bosses, which also keeps the terms of the offered fight for
 * its owner. Until show has run, summonType and summonCost return only their defaults.
 */
#pragma once
#include <functional>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/net/api/GetPortalDetail2.h"

namespace Orvane {

// The boss part of a portal's lobby: the current or next boss, its cost, and the row of all bosses.
class PortalBossPanel : public Component {
 public:
  using Response = Net::Api::GetPortalDetail2Response;
  using BossType = Net::Api::PortalBattleData::BossType;
  // showStatus uses these values as indexes into its table of texts and plates, so a new or moved
  // value needs the same change there.
  enum class Status { none, shortLevel, boss, owner, occupation, challenge, endlessChallenge };
  static Status statusOf(const Response& reply, int accessLevel);

  Ref<Image> m_statusPlate, m_costIcon, m_challengeCostIcon;
  Ref<Text> m_status, m_costHave, m_challengeCost, m_challengeLabel;
  Ref<Object> m_bgBoss, m_bgOwner, m_bossParent, m_bossList, m_offer;
  FIELDS(m_statusPlate, m_costIcon, m_challengeCostIcon, m_status, m_costHave, m_challengeCost,
         m_challengeLabel, m_bgBoss, m_bgOwner, m_bossParent, m_bossList, m_offer)

  void show(const Response& reply);
  BossType summonType() const { return summonType_; }
  // While a fight is running, this is the retry cost from the reply, not the price of a summon.
  int summonCost() const { return cost_; }

 private:
  void showStatus(const Response& reply);
  void showCost(const Sprite& icon, std::function<int()> owned, const char* label);

  // Changed only when no fight is running and a stage is left.
  BossType summonType_ = BossType::PortalBoss;
  int cost_ = 0;
};

}  // namespace Orvane
