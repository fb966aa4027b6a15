#pragma once

struct MonsterBoxManager {
  // What a list of monsters is there for. Lists, their cells and the detail page are told.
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
