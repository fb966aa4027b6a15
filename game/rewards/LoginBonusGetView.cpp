/*
 * Fills and plays the popup that presents one day's login reward. init() has to run before
 * ItemGetMain(), because it writes the texts and the icon that the coroutine then reveals.
 * ItemGetMain() grows the window, starts the animation and suspends until the button stops being
 * interactable. That flag is the one signal by which a tap or the back key reaches the waiting
 * coroutine.
 */
#include "game/rewards/LoginBonusGetView.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/ui/icons/ProfileIconFactory.h"
#include "game/ui/icons/RewardItemIcon.h"

namespace Orvane {

COMPONENT(LoginBonusGetView)

namespace {
constexpr const char* coins = "1";  // item id of coins
}

void LoginBonusGetView::created() {
  m_button->onClick.add(*this, [this] { OnCloseButtonClick(); });
}

void LoginBonusGetView::init(const loginBonusState& state) {
  const loginBonusDayState& today = state.today.value();
  m_headText->text = "ログイン" + std::to_string(state.m_day) + "日目のログインボーナスです";
  m_itemText->text = today.m_money > 0 ? "コイン x" + std::to_string(today.m_money) : today.name();
  // Coins already carry their amount, and monsters and single items show none, so an item with
  // value 3 gets " x3" and one with value 1 just its name.
  if (today.m_money == 0 && !today.m_bMonster && today.m_itemValue != 1)
    m_itemText->text += " x" + std::to_string(today.m_itemValue);
  m_nextitemText->text =
      state.next ? "次回は<color=#C55849FF>" + state.next->name() + "</color>をゲット！" : "";

  // The same view is filled again for each bonus, so the previous icon has to go first.
  m_itemIcon->destroyChildren();
  if (today.m_bMonster)
    ProfileIconFactory::Create(ProfileIconFactory::MONSTER, today.m_itemID,
                               [this](Object& icon) { icon.setParent(m_itemIcon.get()); });
  else if (RewardItemIcon* icon = today.m_money > 0
                                      ? RewardItemIcon::CreateIcon(coins, 1)
                                      : RewardItemIcon::CreateIcon(today.m_itemID, today.m_itemValue))
    icon->object().setParent(m_itemIcon.get());
}

Step<> LoginBonusGetView::ItemGetMain() {
  m_button->interactable = false;
  m_animationObject->setEnabled(false);
  object().setActive(true);
  co_await grow(0, 1, 0.3f);

  playSE("JG-1VICTORY2");
  m_animationObject->setEnabled(true);
  m_animationObject->play("bonus_get_start_1", false);
  m_animationObject->queue("bonus_get_start_2", false);
  m_animationObject->queue("bonus_get_loop", true);
  m_button->interactable = true;
  co_await until([this] { return !m_button->interactable; });

  m_animationObject->play("bonus_get_end_1", false);
  m_animationObject->queue("bonus_get_end_2", false);
  // Waits for the first closing clip only; the second plays on while the window shrinks.
  co_await until([this] { return m_animationObject->current() != "bonus_get_end_1"; });
  co_await grow(1, 0, 0.2f);
  object().setActive(false);
}

Step<> LoginBonusGetView::grow(float from, float to, float time) {
  const auto step = [this](float share) {
    object().get<CanvasGroup>().alpha = share;
    m_window->setScale(share);
  };
  // Applied before the tween starts, so the window is not seen at its former size.
  step(from);
  Tween growing = tween(object(), from, to, time, step).ease(Ease::inOutQuart);
  co_await growing;
}

void LoginBonusGetView::OnCloseButtonClick() {
  // The exchange lets just the first tap through; taps and back presses while the window opens or
  // closes change nothing.
  if (std::exchange(m_button->interactable, false)) playSE(tapSound);
}

bool LoginBonusGetView::backPressed() {
  OnCloseButtonClick();
  return true;
}

}  // namespace Orvane
