/*
 * Fills the boss part of a portal's lobby from a single reply. statusOf reduces the reply and the
 * player's access level to one Status, which showStatus turns into a text and a plate. show then
 * offers either to join the running fight for coins or to summon the next boss for crystals, and
 * keeps the cost and the boss type for the panel's owner. The amount the player has is read anew
 * whenever belongingsReplaced fires.
 */
#include "game/portal/lobby/PortalBossPanel.h"

#include <algorithm>

#include "engine/draw/Sheets.h"
#include "game/actor/ActorDetector.h"
#include "game/core/Belongings.h"
#include "game/core/GameManager.h"
#include "game/portal/lobby/ChallengeBossListScroller.h"
#include "game/portal/world/PortalInfoManager.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/widgets/UINumber.h"

namespace Orvane {

COMPONENT(PortalBossPanel)

namespace {

using Summary = Net::Api::PortalBattleData::PortalBossSummary;
using enum PortalBossPanel::Status;

constexpr const char* crystalItem = "5";

// Finds the first unfinished stage in the order of the list, or null when there is none. The
// pointer leads into the reply and is valid only as long as the reply is.
const Summary* nextStage(const PortalBossPanel::Response& reply) {
  const auto next = std::ranges::find(reply.boss_list, false, &Summary::finished);
  return next == reply.boss_list.end() ? nullptr : &*next;
}

// Needs a reply with details, and so do statusOf and show, which call this.
bool isGuidesOwn(const PortalBossPanel::Response& reply) {
  return reply.detail->info.portal_id == PortalInfoManager::VUVAVADA_TRAINING_CENTER_PORTAL_ID;
}

}  // namespace

// The first entry whose condition is true gives the status.
auto PortalBossPanel::statusOf(const Response& reply, int accessLevel) -> Status {
  const Summary* next = nextStage(reply);
  const bool fights = reply.boss_info.has_value(), endless = next && next->endless_flag;
  // A portal without a guardian can't be won, and neither can the guide's own.
  const bool canBeWon =
      !isGuidesOwn(reply) && std::ranges::count(reply.boss_list, BossType::Guardian, &Summary::boss_type) > 0;
  // The order decides: too low an access level hides even a running fight. A fight during the
  // endless stage passes the boss entries and ends at occupation; without a fight that stage gives
  // endlessChallenge. All conditions are evaluated when the table is built, so those that read
  // boss_info must test fights first.
  const std::pair<bool, Status> table[] = {
      {accessLevel < reply.detail->info.portal_level, shortLevel},
      {fights && !endless && reply.boss_info->boss_type == BossType::Guardian, owner},
      {fights && !endless, boss},
      {!canBeWon, Status::none},
      {fights, occupation},
      {endless, endlessChallenge},
      {next != nullptr, challenge},
      {reply.detail->info.occupied, occupation},
  };
  for (const auto& [holds, status] : table)
    if (holds) return status;
  return Status::none;
}

void PortalBossPanel::show(const Response& reply) {
  showStatus(reply);
  m_offer->setActive(!isGuidesOwn(reply));
  // The guide's own portal shows no more than its status; the cost, the boss and the row of stages
  // stay untouched.
  if (isGuidesOwn(reply)) return;
  m_bossList->get<ChallengeBossListScroller>().init(reply.boss_list);
  BossType type = BossType::PortalBoss;
  if (const auto& fight = reply.boss_info) {
    type = fight->boss_type;
    // Must be set before showCost, which reads cost_ for the price and for the comparison with
    // what the player has.
    cost_ = reply.retry_cost;
    const auto coins = [] { return game().user->money; };
    showCost(game().GetTextureSet().GetCostIcon(UITexutreSet::COIN), coins, "参戦する");
    // Without a master record no boss figure is created, but the cost and the button are still
    // set.
    if (const auto* record = game().master.getPortalBossStatusInfo(fight->enemy_id)) {
      EnemyInfo enemy;
      enemy.id = record->enemy_id, enemy.objid = record->obj_id, enemy.scale = 1;
      game().createEnemyActorObject(m_bossParent.get(), enemy, 0, 0, MONSTERTYPE::UI, {}, MOTION::APPEAR);
    }
  } else {
    // With no stage left, summonType_ keeps its value and the background is that of an ordinary
    // boss.
    if (const Summary* next = nextStage(reply)) type = summonType_ = next->boss_type;
    const auto* level = game().master.getPortalAccessLevelInfo(reply.detail->info.portal_level);
    // The price follows the portal's level, not the player's, and is 0 when the table has no such
    // level.
    cost_ = level ? level->SummonCrystalNum : 0;
    const auto crystals = [] {
      const auto stack = game().user->userItemInfo.find(crystalItem);
      return stack ? stack->value : 0;
    };
    showCost(sprite("Textures/UI/uiitemicon:item_crystal"), crystals,
             type == BossType::Guardian ? "大ボス召喚" : "ボスを召喚");
  }
  m_bgBoss->setActive(type != BossType::Guardian);
  m_bgOwner->setActive(type == BossType::Guardian);
}

void PortalBossPanel::showStatus(const Response& reply) {
  // Counts the ordinary bosses still to be beaten before the guardian: with 5 of them and 2
  // finished, the text says 3. At 0 the text announces that the guardian can be challenged.
  const auto before = std::ranges::count_if(reply.boss_list, [](const Summary& stage) {
    return !stage.finished && !stage.endless_flag && stage.boss_type == BossType::PortalBoss;
  });
  // The entries have the order of Status.
  const std::pair<std::string, const char*> looks[] = {
      {isGuidesOwn(reply) ? "ここにはボスは来ません" : "", "small_night"},
      {"アクセスレベルが足りません", "small_off"},
      {"ポータルボス出現中！", "small_coral"},
      {"大ボス出現中！", "small_coral"},
      {"制覇したポータル", "small_gold"},
      {before > 0 ? "大ボスまで あと" + std::to_string(before) + "体" : "大ボスに挑戦できます",
       "small_night"},
      {"エンドレスチャレンジ", "small_gold"},
  };
  const auto& [text, plate] = looks[static_cast<int>(statusOf(reply, game().user->portalAccessLevel))];
  m_status->text = text;
  m_statusPlate->sprite = findSprite("Textures/UI/parts", plate);
  // An empty text belongs to the status none outside the guide's own portal, and then the plate is
  // hidden as well.
  m_statusPlate->object().setActive(!text.empty());
}

// The pages over the lobby may change what the player owns.
void PortalBossPanel::showCost(const Sprite& icon, std::function<int()> owned, const char* label) {
  m_costIcon->sprite = m_challengeCostIcon->sprite = icon;
  m_challengeCost->text = UINumber::grouped(cost_);
  m_challengeLabel->text = label;
  // Takes a function instead of a number, so that each refresh reads the present amount.
  const auto showOwned = [this, owned = std::move(owned)] {
    m_costHave->text = UINumber::grouped(owned());
    // Having exactly the cost is enough: with a cost of 30, 29 is shown in coral and 30 in the
    // default colour.
    m_costHave->color = owned() < cost_ ? paletteColor("coral") : Color();
  };
  showOwned();
  belongingsReplaced.add(*this, showOwned);
}

}  // namespace Orvane
