// The dialogs of the coupon list: the notes, opening a coupon, deleting a coupon.
#include "game/audio_fx/SoundManager.h"
#include "game/base/Util.h"
#include "game/shop/CouponListObject.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/settings/UIContact.h"
#include "game/ui/texts/Wording.h"
#include "game/ui/widgets/LongText.h"

using namespace Orvane;
using Net::Api::send;
using ErrorCode = Net::Api::OrvApiConst::ErrorCode;

namespace {

// Returns a copy, and an empty one for a coupon that the tables lack, so the callers need no null
// check.
MasterItemCouponInfo kindOf(const CouponIcon& icon) {
  const MasterItemCouponInfo* kind = icon.info().itemCouponInfo();
  return kind ? *kind : MasterItemCouponInfo();
}

}  // namespace

void CouponListObject::CreateAttention() {
  playSE(tapSound);
  Dialog notes(UIDialog::MEDIUM);
  if (!notes.head("使用上の注意").body(_NotesPrefab).locks(group()).open()) return;
  notes.openedBody()->get<LongText>().text->text = withLineBreaks(kindOf(*selected_).notice1);
}

// Opening a coupon can't be undone, so there are two questions.
Step<> CouponListObject::UseCoupon() {
  playSE(tapSound);
  // Lives in the coroutine until it ends, whichever return is taken. While the group is blocked,
  // frame() neither swipes nor ends effects, so the selection stays put under the questions.
  const CanvasGroup::Lock lock = group().lock("opening a coupon");
  // The icon is held separately from selected_, because reload() and remove() can move the
  // selection during the calls.
  const Ref<CouponIcon> icon = selected_;
  const MasterItemCouponInfo kind = kindOf(*icon);
  Ref<UIDialog> question = Dialog(UIDialog::MEDIUM)
                               .head("使用上の注意")
                               .text(withLineBreaks(kind.notice2), Align::middleLeft)
                               .yes({})
                               .no()
                               .open();
  bool agreed = co_await answerTo(question);
  if (!agreed) co_return;

  // A forecast for the question only, counted from now: at time 1000 with an effectTime of 600 it
  // names 1600. After opening, the card shows the effect_at of the coupon's data instead.
  const std::string end = untilText(Util::UTtoDT(Util::UnixNow() + kind.effectTime));
  question =
      Dialog()
          .head("このクーポンを使いますか？")
          .text("開封後の有効期限は\n" + end + "です。\n開封前に今一度\n「使用上の注意」をよくお読みください",
                Align::middleLeft)
          .ok(UIPageFooter::USE)
          .cancel(UIPageFooter::CANCEL)
          .open();
  agreed = co_await answerTo(question);
  if (agreed) co_await CALL_UseCoupon(icon);
}

// Tries a second time after a failure that is not the coupon's own; then offers to contact the support.
Step<> CouponListObject::CALL_UseCoupon(Ref<CouponIcon> icon) {
  // Makes at most two calls: the flag is true in the first round and false in the second, whose
  // failure leaves the loop.
  for (bool farstCall = true;; farstCall = false) {
    const auto call = send<Net::Api::UseCoupon>(nullptr, icon->info().user_coupon_id);
    co_await replyTo(call);
    const auto& reply = call->GetResponse();
    if (reply.success) {
      if (reply.user_coupon_info.user_coupon_id == icon->info().user_coupon_id)
        icon->InfoUpdate(reply.user_coupon_info);
      // Selecting the icon again redraws the card, the code and the buttons from the updated info.
      SelectCoupon(icon);
      co_return;
    }
    // Repeating the call can't help here, so these two codes skip the retry and bring the list up
    // to date.
    if (reply.errorcode == ErrorCode::Coupon_Use_Expired ||
        reply.errorcode == ErrorCode::Coupon_Use_AlreadyUsed) {
      co_await failureShown(&reply);
      co_await reload();  // the player's own earlier call may have opened it
      co_return;
    }
    if (!farstCall) co_return UIContact::Create_Coupon();
    co_await failureShown(&reply, "リトライします");
    // Without an answer it is unknown whether the server opened the coupon, so the list is fetched
    // before a second call.
    if (isUnanswered(reply)) co_await reload();
    // The second call goes out only if the icon is still selected and its coupon can still be
    // opened; reload() may have removed it or moved it to the other section.
    if (selected_ != icon || !icon->info().use) co_return;  // it had been opened after all
  }
}

Step<> CouponListObject::CouponDelete() {
  playSE(tapSound);
  const CanvasGroup::Lock lock = group().lock("deleting a coupon");
  const Ref<CouponIcon> icon = selected_;
  const Ref<UIDialog> question =
      Dialog(UIDialog::MEDIUM)
          .head("クーポンの削除")
          .text("このクーポンを削除しますか？\n(一度削除すると復元することはできません)\n")
          .ok(UIPageFooter::ENTER)
          .no()
          .open();
  const bool agreed = co_await answerTo(question);
  if (!agreed) co_return;

  const auto call = send<Net::Api::DeleteCoupon>(nullptr, icon->info().user_coupon_id);
  co_await replyTo(call);
  if (!call->GetResponse().success) {
    co_await failureShown(&call->GetResponse());
    // The coupon may be gone on the server despite the failure; reload() then drops its icon.
    co_await reload();
    co_return;
  }
  remove(icon);
}
