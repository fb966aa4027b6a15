#pragma once

// The numbered kinds that master tables, server replies and saves share.
namespace Orvane {

enum class ACTORTYPE : int { NONE, MONSTER, PORTAL, PLAYER, MONSTER_NEST, ENEMY, PORTALBOSS, ACTORTYPE_NUM };
enum class ACTOR_ATTRIBUTE : int { NONE, FIRE, COLD, WIND, LIGHT, DARK, ACTOR_ATTRIBUTE_NUM };
enum class ACTOR_RACE : int {
  NONE,
  DEMON,
  PLNET,
  AQUATIC,
  SPIRIT,
  MOLDING,
  BIRDS,
  ANIMAL,
  HUMANOID,
  INDEFINITE,
  GHOST,
  FAIRY,
  DRAGON,
  ACTOR_RACE_NUM
};
enum class ACTOR_TEMPER : int { GOOD, BAD, EVENT, NONE, ACTOR_TEMPER_NUM };
enum class MONSTER_STATE : int { DEFAULT, DEAD };

enum class ITEMTYPE : int {
  NONE = 0,
  MONEY = 1,
  DIA = 2,
  CRYSTAL = 5,
  STAMINACURE = 10,
  GACHA = 11,
  MONSTEREXP = 12,
  SKILLEXP = 13,
  EVOL = 14,
  BOOST = 15,
  GIFT = 16,
  HEAL = 17,
  RARERADAR = 18,
  AUTOHEALER = 19,
  AUTOSKILLER = 20,
  DPSMETER = 21,
  COUPON = 22,
  SETITEM = 32,
  TPASSIVE = 50,
  MONSTER = 100,
  ITEM = 101
};

// What an active skill's effect does, and to whom.
enum class SKILL_TYPE : int {
  NONE,
  DAMAGE,
  BUFF_ATACK,
  BUFF_DEFFENCE,
  BUFF_SPEED,
  TAP_DAMAGE,
  TIME_STOP,
  HEAL,
  BARRIER,
  PERCENTAGE_NOWHP,
  PERCENTAGE_MAXHP,
  PORTAL_ATTACKBUFF,
  FRENDORY_RATE_UP,
  RERA_DROP_UP,
  SKILL_TYPE_COUNT,
  BUFF_ATTRIBUTE
};
enum class SKILL_TARGET : int { NONE, ONESELF, PARTY, ENEMY, PLAYER };

// Who benefits from a passive bonus, and which value it raises (even: by an amount, odd: by per cent).
enum class PASSIVESKILL_TYPE : int { MYSELF, ALL, ATTRIBUTE, RACE, TAP, PASSIVESKILL_TYPE_NUM };
enum class PASSIVESKILL_EFFECT : int {
  ATTACK,
  ATTACKRATE,
  DEFENCE,
  DEFENCERATE,
  HP,
  HPRATE,
  SPEED,
  SPEEDRATE,
  TAP,
  TAPRATE,
  PASSIVESKILL_EFFECT_NUM
};

// How an enemy came onto the map.
enum class POPTYPE : int { MONSTER = 1, NEST, EVENT, PORTAL, LEVELMONSTER, POPTYPE_NUM };

enum class BATTLEMODE : int {
  MAPBATTLE,
  MAPBOSSBATTLE,
  PORTALBOSSBATTLE,
  WAVEBATTLE,
  PORTALBATTLE,
  NOBATTLE
};

// Below which share of its life (per cent) a party heals itself.
enum class RecoveryUseCondition : int { Under20 = 20, Under40 = 40, Under60 = 60, Under80 = 80 };

// How a portal is entered: the server is asked for nothing but its detail, for a check-in, or for a visit by a
// friend's share.
enum class CheckinType : int { None, CheckIn, Visitor };

}  // namespace Orvane
