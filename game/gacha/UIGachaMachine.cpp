#include "game/gacha/UIGachaMachine.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/gacha/GachaDraw.h"
#include "game/gacha/GachaSteps.h"
#include "game/gacha/UIDischargeRate.h"
#include "game/ui/widgets/PagingView.h"

COMPONENT(UIGachaMachine)

void UIGachaMachine::SetGachaInfo(GachaLayoutData page) {
  m_infodata = std::move(page);
  m_gachaTerm->text = info().term_date();
  m_gachaTerm->object().parent()->setActive(info().first().date_flg);
  m_bDischarge->onClick.add(*this, [this] { showRates(); });
  loadGachaPicture(std::to_string(info().first().preset_id), whileAlive([this](const Sprite& poster) {
                     if (!poster) return;
                     m_banner->sprite = poster;
                     m_banner->setEnabled(true);
                     m_bDischarge->object().setActive(info().first().discharge_flg);
                   }));
}

// While a dialog or a draw of this page runs, the player cannot turn the page or open a menu.
void UIGachaMachine::hold(bool held) {
  object().findInParents<PagingView>()->lock_flag = held;
  game().setUIProcessing(held);
}

void UIGachaMachine::showRates() {
  if (game().state.isUIProcessing) return;
  playSE(SoundManager::TAP_OK);
  if (UIDischargeRate* table = UIDischargeRate::create(info().gachaRate)) {
    hold(true);
    table->setOKButton(whileAlive([this] { hold(false); }));
  }
}

void UIGachaMachine::OnTapButtonEvent(std::size_t index) {
  if (!game().state.isUIProcessing && index < info().gachaInfoDatas.size()) run(draw(index));
}

Step<> UIGachaMachine::draw(std::size_t index) {
  hold(true);
  const bool drawn = co_await drawGacha(info().gachaInfoDatas[index], info(), 0);
  if (!drawn) hold(false);
}
