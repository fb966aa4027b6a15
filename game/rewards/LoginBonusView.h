#pragma once
#include "game/base/Engine.h"
#include "game/net/api/OrvApiBase.h"
#include "game/rewards/LoginBonusInfo.h"

namespace Orvane {

// Loads today's login bonuses and shows the sheet, the stamp and the reward of each. The home scene waits for
// this view, so it must end in any case, even when its call fails or its pictures are missing.
class LoginBonusView : public Component {
 public:
  Ref<Object> m_dim;
  FIELDS(m_dim)

  // Without `bForce`, starts only when the game's state says that a bonus is due. Returns null when it did
  // not start.
  static LoginBonusView* Create(bool bChangeState, bool bForce);
  // Shows an error, then ends the view. Unused at present, because a failed call ends the view without a
  // message.
  Step<> LoginBonusError(std::string message, const Net::Api::OrvApiBase::APIResponseBase* reply);
  static bool isLoginBonusRunning() { return world().find("LoginBonus(Clone)") != nullptr; }

 protected:
  void started() override { showing_ = run(Initialize()); }
  void frame() override;

 private:
  Step<> Initialize();
  Step<> LoginBonusMain();
  void LoginBonusFinish();

  LoginBonusInfo info_;
  bool changeState_ = false, saysFailure_ = false;
  Routine showing_;
};

}  // namespace Orvane
