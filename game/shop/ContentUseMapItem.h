#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/player/UserItemInfo.h"

namespace Orvane {
class UseMapItemDialog;
}

// A row of the map's item dialog: an item that works on the map, and the button that uses it.
class ContentUseMapItem : public Component {
 public:
  Ref<Text> m_itemName, m_desc, m_have;
  Ref<Button> m_useButton;
  Ref<Object> m_iconParent;
  FIELDS(m_itemName, m_desc, m_have, m_useButton, m_iconParent)

  void setItemInfo(Orvane::UseMapItemDialog& parentDialog, Orvane::UserItemInfo::Stack ii);

 private:
  Step<> UsedItem();
  Step<> UsedRareRadar();
  int held() const;
  void showCount();

  std::shared_ptr<const Orvane::ItemInfo> itemInfo_;
  Ref<Orvane::UseMapItemDialog> parentDialog_;
};
