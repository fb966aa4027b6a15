#pragma once
#include <cstdint>
#include <deque>
#include <vector>

#include "game/battle_view/BattleUpdateManager.h"

namespace Orvane {

// The other players beside the boss: each has a place with his icon, which flies at the boss for his blows.
class PortalBossHelperAction : public Y_BattleBase {
 public:
  std::vector<Ref<Object>> _ObjectPoint;  // the places, left and right in turn
  Template _UserIcon;
  FIELDS(_ObjectPoint, _UserIcon)

  // The damage lands in any case: at once when the fight does not know the player, or has no place for him.
  void SetUserData(std::int64_t userID, int damage);
  void RemoveUser(std::int64_t userID);  // once his blows have been shown

 protected:
  void created() override { places_.resize(_ObjectPoint.size()); }

 private:
  struct Place {
    std::int64_t user = 0;
    Ref<Object> icon;
    std::deque<int> blows;  // still to be shown
    bool leaving = false;
    Routine acting;
  };
  Place* placeFor(std::int64_t userID);
  Step<> act(Place* place);
  void afterimage(const Object& icon);
  void DamageEffectCreate(int damage);

  std::vector<Place> places_;
};

}  // namespace Orvane
