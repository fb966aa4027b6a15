/*
 * Writes a record as one line of text with the help of its field descriptions. debugInfo()
 * collects the members, looks up a form for the type and replaces each member name in it by the
 * text from valueOf(); a type without a form gets all its members in order. Enumeration values
 * appear by name, which nameOf() cuts out of compiler-generated function names.
 */
#include "game/data/DebugInfo.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <utility>

#include "engine/fields/Json.h"
#include "game/data/master/MasterGameInfo.h"
#include "game/data/player/UserPassiveSkillInfo.h"

namespace Orvane {
namespace {

// The name of an enumeration's value, taken from the function's name as the compiler writes it: "… [with auto
// value = Orvane::ITEMTYPE::HEAL; …]", or "… = (Orvane::ITEMTYPE)3" for an unknown value.
template <auto value>
constexpr std::string_view nameOf() {
  std::string_view text = __PRETTY_FUNCTION__;
  // The 8 is the length of the searched text. From "value = Orvane::ITEMTYPE::HEAL; …" this leaves
  // "Orvane::ITEMTYPE::HEAL; …", the next line cuts at the semicolon, and the part after the last
  // colon is "HEAL".
  text.remove_prefix(text.find("value = ") + 8);
  text = text.substr(0, text.find_first_of(";]"));
  return text.starts_with('(') ? std::string_view() : text.substr(text.rfind(':') + 1);
}

template <class Enumeration, int... each>
std::string_view nameAmong(std::size_t value, std::integer_sequence<int, each...>) {
  // Built at compile time, one entry for each number from 0 up; numbers without an enumerator get
  // an empty entry.
  static constexpr std::string_view names[] = {nameOf<static_cast<Enumeration>(each)>()...};
  // A negative number became a huge one in the cast to size_t, so this one comparison rejects it
  // too.
  return value < std::size(names) ? names[value] : std::string_view();
}

// The name of a value whose type is one of these enumerations. Empty for any other number.
template <class... Enumeration>
std::string_view nameOf(const engine::Type* type, std::int64_t value) {
  // At most one enumeration matches the type, so name is set once or stays empty. The table ends
  // at 101; an enumerator from 102 on would be printed as a number.
  std::string_view name;
  ((type == engine::typeOf<Enumeration>()
        ? void(name = nameAmong<Enumeration>(static_cast<std::size_t>(value),
                                             std::make_integer_sequence<int, 102>()))
        : void()),
   ...);
  return name;
}

// A member's value as text. A list gives only its length, because some lists contain secret keys.
std::string valueOf(const engine::Slot& slot) {
  using enum engine::Type::Kind;
  const engine::Type& type = *slot.type;
  if (type.kind == text) return *static_cast<const std::string*>(slot.at);
  // Must come before the general cases below, which would write out the contents.
  if (type.kind == list || type.kind == map) return std::to_string(type.count(slot.at));
  // A type's own print function takes precedence over the enumeration names.
  if (type.print) return type.print(slot.at);
  if (type.kind == whole)
    if (const auto name = nameOf<ACTOR_ATTRIBUTE, ACTOR_TEMPER, ACTORTYPE, MONSTER_STATE, ITEMTYPE>(
            &type, type.whole(slot.at));
        !name.empty())
      return std::string(name);
  // Also takes whole numbers for which no name was found, and writes their digits.
  return engine::writeJson(slot.at, type).dump();
}

// The formats of records that do not simply list all their members: the names of members, and
// the text between them.
std::string_view formOf(const engine::Type& type) {
  // Keyed by the address of the type's description, so the lookup relies on typeOf() giving the
  // same object each time. When a member is renamed, its word here must follow, or the line shows
  // the word instead of the value.
  static const std::map<const engine::Type*, std::string_view> forms = {
      {engine::typeOf<MasterActiveSkillInfo>(),
       "-> skillID : name : skillEffectID1 : skillEffectID2 : skillEffectID3 :  obj: skillEffectObjID1 : "
       "skillEffectObjID2 : skillEffectObjID3 : expTableID : gagePoint : desc : "},
      {engine::typeOf<MasterAbilitySkillInfo>(),
       "-> skillID : name : skillEffectID1 : skillEffectID2 : skillEffectID3 :  obj: skillEffectObjID1 : "
       "skillEffectObjID2 : skillEffectObjID3 : stamina : useNum : desc : "},
      {engine::typeOf<MasterMonsterLevelupInfo>(),
       "-> typeID : rarityID : level,exp,totalExp,grow,reinforceExp,saleValue,medalValue,"},
      {engine::typeOf<MasterPlatoonGroup>(),
       "-> platoonGroupID : roundGroupID : enemyID : rarity,race,attribute,isLeader : isBoss : soundBGM : "
       "rate "
       ": reward : isWave : "},
      {engine::typeOf<MasterNestInfo>(),
       "NestInfoLog -> nestId : clearNum : loopFlg : platoonGroup : monsterLevel : monsterExp : playerExp : "
       "moneyMin : moneyMax : rewardId"},
      {engine::typeOf<MasterSoundBGM>(),
       "ぴゃー -> soundID : soundName : "
       "bundleName,bundlePass,localPassName,confLoop,confLoadAsync,confChangeFade,"},
      {engine::typeOf<MonsterInfo>(),
       "-> id : uniqueID : name : objid,actorType,attribute,rare,giftType,attack,defence,hp,level,exp,m_cost,"
       "criticalRate,criticalDamageRate,Desc,"},
      {engine::typeOf<EnemyInfo>(),
       "-> id : name : objid,scaleMap,scale,calcType,basicHP,basicAttack,basicDefence,basicSpeed,rarity,race,"
       "attribute,minDamage,skillID,skillRate,pickupType,pickupMonsterID,pickupFlaver,giftRate,escapeRate,"
       "addEscapeRate,loweringEscapeRate,pickupRate,pickupRate1,pickupRate2,pickupRate3,pickupRate10,"},
      {engine::typeOf<PortalObjectInfo>(),
       "-> id : assetBundleName : assetName : pathName,iconName,iconImageName,scale,UIScale,name,"},
      {engine::typeOf<NestInfo>(), "-> id : groupID : assetBundleName,assetName,scale,"},
      {engine::typeOf<PlayerInfo>(), "-> direction : "},
      {engine::typeOf<PassiveSkillState>(),
       "-> attackValue : attackRate : defenceValue : defenceRate : HPValue : HPRate : speedValue : speedRate "
       ": "
       "tapValue : tapRate : "},
  };
  const auto form = forms.find(&type);
  return form == forms.end() ? std::string_view() : form->second;
}

bool isNamePart(char character) {
  // The cast is needed because isalnum() is undefined for negative values, which the bytes of the
  // Japanese text in one form can have where char is signed.
  return std::isalnum(static_cast<unsigned char>(character)) || character == '_';
}

}  // namespace

// The record is passed without const because the slots hold plain pointers to its members; here
// they are only read.
std::string debugInfo(void* record, const engine::Type& type) {
  std::string_view form = formOf(type);
  engine::Slots members;
  type.fields(record, members);
  std::string line;
  if (form.empty()) {
    line = "-> ";
    for (const engine::Slot& member : members) line += valueOf(member) + " : ";
  }
  // Each round takes one word and then the separators after it, so the form shrinks until it is
  // empty. For a PlayerInfo with direction 3, the first round finds an empty word and copies "->
  // ", the second turns "direction" into "3" and copies " : ", giving "-> 3 : ".
  while (!form.empty()) {
    const auto end = std::ranges::find_if_not(form, isNamePart);
    const std::string_view word(form.begin(), end);
    const auto named = std::ranges::find(members, word, &engine::Slot::name);
    // A word that names no member is kept as it stands, which lets a form contain labels such as
    // "NestInfoLog".
    line += named == members.end() ? std::string(word) : valueOf(*named);
    form.remove_prefix(word.size());
    while (!form.empty() && !isNamePart(form.front())) line += form.front(), form.remove_prefix(1);
  }
  return line;
}

// The line begins with this function's name because the form of MasterNestInfo does.
std::string NestInfoLog(const MasterNestInfo& stage) { return debugInfo(stage); }

}  // namespace Orvane
