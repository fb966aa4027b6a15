#pragma once
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/EnemyInfo.h"

namespace Orvane {

// The panel of scout time for a watchful enemy, which accepts gifts only after a friend heart. The player
// cannot own hearts: each is bought for a diamond when it is sent. The panel's buttons belong to scout time.
class FriendChangeObject : public Component {
 public:
  static constexpr const char* diamondQuestion =
      "<color=#FFC000FF>トモダチハートが足りません</color>\n<color=#FFC000FF>ダイヤ</color>を"
      "<color=#FFC000FF>1個</color>使って<color=#FFC000FF>トモダチハート</color>をおくりますか？";

  Ref<Text> _MainText, _ItemCountText;
  FIELDS(_MainText, _ItemCountText)

  // A player with hearts would send one without paying. The game gives no hearts at present.
  void SetInit(const EnemyInfo& info, int itemCount = 0);
  bool hasHeart() const { return itemCount_ > 0; }

 private:
  int itemCount_ = 0;
};

}  // namespace Orvane
