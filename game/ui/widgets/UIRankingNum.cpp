#include "game/base/Engine.h"

// Marks the object that shows the rank in a row of a ranking.
class UIRankingNum : public Component {};

COMPONENT(UIRankingNum)
