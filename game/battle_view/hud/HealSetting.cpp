#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/Enums.h"

namespace Orvane {

// A button that unfolds the other thresholds of the automatic heal. Choosing one does nothing yet: battles have
// their selector in the corner instead.
class HealSetting : public Component {
 public:
  Ref<Button> _ActiveButton;
  Ref<Object> _ButtonSet;
  std::vector<Ref<Button>> _SetButton;
  bool _SelectMode = false;  // a press folds them
  FIELDS(_ActiveButton, _ButtonSet, _SetButton, _SelectMode)

 protected:
  void created() override {
    _ActiveButton->onClick.add(*this, [this] {
      _ButtonSet->setActive(!_SelectMode);
      if (!_SelectMode) ButtonInit();
    });
  }

 private:
  // All but the present one, the highest first.
  void ButtonInit() {
    using enum RecoveryUseCondition;
    auto button = _SetButton.begin();
    for (const RecoveryUseCondition condition : {Under80, Under60, Under40, Under20})
      if (condition != nowSetCondition && button != _SetButton.end())
        (*button++)->object().findInChildren<Text>(true)->text =
            std::to_string(static_cast<int>(condition)) + "<size=18>%以下</size>";
  }

  RecoveryUseCondition nowSetCondition = RecoveryUseCondition::Under20;
};

COMPONENT(HealSetting)

}  // namespace Orvane
