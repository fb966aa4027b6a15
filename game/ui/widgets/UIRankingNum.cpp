#include "game/base/Engine.h"

// Marks the place of a rank in a ranking's row.
class UIRankingNum : public Component {};

COMPONENT(UIRankingNum)
