/*
 * Starts a web request at once and lets routines wait frame by frame for its reply.
 */
#include "game/social/accounts/Exchange.h"

#include "game/core/LoadManager.h"
#include "game/device/WebRequest.h"
#include "game/ui/dialogs/Connecting_Anim.h"

Exchange::Exchange(HttpRequest request) {
  // The callback shares ownership of the reply, so the Exchange may be destroyed before the answer
  // arrives.
  WebRequest::send(std::move(request), [reply = reply_](const HttpReply& answer) { *reply = answer; });
}

// Taken by value, so the routine's own copy keeps the reply alive while it waits.
Step<> Exchange::wait(Exchange call) {
  const Connecting busy;
  while (!*call.reply_) co_await nextFrame();
}

void Exchange::loadPicture(const std::string& address, std::function<void(std::shared_ptr<Texture>)> answer) {
  if (!address.starts_with("https://") && !address.starts_with("http://")) return answer(nullptr);
  Orvane::LoadManager::LoadServerImage(
      address, [answer](Orvane::LoadServerImageState& state) { answer(state.m_texture); });
}
