#pragma once
#include "game/base/Engine.h"

namespace Orvane {

// The body of the side menu's item dialog: one row for each kind of item that can be used on the map.
class UseMapItemDialog : public Component {
 public:
  Ref<Object> m_content, m_nonText;
  FIELDS(m_content, m_nonText)

  // A row locks the whole dialog, back key included, while its item is being used.
  void buttonEventStatus(bool status);

 protected:
  void started() override;
};

}  // namespace Orvane
