/*
 * Fetches the login bonuses that were granted and plays them one after another. Initialize() turns
 * the reply into sheets, and LoginBonusMain() runs each through fade-in, stamp, reward and
 * fade-out. Neither ends the view: frame() notices that the routine has stopped and calls
 * LoginBonusFinish(). changeState_ links start and end, so that the map state is restored only if
 * Create() changed it.
 */
#include "game/rewards/LoginBonusView.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/LoginBonusGet.h"
#include "game/rewards/LoginBonusGetView.h"
#include "game/rewards/LoginBonusSheet.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"

namespace Orvane {

COMPONENT(LoginBonusView)

namespace {

void closePortalCards() {
  if (game().UIPortalList) game().UIPortalList->call("closeView");
}

}  // namespace

LoginBonusView* LoginBonusView::Create(bool bChangeState, bool bForce) {
  // The exchange is evaluated first and so clears the flag even with bForce; a later call without
  // bForce returns null until the flag is set again.
  if (!std::exchange(game().state.isLoginBonus, false) && !bForce) return nullptr;
  Object* made =
      AppManager::getInstance().createPrefab("prefabs/Production/LoginBonus", "UIFPanel", false, true);
  if (!made) return nullptr;
  LoginBonusView& view = made->get<LoginBonusView>();
  view.changeState_ = bChangeState;
  if (bChangeState) game().state.setMapState(StateManager::MAPSTATE::EVENT);
  return &view;
}

Step<> LoginBonusView::Initialize() {
  const auto call = Net::Api::send<Net::Api::LoginBonusGet>(nullptr);
  co_await replyTo(call);
  // Bonuses that the master tables lack give no sheet and are passed over.
  for (const auto& granted : call->GetResponse().loginBonus)
    if (auto sheet = loginBonusState::of(granted.loginbonus_id, granted.bonus_count))
      info_.m_loginBonusList.push_back(std::move(*sheet));
  if (!info_.m_loginBonusList.empty()) co_await LoginBonusMain();
}

Step<> LoginBonusView::LoginBonusMain() {
  const Template sheetLook = co_await bundleAsset("ui/loginbonus", "UILoginBonusSheet");
  const Template rewardLook = co_await bundleAsset("ui/loginbonus", "LoginBonusGetView");
  // Simply returning is enough, because frame() then sees the routine stopped and ends the view.
  if (!sheetLook || !rewardLook) co_return;
  m_dim->setActive(true);
  LoginBonusSheet& sheet = sheetLook.instantiate<LoginBonusSheet>(&object());
  // One sheet and one reward view serve all bonuses, and each pass of the loop fills them anew.
  LoginBonusGetView& reward = rewardLook.instantiate(&object(), false).get<LoginBonusGetView>();

  for (const loginBonusState& bonus : info_.m_loginBonusList) {
    sheet.SetLoginBonusInfo(bonus);
    co_await sheet.fade(true);
    co_await sheet.StampAnimation();
    // When the tables lack today's reward the sheet is still shown, but the popup, which needs
    // `today`, is skipped.
    if (bonus.today) {
      sheet.m_bfBG->setActive(true);
      reward.init(bonus);
      co_await reward.ItemGetMain();
      sheet.m_bfBG->setActive(false);
    }
    co_await sheet.fade(false);
  }
}

// Checks the routine from outside, because a routine that fails never reaches its end.
void LoginBonusView::frame() {
  // While saysFailure_ is set, ending the view is left to LoginBonusError().
  if (!showing_.running() && !saysFailure_) LoginBonusFinish();
}

Step<> LoginBonusView::LoginBonusError(std::string message,
                                       const Net::Api::OrvApiBase::APIResponseBase* reply) {
  // Set before the first wait, otherwise frame() could destroy the view while the message is open.
  saysFailure_ = true;
  co_await failureShown(reply, message.c_str());
  closePortalCards();
  LoginBonusFinish();
}

void LoginBonusView::LoginBonusFinish() {
  if (changeState_) {
    closePortalCards();
    game().state.setMap();
  }
  object().destroy();
}

}  // namespace Orvane
