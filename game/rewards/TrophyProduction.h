#pragma once
#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"

// A production over the full screen for a new trophy, in one of three grades.
class TrophyProduction : public Component {
 public:
  enum TrophyType { GOLD, SILVER, BRONZE };

  Ref<Skeleton> m_gold, m_silver, m_bronze;
  FIELDS(m_gold, m_silver, m_bronze)

  static TrophyType gradeOf(std::int64_t trophyId) {
    return trophyId >= 700 ? GOLD : trophyId >= 300 ? SILVER : BRONZE;
  }
  // Plays the production and ends with it; ends at once when it can't be loaded.
  static Step<> Create(TrophyType type);

 private:
  Step<> play(TrophyType type);
};
