/*
 * Fills a machine's page and starts its two routines, the table of rates and a draw. Each routine
 * keeps a Held object, so paging and menus stay locked until it ends. SetGachaInfo() has to come
 * first, because info() reads the optional that it fills.
 */
#include "game/gacha/UIGachaMachine.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/gacha/GachaDraw.h"
#include "game/gacha/GachaSteps.h"
#include "game/gacha/UIDischargeRate.h"
#include "game/ui/navigation/MenuLock.h"
#include "game/ui/widgets/PagingView.h"

namespace {

// While the table of rates is open or a draw of this page runs, the player can't turn the page or open a menu.
class Held {
 public:
  explicit Held(PagingView& pages) : pages_(pages) { pages.lock_flag = true; }
  ~Held() {
    // The paging view can be destroyed while a routine waits; the Ref is null then.
    if (pages_) pages_->lock_flag = false;
  }

 private:
  const Ref<PagingView> pages_;
  const Orvane::MenuLock menus_;
};

}  // namespace

COMPONENT(UIGachaMachine)

void UIGachaMachine::SetGachaInfo(GachaLayoutData page) {
  info_ = std::move(page);
  m_gachaTerm->text = info().term_date();
  m_gachaTerm->object().parent()->setActive(info().first().date_flg);
  m_bDischarge->onClick.add(*this, [this] {
    if (!game().state.isUIProcessing) run(showRates());
  });
  loadGachaPicture(std::to_string(info().first().preset_id), whileAlive([this](const Sprite& poster) {
                     // When the poster fails to load, the button for the odds isn't switched on
                     // either.
                     if (!poster) return;
                     m_banner->sprite = poster;
                     m_banner->setEnabled(true);
                     m_bDischarge->object().setActive(info().first().discharge_flg);
                   }));
}

Step<> UIGachaMachine::showRates() {
  playSE(SoundManager::TAP_OK);
  const Held held(*object().findInParents<PagingView>());
  const Ref<UIDischargeRate> table = UIDischargeRate::create(info().gachaRate);
  // Ends at once if create() returned null, so the lock doesn't stay on without a table.
  co_await until([table] { return !table; });
}

void UIGachaMachine::OnTapButtonEvent(std::size_t index) {
  // A machine with a single kind of draw has no entry 1, so that index is ignored.
  if (!game().state.isUIProcessing && index < info().gachaInfoDatas.size()) run(draw(index));
}

Step<> UIGachaMachine::draw(std::size_t index) {
  const Held held(*object().findInParents<PagingView>());
  co_await drawGacha(info().gachaInfoDatas[index], info(), 0);
}
