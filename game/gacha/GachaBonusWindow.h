#pragma once
#include <vector>

#include "game/base/Engine.h"
#include "game/data/player/UserData.h"

// What came with a draw beside its monsters.
class GachaBonusWindow : public Component {
 public:
  using Items = std::vector<Orvane::Net::Api::UserData::UserItems>;
  // A dialog that names the one item, or lists several. None for no items.
  static void open(const Items& items);

  Ref<Object> m_content, m_message;  // the message is about monsters
  FIELDS(m_content, m_message)

  void CreateBonusItemList(const Items& items);
};
