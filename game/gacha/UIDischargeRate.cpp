/*
 * Shows the odds of each rarity and, below a chosen rarity, the odds of its monsters. create()
 * stores the rates that started() reads, so they have to be in place by then. started() sorts the
 * rarities from high to low, and turn() moves an index through them and rebuilds the list. Closing
 * starts a fade on the UIController, and destroyed() does the last work on the background.
 */
#include "game/gacha/UIDischargeRate.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/gacha/PrizeIcons.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/navigation/UIBG.h"
#include "game/ui/navigation/UIController.h"

using namespace Orvane;

namespace {

class DischargeRateRow : public Component {
 public:
  Ref<Object> icon;
  Ref<Text> name, rate;
  FIELDS(icon, name, rate)
};

}  // namespace

COMPONENT(DischargeRateRow)
COMPONENT(UIDischargeRate)

UIDischargeRate* UIDischargeRate::create(GachaRates rates, const std::string& targetTagName,
                                         const std::string& targetObjName,
                                         const std::function<void(Object&)>& created) {
  Object* screen =
      UIController::create("Prefabs/UI/Gacha/UIGachaTableDialog", targetTagName, targetObjName, created);
  if (!screen) return nullptr;
  UIDischargeRate& table = screen->get<UIDischargeRate>();
  table.rates_ = std::move(rates);
  return &table;
}

std::string UIDischargeRate::percent(int rate, bool allPlaces) {
  // The padding keeps small rates right: 50 gives "0.050". Without `allPlaces` the loop drops
  // zeros at the end but keeps one decimal, so 1500 becomes "1.5" and 2000 becomes "2.0".
  std::string text = fmt::format("{}.{:03}", rate / 1000, rate % 1000);
  while (!allPlaces && text.back() == '0' && text[text.size() - 2] != '.') text.pop_back();
  return text + "%";
}

void UIDischargeRate::started() {
  createdAt_ = world().realTime();
  for (const auto& [rarity, rate] : rates_) rarities_.push_back(rarity);
  std::ranges::sort(rarities_, std::greater());
  int rarity = 0;
  for (const Ref<Text>& text : m_rare_per_text) {
    // The first text belongs to rarity 1, so the counter goes up before the lookup. The plate of a
    // rarity without rates is hidden.
    const auto* rate = rates_.get(++rarity);
    text->object().parent()->setActive(rate != nullptr);
    if (rate) text->text = percent(rate->rare_rate, false);
  }
  createRarityTableList();
}

void UIDischargeRate::turn(int by) {
  const int count = static_cast<int>(rarities_.size());
  if (count == 0) return;
  // Adding the count keeps the sum from going negative: with 3 rarities, index 0 and -1 give 2,
  // the last one.
  index_ = (index_ + by + count) % count;
  createRarityTableList();
  playSE("SE-5FIELD_TAP");
}

void UIDischargeRate::createRarityTableList() {
  for (const auto& row : m_list->content->children()) row->setActive(false);
  m_list->content->destroyChildren();
  m_list->toTop();
  if (rarities_.empty()) return;
  const int rarity = rarities_.at(index_);
  m_select_rare_text->text = "★" + std::to_string(rarity);
  const auto& monsters = rates_.at(rarity).monster_rate;
  m_emptyNote->setActive(monsters.empty());
  for (const auto& [monster, rate] : monsters) {
    auto& row = Template("Prefabs/UI/Gacha/Monster_Discharge_Rate")
                    .instantiate<DischargeRateRow>(m_list->content.get());
    createMonsterIcon(*row.icon, monster);
    row.name->text = prizeName(ITEMTYPE::MONSTER, monster);
    row.rate->text = percent(rate, true);
  }
}

void UIDischargeRate::onReturnCallBackClick() {
  UIController& screen = object().get<UIController>();
  // Outside WAIT the request is dropped, together with its sound and the callback.
  if (screen.state() != UIController::WAIT) return;
  playSE(cancelSound);
  screen.startFadeOut(backgroundTaker_ ? backgroundTaker_.get() : nullptr);
  // Called right after the fade has been started; it doesn't wait until the screen is destroyed.
  if (onOK_) onOK_();
}

void UIDischargeRate::onCloseEventClick() { object().get<UIController>().startFadeOut(nullptr); }

void UIDischargeRate::setOKButtonLabel(UIPageFooter::UI_FOOTER_LABEL label) {
  okWords->object().setActive(false);
  UIPageFooter::setLabel(*okLabel, label);
}

void UIDischargeRate::setScreenKey(const std::string& key) { object().get<UIController>().m_screenKey = key; }

void UIDischargeRate::destroyed() {
  // created() made this object, so it lasts as long as the screen does.
  open_.reset();
  if (!backgroundEscapes_) return;
  if (UIBG* background = UIBG::getUIBG()) background->EscapePosition();
}

// The screen is a dialog, so it always takes the back key: screens behind it must not get it.
bool UIDischargeRate::backPressed() {
  // In the first half second the key is taken but closes nothing.
  if (world().realTime() - createdAt_ > 0.5) onReturnCallBackClick();
  return true;
}
