#pragma once
#include <memory>

#include "game/base/Engine.h"

namespace Orvane {
struct DeckInfo;
}

// A page of PagerPanelList: shows one team.
class BasePanel : public Component {
 public:
  // `entrance` is the screen that holds the list.
  virtual void setElementInfo(Ref<Object> entrance, std::shared_ptr<Orvane::DeckInfo> deckInfo) = 0;
};
