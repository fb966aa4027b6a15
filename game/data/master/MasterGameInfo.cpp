/*
 * Holds the tables of the game and answers questions about them. Each table enters itself by name
 * into the list tables, where SetMasterMain finds it, and gets its content as a whole through
 * publish. The get functions read the current content by key or, where a table has no fitting key,
 * by a search through its rows. Rows are returned as pointers into the published containers, and
 * callers have to test them for null. addCouponItems has to run after the items or the coupons
 * were replaced, since it merges both into dicItemInfo.
 */
#include "game/data/master/MasterGameInfo.h"

#include <algorithm>

#include "game/data/PortalInfo.h"

namespace Orvane {

// Enters its own address into the list, so the list must be constructed before the tables, and a
// table must stay where it is.
TableBase::TableBase(std::vector<TableBase*>& all, std::string_view tableName, Make maker, Describe describe)
    : name(tableName), make(maker), type(describe) {
  all.push_back(this);
}

// The lock keeps writers apart. The container is put into kept_ before its address is stored, so
// it has an owner before a reader can see it. Earlier containers stay in kept_, and pointers to
// their rows remain valid after a new table is published.
void TableBase::publish(std::shared_ptr<const void> container) {
  const std::lock_guard lock(mutex_);
  kept_.push_back(std::move(container));
  // The release order makes the filled container visible to a thread that reads this address with
  // acquire order.
  current_.store(kept_.back().get(), std::memory_order_release);
}

// The setting files use the members' names for the tables.
#define TABLE(name) name(tables, #name)
// TABLE(dicMonster) becomes dicMonster(tables, "dicMonster"). Renaming a member therefore changes
// the name that a setting file has to use.
MasterGameInfo::MasterGameInfo()
    : TABLE(dicUserLevelTable),
      TABLE(dicMonster),
      TABLE(dicMonsterObject),
      TABLE(dicBGObject),
      TABLE(dicMonsterLevelup),
      TABLE(dicRaceInfo),
      TABLE(dicAbilitySkillInfo),
      TABLE(dicActiveSkillInfo),
      TABLE(dicActiveSkillStateInfo),
      TABLE(dicActiveSkillLevelInfo),
      TABLE(dicActiveSkillExpInfo),
      TABLE(dicPassiveSkillInfo),
      TABLE(dicPassiveSkillStateInfo),
      TABLE(dicEffectObjectInfo),
      TABLE(dicGacha),
      TABLE(dicPortalObject),
      TABLE(dicPortalOfficialInfo),
      TABLE(dicPortalAccessLevel),
      TABLE(dicSpecialPortalInfo),
      TABLE(dicSoundBGM),
      TABLE(dicSoundSE),
      TABLE(dicPortalBoss),
      TABLE(dicPortalBossBaseStatusInfo),
      TABLE(dicPortalBossStatusInfo),
      TABLE(dicNestInfo),
      TABLE(dicEvolution),
      TABLE(dicReward),
      TABLE(dicItemRecieveType),
      TABLE(dicEnemy),
      TABLE(dicPlatoonGroup),
      TABLE(dicEnemyTableInfo),
      TABLE(dicEnemyLevelInfo),
      TABLE(dicItemInfo),
      TABLE(dicItemGachaInfo),
      TABLE(dicItemComposeInfo),
      TABLE(dicHealInfo),
      TABLE(dicItemBaitInfo),
      TABLE(dicItemCouponInfo),
      TABLE(dicFixedPhrase),
      TABLE(illigalString),
      TABLE(dicGameStringInfo),
      TABLE(dicBannerInfo),
      TABLE(APIKeyInfo),
      TABLE(dicScenarioInfo),
      TABLE(dicInitScenarioInfo),
      TABLE(dicTrophyInfo),
      TABLE(dicTrophyIDInfo),
      TABLE(dicTrophyRewardInfo),
      TABLE(dicShopInfo),
      TABLE(dicShopItemInfo),
      TABLE(dicLoginBonusInfo),
      TABLE(dicLoginBonusRewardGroupInfo),
      TABLE(dicLoginBonusRewardItemInfo),
      TABLE(dicRuzarOvodeWalkInfo),
      TABLE(dicMonpoMRewardItemInfo),
      TABLE(dicMonpoMPortalThemeItemInfo),
      TABLE(dicCampaignInfo),
      TABLE(dicMonsterBannerInfo),
      TABLE(m_dicRarityInfo),
      TABLE(m_dicCampaignPortalInfo) {}
#undef TABLE
MasterGameInfo::~MasterGameInfo() = default;

// This and the similar functions below pass on what get finds for the key. A table published later
// does not change the row that was returned.
const MasterUserLevelTable* MasterGameInfo::getUserLevelTable(int id) const {
  return dicUserLevelTable->get(id);
}
const MonsterInfo* MasterGameInfo::getMonsterInfo(const std::string& monsterid) const {
  return dicMonster->get(monsterid);
}
const MonsterObjectInfo* MasterGameInfo::getMonsterObject(int objid) const {
  return dicMonsterObject->get(objid);
}
const BGObjectInfo* MasterGameInfo::getBGObject(int objid) const { return dicBGObject->get(objid); }
const MasterRaceInfo* MasterGameInfo::getRaceInfo(int raceid) const { return dicRaceInfo->get(raceid); }
const MasterAbilitySkillInfo* MasterGameInfo::getAbilitySkillInfo(int skillid) const {
  return dicAbilitySkillInfo->get(skillid);
}
const MasterActiveSkillInfo* MasterGameInfo::getActiveSkillInfo(int skillid) const {
  return dicActiveSkillInfo->get(skillid);
}
const MasterActiveSkillStateInfo* MasterGameInfo::getActiveSkillStateInfo(int skilleffectid) const {
  return dicActiveSkillStateInfo->get(skilleffectid);
}
const std::vector<MasterActiveSkillExpInfo>* MasterGameInfo::getActiveSkillExpInfoList(int exptableid) const {
  return dicActiveSkillExpInfo->get(exptableid);
}
const std::vector<MasterPassiveSkillInfo>* MasterGameInfo::getPassiveSkillInfo(int skillid) const {
  return dicPassiveSkillInfo->get(skillid);
}
const MasterPassiveSkillStateInfo* MasterGameInfo::getPassiveSkillStateInfo(int skilleffectid) const {
  return dicPassiveSkillStateInfo->get(skilleffectid);
}
const MasterEffectObjectInfo* MasterGameInfo::getEffectObjectInfo(int objectid) const {
  return dicEffectObjectInfo->get(objectid);
}
const GachaInfo* MasterGameInfo::getGachaInfo(int id) const { return dicGacha->get(id); }
const PortalObjectInfo* MasterGameInfo::getPortalObject(int objid) const {
  return dicPortalObject->get(objid);
}
const MasterPortalOfficialInfo* MasterGameInfo::getPortalOfficialInfo(int id) const {
  return dicPortalOfficialInfo->get(id);
}
const MasterPortalAccessLevelInfo* MasterGameInfo::getPortalAccessLevelInfo(int id) const {
  return dicPortalAccessLevel->get(id);
}
const MasterPortalBossInfo* MasterGameInfo::getPortalBossInfo(const std::string& portalbossid) const {
  return dicPortalBoss->get(portalbossid);
}
const MasterPortalBossStatusInfo* MasterGameInfo::getPortalBossStatusInfo(const std::string& enemy_id) const {
  return dicPortalBossStatusInfo->get(enemy_id);
}
const EnemyInfo* MasterGameInfo::getEnemyInfo(const std::string& id) const { return dicEnemy->get(id); }
const MasterEnemyLevelInfo* MasterGameInfo::getEnemyLevelInfo(int monsterlevel) const {
  return dicEnemyLevelInfo->get(monsterlevel);
}
// Finds coupons too, once addCouponItems has merged them into the table.
const ItemInfo* MasterGameInfo::getItemInfo(const std::string& id) const { return dicItemInfo->get(id); }
const MasterItemGachaInfo* MasterGameInfo::getItemGachaInfo(const std::string& id) const {
  return dicItemGachaInfo->get(id);
}
const MasterItemComposeInfo* MasterGameInfo::getItemComposeInfo(const std::string& id) const {
  return dicItemComposeInfo->get(id);
}
const std::vector<MasterTrophyInfo>* MasterGameInfo::getTrophyInfo(int groupid) const {
  return dicTrophyInfo->get(groupid);
}
const MasterTrophyInfo* MasterGameInfo::getTrophyIDInfo(std::int64_t trophyid) const {
  return dicTrophyIDInfo->get(trophyid);
}
const MasterTrophyRewardInfo* MasterGameInfo::getTrophyRewardInfo(int rewardid) const {
  return dicTrophyRewardInfo->get(rewardid);
}
const engine::OrderedMap<int, std::vector<MasterScenarioInfo>>* MasterGameInfo::getScenarioDic(
    const std::string& id) const {
  return dicScenarioInfo->get(id);
}
const MasterGameStringInfo* MasterGameInfo::getMasterGameString(const std::string& id) const {
  return dicGameStringInfo->get(id);
}
const MasterLoginBonusInfo* MasterGameInfo::getLoginBonusInfo(int id) const {
  return dicLoginBonusInfo->get(id);
}
const std::vector<MasterLoginBonusRewardGroupInfo>* MasterGameInfo::getLoginBonusRewardGroupInfo(
    int id) const {
  return dicLoginBonusRewardGroupInfo->get(id);
}
const MasterLoginBonusRewardItemInfo* MasterGameInfo::getLoginBonusRewardItemInfo(int id) const {
  return dicLoginBonusRewardItemInfo->get(id);
}
const MasterRuzarOvodeWalkInfo* MasterGameInfo::getRuzarOvodeWalkInfo(int id) const {
  return dicRuzarOvodeWalkInfo->get(id);
}
const std::vector<MasterMonpoMRewardItemInfo>* MasterGameInfo::getMonpoMRewardItemInfo(int id) const {
  return dicMonpoMRewardItemInfo->get(id);
}
const std::vector<MasterMonpoMPortalThemeItemInfo>* MasterGameInfo::getMonpoMPortalThemeItemInfo(
    int id) const {
  return dicMonpoMPortalThemeItemInfo->get(id);
}
bool MasterGameInfo::isScenario(const std::string& id) const { return dicScenarioInfo->contains(id); }

namespace {

// Looks through two nested maps. An unknown first key gives null, just as an unknown second one
// does.
template <class Map, class First, class Second>
auto find(const Map& map, const First& first, const Second& second) {
  const auto* inner = map.get(first);
  return inner ? inner->get(second) : nullptr;
}

// Accepts null rows, so that the callers can pass on the result of a lookup without a test. If
// several rows have the value, the first counts.
template <class Row, class Value>
const Row* firstWith(const std::vector<Row>* rows, Value Row::*member, const Value& value) {
  if (!rows) return nullptr;
  const auto at =
      std::find_if(rows->begin(), rows->end(), [&](const Row& row) { return row.*member == value; });
  return at == rows->end() ? nullptr : &*at;
}

}  // namespace

// The order of the arguments is the order of nesting: the DIC rules in the setting file must name
// the type first and then the rarity.
const std::vector<MasterMonsterLevelupInfo>* MasterGameInfo::getMasterMonsterLevelupInfoList(
    int type, int rarity) const {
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

// Searches by the level column and not by position, so a level without a row gives null instead of
// another level's row.
const MasterMonsterLevelupInfo* MasterGameInfo::getMonsterLevelup(int type, int rarity, int level) const {
  return firstWith(getMasterMonsterLevelupInfoList(type, rarity), &MasterMonsterLevelupInfo::level, level);
}
const MasterActiveSkillLevelInfo* MasterGameInfo::getActiveSkillLevelInfo(int skilleffectid,
                                                                          int level) const {
  return firstWith(dicActiveSkillLevelInfo->get(skilleffectid), &MasterActiveSkillLevelInfo::level, level);
}
const MasterActiveSkillExpInfo* MasterGameInfo::getActiveSkillExpInfo(int exptableid, int level) const {
  return firstWith(dicActiveSkillExpInfo->get(exptableid), &MasterActiveSkillExpInfo::level, level);
}
const MasterPassiveSkillInfo* MasterGameInfo::getPassiveSkillInfo(int skillid, int countid) const {
  return firstWith(dicPassiveSkillInfo->get(skillid), &MasterPassiveSkillInfo::countID, countid);
}
// idx is a position from 0: with three rows 0 to 2 give a row, while -1 and 3 give null.
const MasterPlatoonGroup* MasterGameInfo::getMasterPlatoonGroup(int platoongroup, int roundgroup,
                                                                int idx) const {
  const auto* rows = getMasterPlatoonGroupList(platoongroup, roundgroup);
  return rows && idx >= 0 && idx < std::ssize(*rows) ? &(*rows)[idx] : nullptr;
}
const MasterPlatoonGroup* MasterGameInfo::getMasterPlatoonGroupFromEnemy(int platoongroup, int roundgroup,
                                                                         const std::string& enemyid) const {
  return firstWith(getMasterPlatoonGroupList(platoongroup, roundgroup), &MasterPlatoonGroup::enemyID,
                   enemyid);
}

// Each call starts from the table without coupons, which onlyItems_ points to, so that coupons
// missing from a new coupon table disappear here as well. Starting from the merged table would
// keep them, and also the old data of changed coupons, because existing entries have precedence.
void MasterGameInfo::addCouponItems() {
  // If the current table is not the one published here last, new items were loaded and become the
  // base. Example: items A and coupons B give A+B; after coupons C arrive, the current table is
  // still A+B, so the base stays A and the result is A+C. onlyItems_ is a plain pointer and relies
  // on kept_ to own the container.
  if (&*dicItemInfo != withCoupons_) onlyItems_ = &*dicItemInfo;
  // A copy, because readers may still use the published container.
  auto items = *onlyItems_;
  for (const auto& [id, coupon] : *dicItemCouponInfo)
    if (!items.contains(id)) items.insert_or_assign(id, coupon.toItemInfo());  // items have precedence
  dicItemInfo.publish(std::move(items));
  // Has to follow publish, since it notes the address of the new container for the comparison in
  // the next call.
  withCoupons_ = &*dicItemInfo;
}

// Counts the rows of the skill's experience table, one for each level: ten rows mean level 10. An
// unknown skill or table gives 0.
int MasterGameInfo::getActiveSkillMAXLevel(int skillid) const {
  const MasterActiveSkillInfo* skill = getActiveSkillInfo(skillid);
  const auto* rows = skill ? getActiveSkillExpInfoList(skill->expTableID) : nullptr;
  return rows ? static_cast<int>(rows->size()) : 0;
}

// Here an int is the number of the object, while the overload with a string takes the monster's
// key. The monsters are searched one by one, and the first match counts.
const MonsterInfo* MasterGameInfo::getMonsterInfo(int objid) const {
  for (const auto& [id, monster] : *dicMonster)
    if (monster.objid == objid) return &monster;
  return nullptr;
}

const std::vector<MasterEnemyTableInfo>* MasterGameInfo::getEnemyTableInfos(int poptype, int decision) const {
  const auto* decisions = dicEnemyTableInfo->get(poptype);
  if (!decisions) return nullptr;
  const auto* rows = decisions->get(decision);
  // Monsters have a fallback: when decision 5 has no rows, those of decision 0 are used. Other pop
  // types give null.
  return rows || poptype != static_cast<int>(POPTYPE::MONSTER) ? rows : decisions->get(0);
}

const MasterEnemyTableInfo* MasterGameInfo::getEnemyTableInfo(int poptype, int decision, bool bRare) const {
  const auto* rows = getEnemyTableInfos(poptype, decision);
  const MasterEnemyTableInfo* row = firstWith(rows, &MasterEnemyTableInfo::isRare, bRare);
  // A single row is used for both values of bRare: if it is not rare and bRare is true, it is
  // still returned. With two or more rows a missing match gives null.
  return !row && rows && rows->size() == 1 ? &rows->front() : row;
}

// Goes from the trophy through its DropID to the reward. 0 means that one of them is missing or
// that the reward is no passive skill.
int MasterGameInfo::getPassiveSkillIDFromTrophy(std::int64_t trophyid) const {
  const MasterTrophyInfo* trophy = getTrophyIDInfo(trophyid);
  const MasterTrophyRewardInfo* reward = trophy ? getTrophyRewardInfo(trophy->DropID) : nullptr;
  return reward && reward->isPassiveSkill() ? reward->ItemID : 0;
}

const MasterShopItem* MasterGameInfo::getShopItemInfo(const std::string& shop_item_id) const {
  // The table is grouped by shop, so an item's own ID has to be searched in the lists of the
  // shops, one after the other.
  for (const auto& [shop, items] : *dicShopItemInfo)
    if (const MasterShopItem* item = firstWith(&items, &MasterShopItem::ShopItemID, shop_item_id))
      return item;
  return nullptr;
}

std::vector<const MasterCampaignInfo*> MasterGameInfo::getNowCampaignInfo() const {
  std::vector<const MasterCampaignInfo*> running;
  for (const auto& [id, campaign] : MasterCampaignInfo::getCurrentCampaign(*this))
    running.push_back(campaign);
  return running;
}

// Counts the different values of num, not the lines of text.
int MasterGameInfo::getScenarioCount(const std::string& id) const {
  const auto* pages = dicScenarioInfo->get(id);
  return pages ? static_cast<int>(pages->size()) : 0;
}
int MasterGameInfo::getInitScenarioCount(const std::string& id) const {
  const auto* pages = dicInitScenarioInfo->get(id);
  return pages ? static_cast<int>(pages->size()) : 0;
}

// Points to the text inside the row, so an unknown id can be told from an empty text.
const std::string* MasterGameInfo::getGameString(const std::string& id) const {
  const MasterGameStringInfo* row = getMasterGameString(id);
  return row ? &row->text : nullptr;
}

const PortalObjectInfo* MasterGameInfo::getPortalObjectFromPortalInfo(const PortalInfo* info) {
  return info ? info->icon_obj_info() : nullptr;
}

}  // namespace Orvane
