#pragma once
#include "game/base/Engine.h"
#include "game/net/api/OrvApiBase.h"
#include "game/rewards/LoginBonusInfo.h"

namespace Orvane {

// Asks for today's login bonuses and shows each: its sheet, the stamp, the reward. The home waits for it, so it
// ends on every way, also when its call fails or its pictures are missing.
class LoginBonusView : public Component {
 public:
  Ref<Object> m_dim;
  FIELDS(m_dim)

  // Unless forced, only when the state says that a bonus is due. Null when it has not begun.
  static LoginBonusView* Create(bool bChangeState, bool bForce);
  // Says what went wrong, then ends as ever. A failed call ends without a word, so nothing calls it at present.
  Step<> LoginBonusError(std::string message, const Net::Api::OrvApiBase::APIResponseBase* reply);
  static bool isLoginBonusRunning() { return world().find("LoginBonus(Clone)") != nullptr; }

 protected:
  void started() override { showing_ = run(Initialize()); }
  void frame() override;

 private:
  Step<> Initialize();
  Step<> LoginBonusMain();
  void LoginBonusFinish();

  LoginBonusInfo m_lbInfo;
  bool m_bChangeState = false, saysFailure_ = false;
  Routine showing_;
};

}  // namespace Orvane
