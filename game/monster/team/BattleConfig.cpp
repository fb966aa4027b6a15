/*
 * Lets the player edit the automatic skills and heals of a team on a private copy. Init takes the
 * copy, remembers its settings for comparison, and then sets up the switches, the threshold
 * buttons and the row of healing items. Each choice changes the copy at once, and endCallEvent
 * hands it over with a flag that tells whether the settings differ from the remembered ones.
 */
#include "game/monster/team/BattleConfig.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/ui/icons/RewardItemIcon.h"
#include "game/ui/icons/UITexutreSet.h"

using namespace Orvane;

COMPONENT(BattleConfig)

namespace {

// The place in this array is the index of the button, so m_thresholds must not hold more than four
// buttons, or at() throws.
constexpr std::array<int, 4> m_thresholdTypes = {20, 40, 60, 80};
constexpr float m_movement = 5;

int owned(const std::string& itemID) {
  const auto stack = game().user->userItemInfo.find(itemID);
  return stack ? stack->value : 0;
}

bool checkHaveItemType(ITEMTYPE type) {
  return std::ranges::any_of(*game().master.dicItemInfo, [type](const auto& entry) {
    return entry.second.itemCategory == type && owned(entry.first) > 0;
  });
}

RewardItemIcon& addIcon(const std::string& itemID, Object& parent) {
  RewardItemIcon& icon = *RewardItemIcon::CreateIcon(itemID);
  icon.object().setParent(&parent);
  icon.SetItemNum(owned(itemID), true);
  return icon;
}

}  // namespace

// A threshold outside the table is treated as Under20 for the comparison. A team with 35 that is
// left untouched gives the same result at the start and at the end, so it does not count as
// changed.
BattleConfig::BattleConfigParam::BattleConfigParam(const DeckInfo& team)
    : AutoSkillFlag(team.autoskill),
      AutoHealFlag(team.autoheal),
      ThresholdType(std::ranges::count(m_thresholdTypes, team.autoheal_threshold)
                        ? static_cast<RecoveryUseCondition>(team.autoheal_threshold)
                        : RecoveryUseCondition::Under20),
      ItemID(team.heal_item_id) {}

void BattleConfig::Init(const DeckInfo& deckInfo) {
  deckInfo_ = deckInfo;
  // An item without a master record is dropped before the settings are remembered, so this step
  // alone does not count as a change. It also keeps showItem from dereferencing a null record.
  if (!game().master.getItemInfo(deckInfo_.heal_item_id)) deckInfo_.heal_item_id.clear();
  originParam_ = BattleConfigParam(deckInfo_);

  m_blockAutoSkill->setActive(!checkHaveItemType(ITEMTYPE::AUTOSKILLER));
  m_blockAutoHeal->setActive(!checkHaveItemType(ITEMTYPE::AUTOHEALER));
  // The switch takes its state from the cover set just above, so a covered switch cannot be
  // operated.
  m_autoSkill->m_bgButton->interactable = !m_blockAutoSkill->activeSelf();
  m_autoHeal->m_bgButton->interactable = !m_blockAutoHeal->activeSelf();
  m_autoSkill->Init(deckInfo_.autoskill, [this](bool on) { deckInfo_.autoskill = on; });
  m_autoHeal->Init(deckInfo_.autoheal, [this](bool on) { deckInfo_.autoheal = on; });
  setThresholdButton();

  m_prevLong->onLongPress.add([this] { scroll(-m_movement); });
  m_nextLong->onLongPress.add([this] { scroll(m_movement); });
  // The current item is added first and therefore leads the row. The loop leaves it out, or it
  // would appear twice.
  if (!deckInfo_.heal_item_id.empty()) addItem(deckInfo_.heal_item_id);
  for (const auto& [id, item] : *game().master.dicItemInfo)
    if (item.itemCategory == ITEMTYPE::HEAL && id != deckInfo_.heal_item_id) addItem(id);
}

// The callback runs even if nothing has changed, with false as its flag.
void BattleConfig::endCallEvent() {
  if (callback_) callback_(BattleConfigParam(deckInfo_) != originParam_, deckInfo_);
}

void BattleConfig::setThresholdButton() {
  for (std::size_t i = 0; i < m_thresholds.size(); ++i)
    m_thresholds[i]->onClick.add([this, i] {
      playSE(tapSound);
      deckInfo_.autoheal_threshold = m_thresholdTypes.at(i);
      showThreshold();
    });
  showThreshold();
}

void BattleConfig::showThreshold() {
  for (std::size_t i = 0; i < m_thresholds.size(); ++i)
    m_thresholds[i]->object().get<Image>().sprite =
        game().GetTextureSet().LoadButtonImg()[m_thresholdTypes.at(i) == deckInfo_.autoheal_threshold];
}

// Adds an item to the row. The team's current item can be chosen even when the player has none left.
void BattleConfig::addItem(const std::string& id) {
  RewardItemIcon& icon = addIcon(id, *m_scrollRect);
  const bool set = id == deckInfo_.heal_item_id;
  // An item that is out of stock is dimmed and gets no tap handler, so it can be seen but not
  // chosen.
  if (!set && owned(id) == 0) return icon.ChangeEnableColor(false, 0.5f);
  if (set) showItem(icon.object());
  icon.setButtonEvent([this, id](RewardItemIcon& tapped) {
    playSE(tapSound);
    // The ID must be stored before showItem, which reads the item to show from deckInfo_ and not
    // from the tapped icon.
    deckInfo_.heal_item_id = id;
    showItem(tapped.object());
    // A quick second tap may come while the frame is still shrinking. The old tween is stopped so
    // that the new one can run from 1.15 to 1 undisturbed.
    cancelTweens(*m_selectFrame);
    m_selectFrame->setScale(1.15f);
    scaleTo(*m_selectFrame, 1, 0.3f).ease(Ease::outCirc);
  });
}

void BattleConfig::showItem(Object& inRow) {
  const ItemInfo& item = *game().master.getItemInfo(deckInfo_.heal_item_id);
  m_setItemName->text = item.itemNamePrintable;
  m_setItemDesc->text = item.itemDescription;
  // The large icon is made anew for each choice, so the previous one must go first.
  m_setItemIconParent->destroyChildren();
  addIcon(deckInfo_.heal_item_id, *m_setItemIconParent);
  m_setIconNow->setActive(true);
  m_selectFrame->setParent(&inRow);
  m_selectFrame->setSiblingIndex(1);  // above the icon's frame, below its count
  m_selectFrame->setActive(true);
}

// A row of 900 in a window of 600 hides 300. A row that fits gives 0, which leaves scroll no room
// to move.
float BattleConfig::hiddenWidth() const {
  return std::max(0.f, m_scrollRect->size().x - m_maskRect->size().x);
}

// With 300 hidden, x stays between -300 and 0: a step of -5 from -298 ends at -300.
void BattleConfig::scroll(float by) {
  const Vec2 at = m_scrollRect->anchoredPosition();
  m_scrollRect->setAnchoredPosition({std::clamp(at.x + by, -hiddenWidth(), 0.f), at.y});
}

void BattleConfig::frame() {
  // The margin of 0.5 absorbs rounding at both ends. With 300 hidden, the second arrow disappears
  // once x reaches -299.5; with nothing hidden, neither is shown.
  const float x = m_scrollRect->anchoredPosition().x;
  m_prevImage->object().setActive(x < -0.5f);
  m_nextImage->object().setActive(x > 0.5f - hiddenWidth());
}
