/*
 * Writes the enemy's name and the heart count into the panel and keeps the count, from which
 * hasHeart answers.
 */
#include "game/social/FriendChangeObject.h"

namespace Orvane {

COMPONENT(FriendChangeObject)

void FriendChangeObject::SetInit(const EnemyInfo& info, int itemCount) {
  itemCount_ = itemCount;
  _ItemCountText->text = std::to_string(itemCount);
  _MainText->text = "<color=#C55849FF>" + info.name +
                    "</color>はこちらに\n興味を示している！<color=#C55849FF>トモダチハート</color>を送れば\n"
                    "スカウトできるかもしれない！！";
}

}  // namespace Orvane
