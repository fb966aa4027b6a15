#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/Enums.h"

namespace Orvane {

// A button that opens a list of thresholds for the automatic heal. Choosing one has no effect at present:
// battles use the selector of BattleUIUpdater instead.
class HealSetting : public Component {
 public:
  Ref<Button> _ActiveButton;
  Ref<Object> _ButtonSet;
  std::vector<Ref<Button>> _SetButton;
  bool _SelectMode = false;  // the list is open, and a press closes it
  FIELDS(_ActiveButton, _ButtonSet, _SetButton, _SelectMode)

 protected:
  void created() override {
    _ActiveButton->onClick.add(*this, [this] {
      _ButtonSet->setActive(!_SelectMode);
      if (!_SelectMode) ButtonInit();
    });
  }

 private:
  // Shows every threshold but the current one, the highest first.
  void ButtonInit() {
    using enum RecoveryUseCondition;
    auto button = _SetButton.begin();
    for (const RecoveryUseCondition condition : {Under80, Under60, Under40, Under20})
      if (condition != nowSetCondition_ && button != _SetButton.end())
        (*button++)->object().findInChildren<Text>(true)->text =
            std::to_string(static_cast<int>(condition)) + "<size=18>%以下</size>";
  }

  RecoveryUseCondition nowSetCondition_ = RecoveryUseCondition::Under20;
};

COMPONENT(HealSetting)

}  // namespace Orvane
