/*
 * Shows what is left in a box of prizes and draws from it for tickets. The menu loader builds the
 * screen and calls SetInit(), which binds the buttons and starts open(); this fetches the box and
 * holds back the fade in until the button pictures have arrived. A press on a start button runs
 * GachaStart(), which goes from the question to the request, the animation, the new counts and the
 * result dialogs. showBox() sets ticket_, pullNum_ and firstGacha_ together, and the question and
 * the next draw rely on them.
 */
#include "game/gacha/box/UIBoxGachaMenu.h"

#include <algorithm>

#include "engine/fields/WholeNumber.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Random.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/gacha/GachaNotices.h"
#include "game/gacha/GachaSteps.h"
#include "game/gacha/PrizeIcons.h"
#include "game/gacha/box/BoxGachaAnimations.h"
#include "game/net/api/GetGachaInfo.h"
#include "game/portal/lobby/UIPortalInfomationLobby.h"
#include "game/rewards/EventDetailObject.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/widgets/UINumber.h"

using namespace Orvane;
using namespace Orvane::Net::Api;

// A group of prizes. The icon of one prize stands for the whole group.
class BoxGachaItemCullum : public Component {
 public:
  Ref<Object> _IconBack;
  Ref<Text> _ItemText, _ItemCount;
  FIELDS(_IconBack, _ItemText, _ItemCount)

  void setColumnInfo(const GachaData::GachaBoxDetail& group) {
    _ItemText->text = group.box_group_name;
    const auto& prizes = group.discharge_items;
    if (prizes.empty()) return;
    // A limited group shows the first prize that has some left. The search stops before the last
    // prize, so when the others are used up it yields the last one and never end(). Other groups
    // show a random prize.
    const auto prize =
        group.box_discharge_type == GachaData::BoxDischargeType::limited
            ? std::find_if(prizes.begin(), prizes.end() - 1, [](auto& one) { return one.remain_num != 0; })
            : prizes.begin() + Random::between(0, static_cast<int>(prizes.size()) - 1);
    createPrizeIcon(*_IconBack, prize->item_category, prize->item_id);
  }
  void setValue(int remaining) { _ItemCount->text = std::to_string(remaining); }
};

namespace {

constexpr int mostPulls = 10;

class BoxGachaCheckTicket : public Component {
 public:
  Ref<Text> m_mainText, m_haveCost;
  FIELDS(m_mainText, m_haveCost)

  void SetGachaCost(int cost, int owned) {
    m_mainText->text =
        "チケットを <color=#ffc000>" + std::to_string(cost) + "個</color> 使って\nBOXガチャをまわしますか？";
    m_haveCost->text = UINumber::grouped(owned);
  }
};

class BoxGachaResult : public Component {
 public:
  Ref<Object> m_content;
  FIELDS(m_content)

  void setColumn(const std::vector<UserData::UserItems>& prizes) {
    for (const auto& prize : prizes)
      PrizeRow::Create(*m_content, static_cast<ITEMTYPE>(prize.item_category), prize.item_id, prize.value);
  }
};

// The id of the box gacha at the portal whose lobby is open. 0 when the portal has none.
int boxAtPortal() {
  using Function = PortalData2::PortalFunction;
  const auto lobby = UIPortalInfomationLobby::portalResponse();
  if (!lobby) return 0;
  // The order matters: the first function with a whole number as its gacha_id wins.
  for (const Function function : {Function::tpoint_box_gacha, Function::portal_gacha})
    if (const Json id = lobby->detail->info.portal_function_info(function)["gacha_id"]; id.isWhole())
      return static_cast<int>(id.whole());
  return 0;
}

}  // namespace

MENU_LOADER(PORTALGACHA, [](FooterMenu& footer, const MenuInfo& info, const FooterMenu::Action&) {
  footer.buildScreen(info, [](Object& screen) { screen.get<UIBoxGachaMenu>().SetInit(boxAtPortal()); });
})

COMPONENT(BoxGachaItemCullum)
COMPONENT(BoxGachaCheckTicket)
COMPONENT(BoxGachaResult)
COMPONENT(UIBoxGachaMenu)

// --- opening

void UIBoxGachaMenu::SetInit(int gachaID) {
  gachaID_ = gachaID;
  UIPageFooter::Create(object())->SetReturnEvent([] {
    game().setUITransition(MENUTYPE::PORTALINFO);
    GameController::getInstance()->requestUnload();
  });
  _GachaStartButton1->onClick.add(*this, [this] { run(GachaStart(1)); });
  // pullNum_ is read at the press, so the button draws the number that showBox() set last.
  _GachaStartButton2->onClick.add(*this, [this] { run(GachaStart(pullNum_)); });
  run(open());
}

// The screen also opens when the box could not be loaded, so that the player can go back.
Step<> UIBoxGachaMenu::open() {
  const Connecting busy;
  co_await CallAPI_GachaDataLoad();
  // showBox() raises picturesAwaited_, so this wait must come after the load. When the load failed
  // the count is still 0 and the screen opens without a wait.
  co_await until([this] { return picturesAwaited_ == 0; });
  game().setUIProcessing(false);
  object().get<UIController>().startFadeIn();
}

// Fetches what is in the box. Without an answer the screen stays as it is.
Step<> UIBoxGachaMenu::CallAPI_GachaDataLoad() {
  const auto call = send<GetGachaInfo>(nullptr, gachaID_);
  co_await *call;
  const GachaData::GachaBoxInfo& box = call->GetResponse().gacha_box_info;
  if (!call->GetResponse().success || !box.gacha_info) co_return;
  // Rows, icons and the event button are set up only while there are no rows. A reload after a
  // failed draw then just refreshes the numbers and adds no second row or click listener.
  if (columns_.empty()) {
    for (const GachaData::GachaBoxDetail& group : box.items) {
      columns_.push_back(
          Template("Prefabs/UI/Gacha/BoxGroup").instantiate<BoxGachaItemCullum>(_ObjectPoint.get()));
      columns_.back()->setColumnInfo(group);
    }
    offerEventDetail(*box.gacha_info);
  }
  showBox(box);
}

void UIBoxGachaMenu::showBox(const GachaData::GachaBoxInfo& box) {
  if (!box.gacha_info) return;
  for (std::size_t i = 0; i < std::min(columns_.size(), box.items.size()); ++i)
    columns_[i]->setValue(box.items[i].remain_num);
  _RemainText->text = box.remain_num == 0
                          ? "からっぽ！ 次に来ると、またいっぱいになるよ"
                          : "のこり " + std::to_string(box.remain_num) + " / " + std::to_string(box.num);
  // The tickets come from the player's data and not from the box, so the update in a reply must be
  // applied before showBox() is called.
  const auto tickets = game().user->userItemInfo.find(box.gacha_info->cost_id);
  ticket_ = tickets ? tickets->value : 0;
  // With 37 prizes left and 4 tickets the second button offers 4; with 37 and 25 it offers 10.
  pullNum_ = std::min({box.remain_num, ticket_, mostPulls});
  firstGacha_ = box.gacha_info->value == 0;
  _GachaTicketText->text = UINumber::grouped(ticket_);
  _GachaSingleText->text = firstGacha_ ? "×0" : "×1";
  _GachaMultiText->text = "×" + std::to_string(pullNum_);

  // A free draw is a single one, so it hides the second button. The first stays usable without
  // tickets while the box holds something, because confirm() then tells the player that there are
  // none.
  const bool several = !firstGacha_ && pullNum_ >= 2;
  _GachaStartButton1->interactable = box.remain_num > 0;
  _GachaStartButton2->object().setActive(several);
  ImageLoadConnect(firstGacha_ ? "gacha_box_btn_fee_1" : "gacha_box_btn_1", *_GachaStartButton1);
  if (several) ImageLoadConnect("gacha_box_btn_" + std::to_string(pullNum_), *_GachaStartButton2);
}

void UIBoxGachaMenu::ImageLoadConnect(const std::string& name, Button& button) {
  // The callback takes the request off again even when the picture is empty, so open() is not held
  // up by it. The button then keeps the image it has.
  ++picturesAwaited_;
  loadGachaPicture(name, whileAlive([this, &button](const Sprite& picture) {
                     --picturesAwaited_;
                     if (picture) button.object().get<Image>().sprite = picture;
                   }));
}

void UIBoxGachaMenu::offerEventDetail(const GachaInfo& gacha) {
  // The button is switched on only for a campaign page with a whole number as its id, and only
  // while that campaign is current.
  const auto id = wholeNumber<int>(gacha.detail_value);
  if (gacha.detail_type.find("CAMPAINGPAGE") == std::string::npos || !id ||
      !MasterCampaignInfo::getCurrentCampaign().contains(*id))
    return;
  _EventDetailButton->object().setActive(true);
  _EventDetailButton->onClick.add(*this, [id = *id] {
    playSE(tapSound);
    EventDetailObject::open(id, EventDetailObject::TransitionType::BoxGacha);
  });
}

// --- a draw

Step<bool> UIBoxGachaMenu::confirm(int pullNum) {
  Dialog question;
  question.head("BOXガチャ");
  if (ticket_ < 1)
    question.text("ガチャチケットがありません").close();
  else
    question.body(Template("Prefabs/UI/Gacha/BoxCheckTicket")).yes({}).no();
  const Ref<UIDialog> dialog = question.open();
  if (Object* body = question.openedBody()) body->get<BoxGachaCheckTicket>().SetGachaCost(pullNum, ticket_);
  const bool agreed = co_await answerTo(dialog);
  // Without tickets the dialog has just a close button, and the check on ticket_ keeps any answer
  // to it from starting a draw.
  co_return agreed&& ticket_ > 0;
}

Step<> UIBoxGachaMenu::GachaStart(int pullNum) {
  // Held until this coroutine ends, so the screen stays locked through the question, the animation
  // and the result dialogs.
  const CanvasGroup::Lock lock = object().get<CanvasGroup>().lock("a draw");
  playSE(tapSound);
  if (!firstGacha_) {
    const bool agreed = co_await confirm(pullNum);
    if (!agreed) co_return;
  }
  const auto call = send<DrawGacha>(nullptr, gachaID_, pullNum);
  // This refers into call and must not be read before the await below has ended.
  const DrawGacha::Response& reply = call->GetResponse();
  {
    const Connecting busy;
    co_await *call;
    if (reply.success) {
      if (reply.updated_info) reply.updated_info->apply();
      game().user->userPassiveSkillInfo.addPassiveSkillFromDic();
      game().updateUIHeader();
      co_await BoxGachaAnimations::create(reply.get_items);
    }
  }
  if (!reply.success) {
    co_await failureShown(&reply);
    const Connecting busy;  // the draw may have been made all the same, or others have drawn meanwhile
    co_await CallAPI_GachaDataLoad();
    co_return;
  }
  showBox(reply.gacha_box_info);
  co_await tellResult(call);
}

// Taking the draw by value keeps the response alive while references into it are used across the
// dialogs. Each step waits for the one before: new monsters, then combined or sold ones, then the
// notice about the present box, and last the list of prizes.
Step<> UIBoxGachaMenu::tellResult(Draw draw) {
  using UserMonster = UserData::UserMonster;
  const DrawGacha::Response& reply = draw->GetResponse();
  const std::vector<UserMonster>& monsters = reply.get_monsters;
  for (const UserMonster& monster : monsters)
    if (monster.is_new)
      co_await introduceMonster(monster.monster_type, monster.via_present, UIMonsterDetail::GACHA_NEW);

  UIDialog* notice = nullptr;
  if (std::ranges::any_of(monsters, [](const UserMonster& one) { return one.eaten || one.sold; })) {
    // The number of prizes, not of monsters, chooses the dialog. front() exists because any_of()
    // has found a monster.
    notice = reply.get_items.size() == 1
                 ? SingleGachaReinfoce::open(monsters.front(), {}, "モンスター合成・売却")
                 : MultiGachaReinfoce::open(monsters);
    co_await answerTo(notice);
  }
  if (std::ranges::any_of(monsters, &UserMonster::via_present)) {
    notice = Dialog()
                 .head("お知らせ")
                 .text("モンスター所持数がいっぱいなため \nプレゼントボックスへ送られました")
                 .close()
                 .open();
    co_await answerTo(notice);
  }
  // More than three rows do not fit into a small dialog.
  const bool many = reply.get_items.size() > 3;
  Dialog list(many ? UIDialog::LARGE : UIDialog::SMALL);
  notice = list.head("みんなdeお楽しみBOX結果").body(Template("Prefabs/UI/Gacha/BoxResult")).close().open();
  if (Object* body = list.openedBody()) {
    // Only the height changes; the width stays as it was.
    if (many) body->setSize({body->size().x, 648});
    body->get<BoxGachaResult>().setColumn(reply.get_items);
  }
  co_await answerTo(notice);
}
