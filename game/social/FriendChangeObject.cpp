#include "game/social/FriendChangeObject.h"

namespace Orvane {

COMPONENT(FriendChangeObject)

void FriendChangeObject::SetInit(const EnemyInfo& info) {
  _MainText->text = "<color=#C55849FF>" + info.name +
                    "</color>はこちらに\n興味を示している！<color=#C55849FF>トモダチハート</color>を送れば\n"
                    "スカウトできるかもしれない！！";
}

}  // namespace Orvane
