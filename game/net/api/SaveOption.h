/*
 * Copies the sound, push and sharing settings from the global game data into one request.
 */
#pragma once
#include "game/data/GameData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

// Saves the player's options on the server.
class SaveOption : public ApiCall<> {
 public:
  explicit SaveOption(ApiCallback done) : ApiCall(OrvApiInfo::saveOption, SuccessBy::code, std::move(done)) {
    const UserOptionInfo& options = gameData().userOptionInfo;
    // Volumes are multiplied before the cast to int, which drops the fraction: 0.5 goes out as 50,
    // while a cast done first would turn it into 0.
    SetRequestParameter(Json()
                            .set("se_volume", static_cast<int>(options.SEvolume() * 100))
                            .set("se_state", options.seState)
                            .set("bg_volume", static_cast<int>(options.BGMvolume() * 100))
                            .set("bg_state", options.bgmState)
                            .set("push_onoff", options.pushNotification)
                            .set("push_token", options.pushToken)
                            .set("share_auto", options.shareAuto));
  }
};

}  // namespace Orvane::Net::Api
