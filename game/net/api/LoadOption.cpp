/*
 * Copies the loaded options into the game's data before the callback runs; a failed call changes
 * none of them.
 */
#include "game/net/api/LoadOption.h"

#include "game/data/GameData.h"

namespace Orvane::Net::Api {

void LoadOption::onCompleteCallback() {
  if (response.success) {
    UserOptionInfo& options = gameData().userOptionInfo;
    // The cast comes before the division to keep the fraction: 50 gives 0.5.
    options.SEvolume(static_cast<float>(response.se_volume) / 100);
    options.seState = response.se_state;
    options.BGMvolume(static_cast<float>(response.bg_volume) / 100);
    options.bgmState = response.bg_state;
    options.pushNotification = response.push_onoff;
    options.shareAuto = response.share_auto;
  }
  report();
}

}  // namespace Orvane::Net::Api
