#pragma once
#include <cstdint>
#include <deque>
#include <vector>

#include "game/battle_view/BattleUpdateManager.h"

namespace Orvane {

// Shows the other players beside the boss. Each player has a place with an icon, which flies at the
// boss for every attack.
class PortalBossHelperAction : public Y_BattleBase {
 public:
  std::vector<Ref<Object>> _ObjectPoint;  // the places, alternately left and right
  Template _UserIcon;
  FIELDS(_ObjectPoint, _UserIcon)

  // Shows a player's attack and does its damage. When the player is unknown or has no place, the
  // damage is done at once.
  void SetUserData(std::int64_t userID, int damage);
  void RemoveUser(std::int64_t userID);  // after showing the player's remaining attacks

 protected:
  void created() override { places_.resize(_ObjectPoint.size()); }

 private:
  struct Place {
    std::int64_t user = 0;
    Ref<Object> icon;
    std::deque<int> blows;  // damage of the attacks still to be shown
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
