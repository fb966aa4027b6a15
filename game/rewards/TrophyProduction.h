#pragma once
#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"

// A trophy springs up over the whole screen, in one of three grades.
class TrophyProduction : public Component {
 public:
  enum TrophyType { GOLD, SILVER, BRONZE };

  Ref<Skeleton> m_gold, m_silver, m_bronze;
  FIELDS(m_gold, m_silver, m_bronze)

  static TrophyType gradeOf(std::int64_t trophyId) {
    return trophyId >= 700 ? GOLD : trophyId >= 300 ? SILVER : BRONZE;
  }
  // Plays it to its end, which comes at once when it can't be loaded.
  static Step<> Create(TrophyType type);

 private:
  Step<> play(TrophyType type);
};
