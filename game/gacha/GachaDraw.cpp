/*
 * Runs a draw as one routine: question, request, then either a notice of the failure or the change
 * to the result screen. The reply updates the player's data before the header and the result are
 * shown. A shared Cover holds the busy indicator and the curtain across the change, and the result
 * screen takes over the curtain at the end.
 */
#include "game/gacha/GachaDraw.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/gacha/GachaSteps.h"
#include "game/gacha/UIGachaResult.h"
#include "game/gacha/production/GachaProductionEffect.h"
#include "game/gacha/production/GachaResultFadeEffect.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/widgets/UINumber.h"

using namespace Orvane;
using namespace Orvane::Net::Api;

namespace {

// The body of the question: what a draw costs, and what the player has.
class GachaDialogContentObject : public Component {
 public:
  Ref<Text> m_mainText, m_haveCost;
  Ref<Image> m_costIcon;
  FIELDS(m_mainText, m_costIcon, m_haveCost)

  void SetGachaCost(const GachaInfo& gacha) {
    // Null when the master data has no such item; the general name for an event item is used then.
    // Coins and diamonds never need the record.
    const ItemInfo* ticket = game().master.getItemInfo(gacha.cost_id);
    const std::string name = gacha.category == GachaData::coin      ? "コイン"
                             : gacha.category == GachaData::diamond ? "ダイヤ"
                             : ticket                               ? ticket->itemName()
                                                                    : "イベントアイテム";
    m_mainText->text = name + "を <color=#ffc000>" + std::to_string(gacha.value) +
                       "個</color> 使って\nガチャをまわしますか？";
    // Asks for the present amount, not the one in the gacha's record.
    m_haveCost->text = UINumber::grouped(heldFor(gacha));
    showCostIcon(*m_costIcon, gacha);
  }
};

Step<bool> confirm(GachaInfo gacha) {
  static constexpr const char* heads[] = {"コインガチャ", "ダイヤガチャ", "イベントガチャ"};
  playSE("SE-5FIELD_TAP");
  Dialog question;
  // The range is checked before the array is indexed; a category outside it gets the plain head.
  question.head(gacha.category >= 0 && gacha.category <= GachaData::ticket ? heads[gacha.category] : "ガチャ")
      .body(Template("Prefabs/UI/Gacha/GachaDialogContentObject"))
      .yes({})
      .no();
  const Ref<UIDialog> dialog = question.open();
  // The body exists only when the dialog has opened.
  if (dialog) question.openedBody()->get<GachaDialogContentObject>().SetGachaCost(gacha);
  co_return co_await answerTo(dialog);
}

// Tells the player that the coins, diamonds or tickets are not enough. Null when the draw has failed for
// another reason.
UIDialog* tellShortage(OrvApiConst::ErrorCode code) {
  using enum OrvApiConst::ErrorCode;
  Dialog notice;
  notice.head("ガチャ");
  switch (code) {
    case Gacha_Draw_No_Money:
    case Gacha_Draw_No_Money2:
      notice.text("<color=#ffc000>コインが足りません</color>").close();
      break;
    case Gacha_Draw_No_Dia:
    case Gacha_Draw_No_Dia2:
      notice.text("<color=#ffc000>ダイヤが足りません</color>\nショップでダイヤを購入をしますか？")
          .yes([] { game().setUITransition(MENUTYPE::SHOP); })
          .no();
      break;
    case Gacha_Draw_No_Ticket:
    case Gacha_Draw_No_Ticket2:
      notice.text("チケットが足りません").close();
      break;
    default:
      // Leaves before open(), so no dialog appears and the caller can report the error in its own
      // way.
      return nullptr;
  }
  return notice.open();
}

// Hides the change to the result screen. The screen that started the draw is closed during the change, so the
// menu's action owns this object. If the action is dropped before a result screen opens, the indicator and
// the curtain go with it.
struct Cover {
  Connecting busy;
  Ref<GachaResultFadeEffect> curtain;
  // Destroys the curtain only if it is still held here. Once the result screen has taken it, the
  // Ref is empty and nothing happens.
  ~Cover() {
    if (curtain) curtain->object().destroy();
  }
};

}  // namespace

COMPONENT(GachaDialogContentObject)

int heldFor(const GachaInfo& gacha) {
  const UserGameInfo& user = *game().user;
  if (gacha.category == GachaData::coin) return user.money;
  if (gacha.category == GachaData::diamond) return user.userInfo.gamePurchase;
  const auto tickets = user.userItemInfo.find(gacha.cost_id);
  // An item the player has no record of counts as 0.
  return tickets ? tickets->value : 0;
}

void showCostIcon(Image& icon, const GachaInfo& gacha) {
  const UITexutreSet& pictures = game().GetTextureSet();
  icon.sprite = gacha.category == GachaData::coin      ? pictures.GetCostIcon(UITexutreSet::COIN)
                : gacha.category == GachaData::diamond ? pictures.GetCostIcon(UITexutreSet::DIAMOND)
                                                       : pictures.GetItemIcon_ID(gacha.cost_id);
  // Without a picture the icon is switched off, not left as an empty image.
  icon.setEnabled(static_cast<bool>(icon.sprite));
}

Step<bool> drawGacha(GachaInfo gacha, GachaLayoutData page, int sceneCount) {
  const bool agreed = co_await confirm(gacha);
  if (!agreed) co_return false;

  // Created after the player has agreed, so the indicator does not show during the question. It is
  // shared because this routine and the menu's action both hold it.
  auto cover = std::make_shared<Cover>();
  const auto call = send<DrawGacha>(nullptr, gacha.gacha_id, 1);
  co_await *call;
  const DrawGacha::Response& reply = call->GetResponse();
  if (!reply.success) {
    // This is the only owner so far, so the indicator disappears before a notice opens.
    cover.reset();
    // A shortage notice is awaited until its dialog is gone; other errors go to failureShown.
    if (const Ref<UIDialog> notice = tellShortage(reply.errorcode))
      co_await until([notice] { return !notice; });
    else
      co_await failureShown(&reply);
    co_return false;
  }
  // Has to come before updateUIHeader, which would otherwise show the amounts from before the
  // draw.
  if (reply.updated_info) reply.updated_info->apply();
  game().user->userPassiveSkillInfo.addPassiveSkillFromDic();

  cover->curtain = GachaResultFadeEffect::Create();
  cover->curtain->FadeOut();
  while (cover->curtain->isProcess()) co_await nextFrame();
  game().updateUIHeader();
  // Captures copies, and `call` with them, because the response is read again after this routine
  // may have ended.
  const auto begin = [cover, call, page, sceneCount, scenario = gacha.scenario_id](Object& screen) {
    UIGachaResult& result = screen.get<UIGachaResult>();
    result.SetDraw(call->GetResponse(), page, sceneCount);
    // Empties the Cover's Ref while passing the curtain on, so that ~Cover does not destroy it
    // under the result screen.
    result.SetFadeEffect(std::exchange(cover->curtain, {}));
    // With a production, the result and the scenario are handed to it; without one, the result
    // fades in at once.
    if (GachaProductionEffect* production = GachaProductionEffect::create())
      production->Init(call->GetResponse(), result, scenario);
    else
      result.FadeIn();
  };
  game().setUITransition(MENUTYPE::GACHARESULT, begin, true);
  co_return true;
}
