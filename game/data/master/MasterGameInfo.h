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

struct PortalInfo;

// The game's content as the server's master tables define it. Every table keeps the order of its rows.
// Look-ups give null (or 0, or false) for what is not there, also while a table was never converted; what they
// point to stays good for the whole run. From any thread.
class MasterGameInfo {
  template <class K, class V>
  using Map = engine::OrderedMap<K, V>;
  template <class R>
  using List = std::vector<R>;

 public:
  MasterGameInfo();
  ~MasterGameInfo();

  // All tables, by the names that the setting files use.
  std::vector<TableBase*> tables;

#define TABLE(name, ...) \
  Table<__VA_ARGS__> name { tables, #name }
  TABLE(dicUserLevelTable, Map<int, MasterUserLevelTable>);
  TABLE(dicMonster, Map<std::string, MonsterInfo>);
  TABLE(dicMonsterObject, Map<int, MonsterObjectInfo>);
  TABLE(dicBGObject, Map<int, BGObjectInfo>);
  TABLE(dicMonsterLevelup, Map<int, Map<int, List<MasterMonsterLevelupInfo>>>);
  TABLE(dicRaceInfo, Map<int, MasterRaceInfo>);
  TABLE(dicAbilitySkillInfo, Map<int, MasterAbilitySkillInfo>);
  TABLE(dicActiveSkillInfo, Map<int, MasterActiveSkillInfo>);
  TABLE(dicActiveSkillStateInfo, Map<int, MasterActiveSkillStateInfo>);
  TABLE(dicActiveSkillLevelInfo, Map<int, List<MasterActiveSkillLevelInfo>>);
  TABLE(dicActiveSkillExpInfo, Map<int, List<MasterActiveSkillExpInfo>>);
  TABLE(dicPassiveSkillInfo, Map<int, List<MasterPassiveSkillInfo>>);
  TABLE(dicPassiveSkillStateInfo, Map<int, MasterPassiveSkillStateInfo>);
  TABLE(dicEffectObjectInfo, Map<int, MasterEffectObjectInfo>);
  TABLE(dicGacha, Map<int, GachaInfo>);
  TABLE(dicPortalObject, Map<int, PortalObjectInfo>);
  TABLE(dicPortalOfficialInfo, Map<int, MasterPortalOfficialInfo>);
  TABLE(dicPortalAccessLevel, Map<int, MasterPortalAccessLevelInfo>);
  TABLE(dicSpecialPortalInfo, Map<std::int64_t, List<MasterSpecialPortalInfo>>);
  TABLE(dicSoundBGM, Map<int, MasterSoundBGM>);
  TABLE(dicSoundSE, Map<std::string, MasterSoundSE>);
  TABLE(dicPortalBoss, Map<std::string, MasterPortalBossInfo>);
  TABLE(dicPortalBossBaseStatusInfo, Map<int, Map<int, MasterPortalBossBaseStatusInfo>>);
  TABLE(dicPortalBossStatusInfo, Map<std::string, MasterPortalBossStatusInfo>);
  TABLE(dicNestInfo, Map<int, List<MasterNestInfo>>);
  TABLE(dicEvolution, Map<int, List<EvolutionInfo>>);
  TABLE(dicReward, Map<int, List<MasterRewardInfo>>);
  TABLE(dicItemRecieveType, Map<int, MasterItemRecieveType>);
  TABLE(dicEnemy, Map<std::string, EnemyInfo>);
  TABLE(dicPlatoonGroup, Map<int, Map<int, List<MasterPlatoonGroup>>>);
  TABLE(dicEnemyTableInfo, Map<int, Map<int, List<MasterEnemyTableInfo>>>);
  TABLE(dicEnemyLevelInfo, Map<int, MasterEnemyLevelInfo>);
  TABLE(dicItemInfo, Map<std::string, ItemInfo>);
  TABLE(dicItemGachaInfo, Map<std::string, MasterItemGachaInfo>);
  TABLE(dicItemComposeInfo, Map<std::string, MasterItemComposeInfo>);
  TABLE(dicHealInfo, Map<std::string, MasterHealInfo>);
  TABLE(dicItemBaitInfo, Map<std::string, ItemBaitInfo>);
  TABLE(dicItemCouponInfo, Map<std::string, MasterItemCouponInfo>);
  TABLE(dicFixedPhrase, Map<int, ChatFixedPhraseInfo>);
  TABLE(illigalString, List<std::string>);
  TABLE(dicGameStringInfo, Map<std::string, MasterGameStringInfo>);
  TABLE(dicBannerInfo, Map<int, MasterBannerInfo>);
  TABLE(APIKeyInfo, MasterAPIKeyInfo);
  TABLE(dicScenarioInfo, Map<std::string, Map<int, List<MasterScenarioInfo>>>);
  TABLE(dicInitScenarioInfo, Map<std::string, Map<int, List<MasterScenarioInfo>>>);
  TABLE(dicTrophyInfo, Map<int, List<MasterTrophyInfo>>);
  TABLE(dicTrophyIDInfo, Map<std::int64_t, MasterTrophyInfo>);
  TABLE(dicTrophyRewardInfo, Map<int, MasterTrophyRewardInfo>);
  TABLE(dicShopInfo, Map<std::string, MasterShop>);
  TABLE(dicShopItemInfo, Map<std::string, List<MasterShopItem>>);
  TABLE(dicLoginBonusInfo, Map<int, MasterLoginBonusInfo>);
  TABLE(dicLoginBonusRewardGroupInfo, Map<int, List<MasterLoginBonusRewardGroupInfo>>);
  TABLE(dicLoginBonusRewardItemInfo, Map<int, MasterLoginBonusRewardItemInfo>);
  TABLE(dicRuzarOvodeWalkInfo, Map<int, MasterRuzarOvodeWalkInfo>);
  TABLE(dicMonpoMRewardItemInfo, Map<int, List<MasterMonpoMRewardItemInfo>>);
  TABLE(dicMonpoMPortalThemeItemInfo, Map<int, List<MasterMonpoMPortalThemeItemInfo>>);
  TABLE(dicCampaignInfo, Map<int, List<MasterCampaignInfo>>);
  TABLE(dicMonsterBannerInfo, Map<std::string, List<MasterMonsterBannerInfo>>);
#undef TABLE

  const MasterUserLevelTable* getUserLevelTable(int id) const { return dicUserLevelTable->get(id); }
  const MonsterInfo* getMonsterInfo(const std::string& monsterid) const { return dicMonster->get(monsterid); }
  const MonsterObjectInfo* getMonsterObject(int objid) const { return dicMonsterObject->get(objid); }
  const BGObjectInfo* getBGObject(int objid) const { return dicBGObject->get(objid); }
  const MasterRaceInfo* getRaceInfo(int raceid) const { return dicRaceInfo->get(raceid); }
  const MasterAbilitySkillInfo* getAbilitySkillInfo(int skillid) const { return dicAbilitySkillInfo->get(skillid); }
  const MasterActiveSkillInfo* getActiveSkillInfo(int skillid) const { return dicActiveSkillInfo->get(skillid); }
  const MasterActiveSkillStateInfo* getActiveSkillStateInfo(int skilleffectid) const { return dicActiveSkillStateInfo->get(skilleffectid); }
  const List<MasterActiveSkillExpInfo>* getActiveSkillExpInfoList(int exptableid) const { return dicActiveSkillExpInfo->get(exptableid); }
  const List<MasterPassiveSkillInfo>* getPassiveSkillInfo(int skillid) const { return dicPassiveSkillInfo->get(skillid); }
  const MasterPassiveSkillStateInfo* getPassiveSkillStateInfo(int skilleffectid) const { return dicPassiveSkillStateInfo->get(skilleffectid); }
  const MasterEffectObjectInfo* getEffectObjectInfo(int objectid) const { return dicEffectObjectInfo->get(objectid); }
  const GachaInfo* getGachaInfo(int id) const { return dicGacha->get(id); }
  const PortalObjectInfo* getPortalObject(int objid) const { return dicPortalObject->get(objid); }
  const MasterPortalOfficialInfo* getPortalOfficialInfo(int id) const { return dicPortalOfficialInfo->get(id); }
  const MasterPortalAccessLevelInfo* getPortalAccessLevelInfo(int id) const { return dicPortalAccessLevel->get(id); }
  const MasterPortalBossInfo* getPortalBossInfo(const std::string& portalbossid) const { return dicPortalBoss->get(portalbossid); }
  const MasterPortalBossStatusInfo* getPortalBossStatusInfo(const std::string& enemy_id) const { return dicPortalBossStatusInfo->get(enemy_id); }
  const EnemyInfo* getEnemyInfo(const std::string& id) const { return dicEnemy->get(id); }
  const MasterEnemyLevelInfo* getEnemyLevelInfo(int monsterlevel) const { return dicEnemyLevelInfo->get(monsterlevel); }
  const ItemInfo* getItemInfo(const std::string& id) const { return dicItemInfo->get(id); }
  const MasterItemGachaInfo* getItemGachaInfo(const std::string& id) const { return dicItemGachaInfo->get(id); }
  const MasterItemComposeInfo* getItemComposeInfo(const std::string& id) const { return dicItemComposeInfo->get(id); }
  const List<MasterTrophyInfo>* getTrophyInfo(int groupid) const { return dicTrophyInfo->get(groupid); }
  const MasterTrophyInfo* getTrophyIDInfo(std::int64_t trophyid) const { return dicTrophyIDInfo->get(trophyid); }
  const MasterTrophyRewardInfo* getTrophyRewardInfo(int rewardid) const { return dicTrophyRewardInfo->get(rewardid); }
  const Map<int, List<MasterScenarioInfo>>* getScenarioDic(const std::string& id) const { return dicScenarioInfo->get(id); }
  const MasterGameStringInfo* getMasterGameString(const std::string& id) const { return dicGameStringInfo->get(id); }
  const MasterLoginBonusInfo* getLoginBonusInfo(int id) const { return dicLoginBonusInfo->get(id); }
  const List<MasterLoginBonusRewardGroupInfo>* getLoginBonusRewardGroupInfo(int id) const { return dicLoginBonusRewardGroupInfo->get(id); }
  const MasterLoginBonusRewardItemInfo* getLoginBonusRewardItemInfo(int id) const { return dicLoginBonusRewardItemInfo->get(id); }
  const MasterRuzarOvodeWalkInfo* getRuzarOvodeWalkInfo(int id) const { return dicRuzarOvodeWalkInfo->get(id); }
  const List<MasterMonpoMRewardItemInfo>* getMonpoMRewardItemInfo(int id) const { return dicMonpoMRewardItemInfo->get(id); }
  const List<MasterMonpoMPortalThemeItemInfo>* getMonpoMPortalThemeItemInfo(int id) const { return dicMonpoMPortalThemeItemInfo->get(id); }

  // Rows that hang under two keys.
  const List<MasterMonsterLevelupInfo>* getMasterMonsterLevelupInfoList(int type, int rarity) const;
  const List<MasterPlatoonGroup>* getMasterPlatoonGroupList(int platoongroup, int roundgroup) const;
  const MasterPortalBossBaseStatusInfo* getPortalBossBaseStatusInfo(int boss_type, int boss_lv) const;
  const List<MasterScenarioInfo>* getScenario(const std::string& id, int num) const;
  const List<MasterScenarioInfo>* getInitScenario(const std::string& id, int num) const;

  // The first row of a list that has the wanted level, count or enemy.
  const MasterMonsterLevelupInfo* getMonsterLevelup(int type, int rarity, int level) const;
  const MasterMonsterLevelupInfo* getMasterMonsterLevelupInfo(int type, int rarity, int level) const {
    return getMonsterLevelup(type, rarity, level);
  }
  const MasterActiveSkillLevelInfo* getActiveSkillLevelInfo(int skilleffectid, int level) const;
  const MasterActiveSkillExpInfo* getActiveSkillExpInfo(int exptableid, int level) const;
  const MasterPassiveSkillInfo* getPassiveSkillInfo(int skillid, int countid) const;
  const MasterPlatoonGroup* getMasterPlatoonGroup(int platoongroup, int roundgroup, int idx) const;
  const MasterPlatoonGroup* getMasterPlatoonGroupFromEnemy(int platoongroup, int roundgroup,
                                                           const std::string& enemyid) const;

  int getActiveSkillMAXLevel(int skillid) const;
  const MonsterInfo* getMonsterInfo(int objid) const;  // walks all monsters: keep the result
  // Map encounters (pop type 1) of a place without rows of its own use those of decision value 0.
  const List<MasterEnemyTableInfo>* getEnemyTableInfos(int poptype, int decision) const;
  const MasterEnemyTableInfo* getEnemyTableInfo(int poptype, int decision, bool bRare) const;
  int getPassiveSkillIDFromTrophy(std::int64_t trophyid) const;
  const MasterShopItem* getShopItemInfo(const std::string& shop_item_id) const;  // walks all shops
  // One window a campaign that runs now; empty when none does.
  List<const MasterCampaignInfo*> getNowCampaignInfo() const;
  bool isScenario(const std::string& id) const { return dicScenarioInfo->contains(id); }
  bool isTextAsset(const std::string& id) const { return isScenario(id); }
  int getScenarioCount(const std::string& id) const;
  int getInitScenarioCount(const std::string& id) const;
  const std::string* getGameString(const std::string& id) const;
};

}  // namespace Orvane
