/*
 * Holds the game's master rows in typed tables and declares the look-ups over them. The tables
 * come in a few shapes: a map from an id to one row, a map from an id to a list of rows, nested
 * maps for rows with two keys, and a few without a key. The look-ups mirror these shapes, so a
 * caller gets one row, a whole list, or a single row picked from a list by its level or index. Ids
 * in one row lead on to another table, for instance from a trophy to its reward. Look-ups that
 * find a row hand out const pointers, so callers read the shared rows and don't change them.
 */
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/fields/OrderedMap.h"
#include "game/data/EnemyInfo.h"
#include "game/data/MonsterInfo.h"
#include "game/data/master/CampaignMasters.h"
#include "game/data/master/GachaMasters.h"
#include "game/data/master/ItemMasters.h"
#include "game/data/master/LevelMasters.h"
#include "game/data/master/PortalMasters.h"
#include "game/data/master/ShopMasters.h"
#include "game/data/master/SkillMasters.h"
#include "game/data/master/SoundMasters.h"
#include "game/data/master/Table.h"
#include "game/data/master/TextMasters.h"

namespace Orvane {

// Used here only as a pointer parameter, so this declaration is enough. Code that reads the portal
// itself must include its header.
struct PortalInfo;

// The game's content as defined by the server's master tables. Every table keeps the order of its rows.
// Look-ups return null (or 0, or false) when a record is missing or its table was never loaded. Returned
// pointers stay valid until the game closes. Look-ups may be made from any thread.
class MasterGameInfo {
  // This alias and List are private although public members use them, so code outside the class
  // takes such types with auto or spells out engine::OrderedMap and std::vector.
  template <class K, class V>
  using Map = engine::OrderedMap<K, V>;
  template <class R>
  using List = std::vector<R>;

 public:
  MasterGameInfo();
  ~MasterGameInfo();

  // All tables, by the names that the setting files use.
  std::vector<TableBase*> tables;

  // The content of a Table is reached with ->, as in dicSpecialPortalInfo->get(portal_id), which
  // gives a pointer to the entry, or null.
  Table<Map<int, MasterUserLevelTable>> dicUserLevelTable;
  Table<Map<std::string, MonsterInfo>> dicMonster;
  Table<Map<int, MonsterObjectInfo>> dicMonsterObject;
  Table<Map<int, BGObjectInfo>> dicBGObject;
  // Needs two keys before it gives a list: getMasterMonsterLevelupInfoList() takes type and
  // rarity, and getMonsterLevelup() then picks the row of one level.
  Table<Map<int, Map<int, List<MasterMonsterLevelupInfo>>>> dicMonsterLevelup;
  Table<Map<int, MasterRaceInfo>> dicRaceInfo;
  Table<Map<int, MasterAbilitySkillInfo>> dicAbilitySkillInfo;
  Table<Map<int, MasterActiveSkillInfo>> dicActiveSkillInfo;
  Table<Map<int, MasterActiveSkillStateInfo>> dicActiveSkillStateInfo;
  // One list per effect id, in order of level: level 1 is entry 0 and level 3 is entry 2. A gap or
  // a changed order in the rows would break code that indexes the list this way.
  Table<Map<int, List<MasterActiveSkillLevelInfo>>> dicActiveSkillLevelInfo;
  // Each row holds only the step to the next level. Going from level 1 to level 3 therefore costs
  // the needExp of level 1 plus that of level 2.
  Table<Map<int, List<MasterActiveSkillExpInfo>>> dicActiveSkillExpInfo;
  // A list, because a passive skill has several stages and the bonuses of all the reached ones add
  // up. Reading only the highest reached stage would lose the earlier ones.
  Table<Map<int, List<MasterPassiveSkillInfo>>> dicPassiveSkillInfo;
  Table<Map<int, MasterPassiveSkillStateInfo>> dicPassiveSkillStateInfo;
  Table<Map<int, MasterEffectObjectInfo>> dicEffectObjectInfo;
  Table<Map<int, GachaInfo>> dicGacha;
  Table<Map<int, PortalObjectInfo>> dicPortalObject;
  Table<Map<int, MasterPortalOfficialInfo>> dicPortalOfficialInfo;
  Table<Map<int, MasterPortalAccessLevelInfo>> dicPortalAccessLevel;
  // A list per portal, since the same portal may open in several periods.
  // MasterSpecialPortalInfo::get() returns the first period in row order that is running now.
  Table<Map<std::int64_t, List<MasterSpecialPortalInfo>>> dicSpecialPortalInfo;
  Table<Map<int, MasterSoundBGM>> dicSoundBGM;
  Table<Map<std::string, MasterSoundSE>> dicSoundSE;
  Table<Map<std::string, MasterPortalBossInfo>> dicPortalBoss;
  // Holds only the common half of a boss's strength. MasterPortalBossStatusInfo::toEnemyInfo()
  // combines such a row with the boss's own coefficients.
  Table<Map<int, Map<int, MasterPortalBossBaseStatusInfo>>> dicPortalBossBaseStatusInfo;
  Table<Map<std::string, MasterPortalBossStatusInfo>> dicPortalBossStatusInfo;
  Table<Map<int, List<MasterNestInfo>>> dicNestInfo;
  Table<Map<int, List<EvolutionInfo>>> dicEvolution;
  Table<Map<int, List<MasterRewardInfo>>> dicReward;
  Table<Map<int, MasterItemRecieveType>> dicItemRecieveType;
  Table<Map<std::string, EnemyInfo>> dicEnemy;
  Table<Map<int, Map<int, List<MasterPlatoonGroup>>>> dicPlatoonGroup;
  Table<Map<int, Map<int, List<MasterEnemyTableInfo>>>> dicEnemyTableInfo;
  Table<Map<int, MasterEnemyLevelInfo>> dicEnemyLevelInfo;
  Table<Map<std::string, ItemInfo>> dicItemInfo;
  Table<Map<std::string, MasterItemGachaInfo>> dicItemGachaInfo;
  Table<Map<std::string, MasterItemComposeInfo>> dicItemComposeInfo;
  Table<Map<std::string, MasterHealInfo>> dicHealInfo;
  Table<Map<std::string, ItemBaitInfo>> dicItemBaitInfo;
  Table<Map<std::string, MasterItemCouponInfo>> dicItemCouponInfo;
  Table<Map<int, ChatFixedPhraseInfo>> dicFixedPhrase;
  // A plain list without keys, so finding a text in it means going through the entries.
  Table<List<std::string>> illigalString;
  Table<Map<std::string, MasterGameStringInfo>> dicGameStringInfo;
  Table<Map<int, MasterBannerInfo>> dicBannerInfo;
  // A single record, neither a map nor a list, so there is no id to look up.
  Table<MasterAPIKeyInfo> APIKeyInfo;
  Table<Map<std::string, Map<int, List<MasterScenarioInfo>>>> dicScenarioInfo;
  // Has the same shape as dicScenarioInfo but its own look-ups, getInitScenario() and
  // getInitScenarioCount(). An id found in one table says nothing about the other.
  Table<Map<std::string, Map<int, List<MasterScenarioInfo>>>> dicInitScenarioInfo;
  // The same row type is stored under two keys. This table gathers all levels of an achievement
  // under its group id, while dicTrophyIDInfo leads straight to one level by its trophy id.
  Table<Map<int, List<MasterTrophyInfo>>> dicTrophyInfo;
  Table<Map<std::int64_t, MasterTrophyInfo>> dicTrophyIDInfo;
  // A trophy row's DropID is the id to look up here. The reward's isPassiveSkill() then tells
  // whether its ItemID stands for a passive skill.
  Table<Map<int, MasterTrophyRewardInfo>> dicTrophyRewardInfo;
  Table<Map<std::string, MasterShop>> dicShopInfo;
  // Grouped by shop, so an item id alone is no key. That is why getShopItemInfo() has to go
  // through the shops.
  Table<Map<std::string, List<MasterShopItem>>> dicShopItemInfo;
  Table<Map<int, MasterLoginBonusInfo>> dicLoginBonusInfo;
  Table<Map<int, List<MasterLoginBonusRewardGroupInfo>>> dicLoginBonusRewardGroupInfo;
  Table<Map<int, MasterLoginBonusRewardItemInfo>> dicLoginBonusRewardItemInfo;
  Table<Map<int, MasterRuzarOvodeWalkInfo>> dicRuzarOvodeWalkInfo;
  Table<Map<int, List<MasterMonpoMRewardItemInfo>>> dicMonpoMRewardItemInfo;
  Table<Map<int, List<MasterMonpoMPortalThemeItemInfo>>> dicMonpoMPortalThemeItemInfo;
  Table<Map<int, List<MasterCampaignInfo>>> dicCampaignInfo;
  Table<Map<std::string, List<MasterMonsterBannerInfo>>> dicMonsterBannerInfo;
  Table<Map<int, MasterRarityInfo>> m_dicRarityInfo;
  Table<Map<int, MasterCampaignPortalInfo>> m_dicCampaignPortalInfo;
  const MasterUserLevelTable* getUserLevelTable(int id) const;
  const MonsterInfo* getMonsterInfo(const std::string& monsterid) const;
  const MonsterObjectInfo* getMonsterObject(int objid) const;
  const BGObjectInfo* getBGObject(int objid) const;
  const MasterRaceInfo* getRaceInfo(int raceid) const;
  const MasterAbilitySkillInfo* getAbilitySkillInfo(int skillid) const;
  const MasterActiveSkillInfo* getActiveSkillInfo(int skillid) const;
  const MasterActiveSkillStateInfo* getActiveSkillStateInfo(int skilleffectid) const;
  const List<MasterActiveSkillExpInfo>* getActiveSkillExpInfoList(int exptableid) const;
  // Returns all stages of the skill. The overload that also takes a countid returns a single
  // stage.
  const List<MasterPassiveSkillInfo>* getPassiveSkillInfo(int skillid) const;
  const MasterPassiveSkillStateInfo* getPassiveSkillStateInfo(int skilleffectid) const;
  const MasterEffectObjectInfo* getEffectObjectInfo(int objectid) const;
  const GachaInfo* getGachaInfo(int id) const;
  const PortalObjectInfo* getPortalObject(int objid) const;
  const MasterPortalOfficialInfo* getPortalOfficialInfo(int id) const;
  const MasterPortalAccessLevelInfo* getPortalAccessLevelInfo(int id) const;
  const MasterPortalBossInfo* getPortalBossInfo(const std::string& portalbossid) const;
  const MasterPortalBossStatusInfo* getPortalBossStatusInfo(const std::string& enemy_id) const;
  const EnemyInfo* getEnemyInfo(const std::string& id) const;
  const MasterEnemyLevelInfo* getEnemyLevelInfo(int monsterlevel) const;
  const ItemInfo* getItemInfo(const std::string& id) const;
  const MasterItemGachaInfo* getItemGachaInfo(const std::string& id) const;
  const MasterItemComposeInfo* getItemComposeInfo(const std::string& id) const;
  const List<MasterTrophyInfo>* getTrophyInfo(int groupid) const;
  const MasterTrophyInfo* getTrophyIDInfo(std::int64_t trophyid) const;
  const MasterTrophyRewardInfo* getTrophyRewardInfo(int rewardid) const;
  // Returns every numbered part of a scenario at once, while getScenario() returns the list of one
  // number.
  const Map<int, List<MasterScenarioInfo>>* getScenarioDic(const std::string& id) const;
  const MasterGameStringInfo* getMasterGameString(const std::string& id) const;
  const MasterLoginBonusInfo* getLoginBonusInfo(int id) const;
  const List<MasterLoginBonusRewardGroupInfo>* getLoginBonusRewardGroupInfo(int id) const;
  const MasterLoginBonusRewardItemInfo* getLoginBonusRewardItemInfo(int id) const;
  const MasterRuzarOvodeWalkInfo* getRuzarOvodeWalkInfo(int id) const;
  const List<MasterMonpoMRewardItemInfo>* getMonpoMRewardItemInfo(int id) const;
  const List<MasterMonpoMPortalThemeItemInfo>* getMonpoMPortalThemeItemInfo(int id) const;

  // Rows with two keys.
  const List<MasterMonsterLevelupInfo>* getMasterMonsterLevelupInfoList(int type, int rarity) const;
  const List<MasterPlatoonGroup>* getMasterPlatoonGroupList(int platoongroup, int roundgroup) const;
  const MasterPortalBossBaseStatusInfo* getPortalBossBaseStatusInfo(int boss_type, int boss_lv) const;
  const List<MasterScenarioInfo>* getScenario(const std::string& id, int num) const;
  const List<MasterScenarioInfo>* getInitScenario(const std::string& id, int num) const;

  // Adds the coupons to the item table, because they are given and stored like items.
  void addCouponItems();

  // The first row of a list that has the wanted level, count or enemy.
  const MasterMonsterLevelupInfo* getMonsterLevelup(int type, int rarity, int level) const;
  // A second name for getMonsterLevelup(), so a change there reaches the callers of both.
  const MasterMonsterLevelupInfo* getMasterMonsterLevelupInfo(int type, int rarity, int level) const {
    return getMonsterLevelup(type, rarity, level);
  }
  const MasterActiveSkillLevelInfo* getActiveSkillLevelInfo(int skilleffectid, int level) const;
  const MasterActiveSkillExpInfo* getActiveSkillExpInfo(int exptableid, int level) const;
  const MasterPassiveSkillInfo* getPassiveSkillInfo(int skillid, int countid) const;
  const MasterPlatoonGroup* getMasterPlatoonGroup(int platoongroup, int roundgroup, int idx) const;
  const MasterPlatoonGroup* getMasterPlatoonGroupFromEnemy(int platoongroup, int roundgroup,
                                                           const std::string& enemyid) const;

  // Gives 0 for an unknown skill, so check the result before dividing by it or using it as a list
  // position.
  int getActiveSkillMAXLevel(int skillid) const;
  // Shares its name with the look-up by monster id, and the argument's type decides: a string uses
  // the key of dicMonster, an int starts the search. Keep the result instead of asking again in a
  // loop.
  const MonsterInfo* getMonsterInfo(int objid) const;  // slow, searches all monsters
  // A city without map encounters (pop type 1) of its own uses those of decision value 0.
  const List<MasterEnemyTableInfo>* getEnemyTableInfos(int poptype, int decision) const;
  const MasterEnemyTableInfo* getEnemyTableInfo(int poptype, int decision, bool bRare) const;
  int getPassiveSkillIDFromTrophy(std::int64_t trophyid) const;
  const MasterShopItem* getShopItemInfo(const std::string& shop_item_id) const;  // slow, searches all shops
  // The active period of each running campaign.
  List<const MasterCampaignInfo*> getNowCampaignInfo() const;
  bool isScenario(const std::string& id) const;
  bool isTextAsset(const std::string& id) const { return isScenario(id); }
  int getScenarioCount(const std::string& id) const;
  int getInitScenarioCount(const std::string& id) const;
  // Returns a pointer and not a string, so that a missing text (null) can be told from an empty
  // one.
  const std::string* getGameString(const std::string& id) const;
  // The portal's own icon, not the one in the table. Null without a portal.
  static const PortalObjectInfo* getPortalObjectFromPortalInfo(const PortalInfo* info);

 private:
  // The item table as it was converted, and as addCouponItems() has published it last. The coupons may change
  // without the items, so they are always added to the former.
  const Map<std::string, ItemInfo>*onlyItems_ = nullptr, *withCoupons_ = nullptr;
};

}  // namespace Orvane
