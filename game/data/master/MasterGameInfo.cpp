#include "game/data/master/MasterGameInfo.h"

#include <algorithm>

namespace Orvane {

TableBase::TableBase(std::vector<TableBase*>& all, std::string_view tableName) : name(tableName) {
  all.push_back(this);
}

void TableBase::publish(std::shared_ptr<const void> container) {
  const std::lock_guard lock(mutex_);
  kept_.push_back(std::move(container));
  current_.store(kept_.back().get(), std::memory_order_release);
}

MasterGameInfo::MasterGameInfo() = default;
MasterGameInfo::~MasterGameInfo() = default;

namespace {

template <class Map, class First, class Second>
auto find(const Map& map, const First& first, const Second& second) {
  const auto* inner = map.get(first);
  return inner ? inner->get(second) : nullptr;
}

template <class Row, class Value>
const Row* firstWith(const std::vector<Row>* rows, Value Row::*member, const Value& value) {
  if (!rows) return nullptr;
  const auto at = std::find_if(rows->begin(), rows->end(), [&](const Row& row) { return row.*member == value; });
  return at == rows->end() ? nullptr : &*at;
}

}  // namespace

const std::vector<MasterMonsterLevelupInfo>* MasterGameInfo::getMasterMonsterLevelupInfoList(int type,
                                                                                            int rarity) const {
  return find(*dicMonsterLevelup, type, rarity);
}
const std::vector<MasterPlatoonGroup>* MasterGameInfo::getMasterPlatoonGroupList(int platoongroup,
                                                                                int roundgroup) const {
  return find(*dicPlatoonGroup, platoongroup, roundgroup);
}
const MasterPortalBossBaseStatusInfo* MasterGameInfo::getPortalBossBaseStatusInfo(int boss_type,
                                                                                 int boss_lv) const {
  return find(*dicPortalBossBaseStatusInfo, boss_type, boss_lv);
}
const std::vector<MasterScenarioInfo>* MasterGameInfo::getScenario(const std::string& id, int num) const {
  return find(*dicScenarioInfo, id, num);
}
const std::vector<MasterScenarioInfo>* MasterGameInfo::getInitScenario(const std::string& id, int num) const {
  return find(*dicInitScenarioInfo, id, num);
}

const MasterMonsterLevelupInfo* MasterGameInfo::getMonsterLevelup(int type, int rarity, int level) const {
  return firstWith(getMasterMonsterLevelupInfoList(type, rarity), &MasterMonsterLevelupInfo::level, level);
}
const MasterActiveSkillLevelInfo* MasterGameInfo::getActiveSkillLevelInfo(int skilleffectid, int level) const {
  return firstWith(dicActiveSkillLevelInfo->get(skilleffectid), &MasterActiveSkillLevelInfo::level, level);
}
const MasterActiveSkillExpInfo* MasterGameInfo::getActiveSkillExpInfo(int exptableid, int level) const {
  return firstWith(dicActiveSkillExpInfo->get(exptableid), &MasterActiveSkillExpInfo::level, level);
}
const MasterPassiveSkillInfo* MasterGameInfo::getPassiveSkillInfo(int skillid, int countid) const {
  return firstWith(dicPassiveSkillInfo->get(skillid), &MasterPassiveSkillInfo::countID, countid);
}
const MasterPlatoonGroup* MasterGameInfo::getMasterPlatoonGroup(int platoongroup, int roundgroup, int idx) const {
  const auto* rows = getMasterPlatoonGroupList(platoongroup, roundgroup);
  return rows && idx >= 0 && idx < static_cast<int>(rows->size()) ? &(*rows)[idx] : nullptr;
}
const MasterPlatoonGroup* MasterGameInfo::getMasterPlatoonGroupFromEnemy(int platoongroup, int roundgroup,
                                                                        const std::string& enemyid) const {
  return firstWith(getMasterPlatoonGroupList(platoongroup, roundgroup), &MasterPlatoonGroup::enemyID, enemyid);
}

int MasterGameInfo::getActiveSkillMAXLevel(int skillid) const {
  const MasterActiveSkillInfo* skill = getActiveSkillInfo(skillid);
  const auto* rows = skill ? getActiveSkillExpInfoList(skill->expTableID) : nullptr;
  return rows ? static_cast<int>(rows->size()) : 0;
}

const MonsterInfo* MasterGameInfo::getMonsterInfo(int objid) const {
  for (const auto& [id, monster] : *dicMonster)
    if (monster.objid == objid) return &monster;
  return nullptr;
}

const std::vector<MasterEnemyTableInfo>* MasterGameInfo::getEnemyTableInfos(int poptype, int decision) const {
  const auto* decisions = dicEnemyTableInfo->get(poptype);
  if (!decisions) return nullptr;
  const auto* rows = decisions->get(decision);
  return rows || poptype != static_cast<int>(POPTYPE::MONSTER) ? rows : decisions->get(0);
}

const MasterEnemyTableInfo* MasterGameInfo::getEnemyTableInfo(int poptype, int decision, bool bRare) const {
  const auto* rows = getEnemyTableInfos(poptype, decision);
  const MasterEnemyTableInfo* row = firstWith(rows, &MasterEnemyTableInfo::isRare, bRare);
  return !row && rows && rows->size() == 1 ? &rows->front() : row;
}

int MasterGameInfo::getPassiveSkillIDFromTrophy(std::int64_t trophyid) const {
  const MasterTrophyInfo* trophy = getTrophyIDInfo(trophyid);
  const MasterTrophyRewardInfo* reward = trophy ? getTrophyRewardInfo(trophy->DropID) : nullptr;
  return reward && reward->isPassiveSkill() ? reward->ItemID : 0;
}

const MasterShopItem* MasterGameInfo::getShopItemInfo(const std::string& shop_item_id) const {
  for (const auto& [shop, items] : *dicShopItemInfo)
    if (const MasterShopItem* item = firstWith(&items, &MasterShopItem::ShopItemID, shop_item_id)) return item;
  return nullptr;
}

std::vector<const MasterCampaignInfo*> MasterGameInfo::getNowCampaignInfo() const {
  std::vector<const MasterCampaignInfo*> running;
  for (const auto& [id, campaign] : MasterCampaignInfo::getCurrentCampaign(*this)) running.push_back(campaign);
  return running;
}

int MasterGameInfo::getScenarioCount(const std::string& id) const {
  const auto* pages = dicScenarioInfo->get(id);
  return pages ? static_cast<int>(pages->size()) : 0;
}
int MasterGameInfo::getInitScenarioCount(const std::string& id) const {
  const auto* pages = dicInitScenarioInfo->get(id);
  return pages ? static_cast<int>(pages->size()) : 0;
}

const std::string* MasterGameInfo::getGameString(const std::string& id) const {
  const MasterGameStringInfo* row = getMasterGameString(id);
  return row ? &row->text : nullptr;
}

}  // namespace Orvane
