/*
 * Lets the player pick a sort key, a direction and filters, then has the screen sort its list
 * again. The chosen key waits in state_ until SortStart() passes it on, while direction and
 * filters go straight into the shared sort object. After each tap ButtonImageSet() redraws the
 * buttons from these values. SetInit() supplies the keys and the handlers, so it comes before the
 * first opening.
 */
#include "game/monster/UICharSort.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/widgets/ButtonLabel.h"

using namespace Orvane;

namespace {

// The parts of a filter button that setFilterButtonOnOff() changes.
class FilterButton : public Component {
 public:
  Ref<CanvasGroup> picture;
  Ref<Object> off;  // the word
  FIELDS(picture, off)
};

// Dereferenced without a test, so the sort object must exist first; MonsterMenuBase::SortModeSet()
// initialises it before it creates this dialog.
SortObject& sorting() { return *game().GetSortObject(); }

}  // namespace

COMPONENT(FilterButton)
COMPONENT(UICharSort)

UICharSort& UICharSort::Create(Object& screen) {
  return Template("Prefabs/Monster/UICharSort").instantiate<UICharSort>(&screen);
}

void UICharSort::SetInit(std::vector<SortState> keys) {
  stateList_ = std::move(keys);
  for (std::size_t i = 0; i < _ButtonObject.size(); ++i) {
    Button& button = *_ButtonObject[i];
    // Buttons beyond the last key are hidden. There must not be more keys than buttons, as at() in
    // ButtonImageSet() would throw.
    button.object().setActive(i < stateList_.size());
    if (i >= stateList_.size()) continue;
    Image& label = ButtonLabel::of(button);
    label.sprite = game().GetTextureSet().GetSortText(stateList_[i]);
    label.setNativeSize();
    onTap(button, [this, i] { state_ = stateList_[i]; });
  }
  onTap(*_SortTypeButton.at(0), [] { sorting().SetSortType(AscDesc::Asc); });
  onTap(*_SortTypeButton.at(1), [] { sorting().SetSortType(AscDesc::Desc); });
  // Filter values are the buttons' positions counted from 1, so the third button stands for 3.
  // ButtonImageSet() counts the same way, and the order of the buttons matters to both.
  for (int id = 1; const Ref<Button>& button : _RareButtonObject)
    onTap(*button, [rarity = id++] { sorting().setRareFilterValue(rarity); });
  for (int id = 1; const Ref<Button>& button : _ElementalObject)
    onTap(*button, [element = id++] { sorting().setElementFilterValue(element); });
}

void UICharSort::onTap(Button& button, std::function<void()> change) {
  button.onClick.add(*this, [this, change = std::move(change)] {
    playSE(tapSound);
    change();
    ButtonImageSet();
  });
}

void UICharSort::opening() {
  // Sorting by ID is replaced with rarity here, so confirming without picking a key then sorts by
  // rarity.
  state_ = sorting().GetSortMode() == SortState::ID ? SortState::Rarity : sorting().GetSortMode();
  ButtonImageSet();
}

void UICharSort::ButtonImageSet() {
  for (std::size_t i = 0; i < stateList_.size(); ++i)
    setChosen(*_ButtonObject.at(i), stateList_[i] == state_);
  setChosen(*_SortTypeButton.at(0), sorting().GetSortType() == AscDesc::Asc);
  setChosen(*_SortTypeButton.at(1), sorting().GetSortType() == AscDesc::Desc);
  for (int id = 1; const Ref<Button>& button : _RareButtonObject)
    setFilterButtonOnOff(*button, sorting().checkRareFilterValue(id++));
  for (int id = 1; const Ref<Button>& button : _ElementalObject)
    setFilterButtonOnOff(*button, sorting().checkElementFilterValue(id++));
}

void UICharSort::SortStart() {
  // If the dialog doesn't close, no sorting is requested.
  if (!close()) return;
  playSE(tapSound);
  if (sorting().checkFilter) sorting().checkFilter();
  // Reaches the screen by operation name, with the key as a number in text;
  // MonsterMenuBase::SortStart() casts it back to a SortState. This relies on the dialog being a
  // direct child of the screen, as Create() makes it.
  object().parent()->call("SortStart", std::to_string(static_cast<int>(state_)));
}

void UICharSort::setChosen(Button& button, bool chosen) {
  button.object().get<Image>().sprite = game().GetTextureSet().LoadButtonImg()[chosen ? 1 : 0];
}

void UICharSort::setFilterButtonOnOff(Button& button, bool leftOut) {
  // The sort object's checks give true for a value that is left out, so true means dimmed.
  const float light = leftOut ? 0.75f : 1;
  button.object().get<Image>().color = {light, light, light, 1};
  const auto& parts = button.object().get<FilterButton>();
  parts.picture->alpha = leftOut ? 0.4f : 1;
  parts.off->setActive(leftOut);
}
