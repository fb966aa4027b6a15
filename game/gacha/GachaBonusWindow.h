#pragma once
#include <vector>

#include "game/base/Engine.h"
#include "game/data/player/UserData.h"

// The items that a draw gives besides its monsters.
class GachaBonusWindow : public Component {
 public:
  using Items = std::vector<Orvane::Net::Api::UserData::UserItems>;
  // Opens a dialog that names a single item or lists several. Opens nothing without items.
  static void open(const Items& items);

  Ref<Object> m_content, m_message;  // the message is shown when a monster is among the items
  FIELDS(m_content, m_message)

  void CreateBonusItemList(const Items& items);
};
