#pragma once

struct MonsterBoxManager {
  // The purpose of a monster list. Also given to its cells and to the screen with a monster's details.
  enum _NowMonsterState {
    DeckChenge,
    MonsterBox,
    ReinMonster,
    EvolMonster,
    SellMonster,
    MonsterBook,
    ReinBaseSelect,
    ReinMatSelect,
    DeckChengeSingle,
    DeckChengeCollect,
    None,
  };
};
