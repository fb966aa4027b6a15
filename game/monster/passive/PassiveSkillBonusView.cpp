/*
 * Shows the bonus totals in one shared table whose content follows the chosen tab. Opening loads
 * the prefab, puts it into a dialog and leaves the end callback with the component, which wires
 * its buttons at start and selects the general tab. A change of tab switches the panels and lets
 * the table component read the user's totals again. That component remembers the last element and
 * race, so they survive a visit to another tab.
 */
#include "game/monster/passive/PassiveSkillBonusView.h"

#include <fmt/format.h>

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/navigation/UIController.h"

namespace Orvane {
namespace {

const UserPassiveSkillInfo& totals() { return game().user->userPassiveSkillInfo; }

// The comparison serves as the index: the chosen button gets picture 1 and the others get picture
// 0. Each button's object therefore needs an Image of its own.
void choose(const std::vector<Ref<Button>>& buttons, std::size_t chosen) {
  for (std::size_t i = 0; i < buttons.size(); ++i)
    buttons[i]->object().get<Image>().sprite = game().GetTextureSet().LoadButtonImg()[i == chosen];
}

// The listener is added to those the button has, so wiring the same button twice would run the
// action twice on one tap.
void onTap(Button& button, std::function<void()> action) {
  button.onClick.add([action = std::move(action)] {
    playSE(tapSound);
    action();
  });
}

// The table of the dialog: what is added to each of the four values, as an amount and as a percentage.
class PassiveStandardParamView : public Component {
 public:
  Ref<Image> m_headBG, m_elementIconLeft, m_elementIconRight;
  Ref<Text> m_headText, m_hpFix, m_hpPer, m_atkFix, m_atkPer, m_defFix, m_defPer, m_spdFix, m_spdPer;
  FIELDS(m_headBG, m_elementIconLeft, m_elementIconRight, m_headText, m_hpFix, m_hpPer, m_atkFix, m_atkPer,
         m_defFix, m_defPer, m_spdFix, m_spdPer)

  void SetHeader(const std::string& whose, ACTOR_ATTRIBUTE element = ACTOR_ATTRIBUTE::NONE) {
    // Indexed by the number of the element: 1 takes the second colour and 5 the last. A higher
    // number makes at() throw, so a new element needs a colour here.
    constexpr std::array<std::uint32_t, 6> colours = {0x53331BFF, 0xB53535FF, 0x2868A4FF,
                                                      0x257323FF, 0x998218FF, 0x884297FF};
    m_headText->text = whose + "のステータス上昇値";
    m_headBG->color = Color::rgba(colours.at(static_cast<std::size_t>(element)));
    for (const Ref<Image>& icon : {m_elementIconLeft, m_elementIconRight}) {
      icon->object().setActive(element != ACTOR_ATTRIBUTE::NONE);
      icon->sprite = game().GetTextureSet().GetElementIconImg(element);
    }
  }

  // Null stands for a group without totals. It is shown with the values of a default state, so the
  // numbers of the group chosen before do not stay in the table.
  void SetParams(const PassiveSkillState* known) {
    const PassiveSkillState state = known ? *known : PassiveSkillState();
    // Two decimals are always kept, so 12.5 appears as "+12.50", followed by a smaller percent
    // sign and a space.
    const auto rate = [](float value) { return fmt::format("+{:.2f}<size=18>%</size> ", value); };
    m_hpFix->text = fmt::format("+{}", state.HPValue);
    m_atkFix->text = fmt::format("+{}", state.attackValue);
    m_defFix->text = fmt::format("+{}", state.defenceValue);
    m_spdFix->text = fmt::format("+{:.2f}", state.speedValue);
    m_hpPer->text = rate(state.HPRate);
    m_atkPer->text = rate(state.attackRate);
    m_defPer->text = rate(state.defenceRate);
    m_spdPer->text = rate(state.speedRate);
  }
};

// Fills the table for the chosen group, and remembers the chosen element and race.
class CalcPassiveParam : public Component {
 public:
  Ref<PassiveStandardParamView> m_paramView;
  std::vector<Ref<Button>> m_attributes;
  Ref<Object> raceGrid;
  Template raceButton;
  Ref<Text> m_tapFix, m_tapRate;
  FIELDS(m_paramView, m_attributes, raceGrid, raceButton, m_tapFix, m_tapRate)

  void InitDefaultParam() {
    // The tap totals do not depend on the tab, the element or the race, so they are written once
    // here and not in SetParams.
    m_tapFix->text = fmt::format("+{}", totals().tapState.tapValue);
    m_tapRate->text = fmt::format("+{:.7g}<size=18>%</size>", totals().tapState.tapRate);
    // Each listener captures its own number, beginning with 1 for the first button. The buttons
    // must therefore be listed in the order of the element numbers.
    for (int element = 1; const Ref<Button>& button : m_attributes)
      onTap(*button, [this, chosen = element++] {
        nowAttribute_ = chosen;
        calcPassiveNowAttribute();
      });
    // The race buttons are made here, one for each number from 1 up, so the button of race 3 has
    // index 2 in races_. calcPassiveNowRace relies on that. A second call would append the buttons
    // again.
    for (int race = 1; race < static_cast<int>(ACTOR_RACE::ACTOR_RACE_NUM); ++race) {
      Button& button = *races_.emplace_back(raceButton.instantiate<Button>(raceGrid.get()));
      button.object().findInChildren<Text>(true)->text = raceName(race);
      onTap(button, [this, race] {
        nowRace_ = race;
        calcPassiveNowRace();
      });
    }
  }

  void calcPassiveBonusParam() {
    m_paramView->SetHeader("全体");
    m_paramView->SetParams(&totals().allState);
  }

  // Elements count from 1 but the buttons and words from 0: element 3 gives place 2, which is the
  // third button and the third word. The colour and the totals are looked up with the element
  // number itself.
  void calcPassiveNowAttribute() {
    constexpr std::array<const char*, 5> words = {"火属性", "水属性", "木属性", "光属性", "闇属性"};
    const auto place = static_cast<std::size_t>(nowAttribute_ - 1);
    choose(m_attributes, place);
    m_paramView->SetHeader(words.at(place), static_cast<ACTOR_ATTRIBUTE>(nowAttribute_));
    m_paramView->SetParams(totals().getStateAttr(nowAttribute_));
  }

  void calcPassiveNowRace() {
    choose(races_, static_cast<std::size_t>(nowRace_ - 1));
    m_paramView->SetHeader(raceName(nowRace_));
    m_paramView->SetParams(totals().getStateRace(nowRace_));
  }

 private:
  // A race without a record has an empty name. Its button then has no caption, and the header
  // consists of the fixed ending alone.
  static std::string raceName(int race) {
    const MasterRaceInfo* record = game().master.getRaceInfo(race);
    return record ? record->name : "";
  }

  std::vector<Ref<Button>> races_;
  // Both begin at 1, so the first visit to either tab shows a valid choice before the player has
  // tapped one.
  int nowAttribute_ = 1, nowRace_ = 1;
};

}  // namespace

COMPONENT(PassiveStandardParamView)
COMPONENT(CalcPassiveParam)
COMPONENT(PassiveSkillBonusView)

void PassiveSkillBonusView::open(std::function<void()> closed) {
  // The layer set is remembered when the load begins. If it differs when the load ends, the screen
  // has changed and no dialog is opened over the new one. These early exits still run closed, so
  // the caller is not left waiting.
  const auto loaded = [closed, scene = game().layerSet](LoadState& state) {
    if (!state.m_prefab || scene != game().layerSet) return closed();
    Dialog dialog(UIDialog::LARGE);
    if (!dialog.head("ボーナス確認").body(state.m_prefab, true).close(closed).open()) return closed();
    // The body exists only once the dialog is open, so the callback is stored now. viewALL needs
    // it to pass it on to the list.
    dialog.openedBody()->get<PassiveSkillBonusView>().closed_ = closed;
  };
  LoadManager::loadAsync("ui/ui", "PassiveSkillBonusView", "", AssetType::Prefab, loaded);
}

void PassiveSkillBonusView::started() {
  // This order must match the order of the buttons, which differs from the enum: OTHER is last
  // there but belongs to button 0. changeType maps the types to the same places.
  for (std::size_t i = 0; const BONUS_TYPE type : {OTHER, ATTRIBUTE, RACE})
    onTap(*m_bonusTypeButtons.at(i++), [this, type] { changeType(type); });
  // The table needs its race buttons before the race tab can mark one of them, so it is prepared
  // before the first tab is chosen.
  m_categoryParam->get<CalcPassiveParam>().InitDefaultParam();
  changeType(OTHER);
}

void PassiveSkillBonusView::changeType(BONUS_TYPE type) {
  choose(m_bonusTypeButtons, type == OTHER ? 0 : type == ATTRIBUTE ? 1 : 2);
  m_otherParam->setActive(type == OTHER);
  m_categoryParamAttribute->setActive(type == ATTRIBUTE);
  m_categoryParamRace->setActive(type == RACE);
  CalcPassiveParam& table = m_categoryParam->get<CalcPassiveParam>();
  if (type == OTHER) table.calcPassiveBonusParam();
  if (type == ATTRIBUTE) table.calcPassiveNowAttribute();
  if (type == RACE) table.calcPassiveNowRace();
}

// Opens the list of all bonuses and closes this dialog. Closing the list opens a new dialog.
void PassiveSkillBonusView::viewALL() {
  // The dialog's canvas group serves as the guard. It is switched off before the load begins, so
  // that a second tap does not load a second list.
  CanvasGroup& group = *object().findInParents<CanvasGroup>();
  if (group.blocked()) return;
  playSE(tapSound);
  group.interactable = false;
  // The callback uses this component and its group after the load has ended, which is why it is
  // wrapped in whileAlive.
  const auto loaded = whileAlive([this, &group](LoadState& state) {
    UIController& own = group.object().get<UIController>();
    if (own.state() != UIController::WAIT) return;  // the back key has closed the dialog meanwhile
    Dialog list(UIDialog::LARGE);
    // The lambda takes a copy of closed_ and not this, because this dialog fades out while the
    // list stays open.
    list.head("所持ボーナス一覧").body(state.m_prefab).close([closed = closed_] { open(closed); });
    // This dialog fades out only after the list has opened. If the prefab is missing or the list
    // does not open, the group is switched on again and the dialog remains usable.
    if (UIDialog* opened = state.m_prefab ? list.open() : nullptr) return own.startFadeOut(&opened->object());
    group.interactable = true;
  });
  LoadManager::loadAsync("ui/ui", "AllPasskiveSkillView", "", AssetType::Prefab, loaded);
}

}  // namespace Orvane
