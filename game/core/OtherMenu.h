#pragma once
#include <vector>

#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/ui/navigation/MenuBadgeInfo.h"
#include "game/ui/navigation/MenuInfo.h"

// The home screen's row of shortcut buttons, with badges that count what is new.
class OtherMenu : public Component {
 public:
  enum OtherMenuType { RESCUE, SHARE, TROPHY, PRESENT, RUZAROVODE };

  Ref<Button> m_rescue, m_share, m_trophy, m_present, m_ruzarovode, m_steps;
  std::vector<Ref<Object>> m_badges;  // of the first four buttons
  std::vector<Ref<Text>> m_badgeCount;
  Ref<Button> m_offerWallButton;  // shown only while the offer wall can be reached
  FIELDS(m_rescue, m_share, m_trophy, m_present, m_ruzarovode, m_steps, m_badges, m_badgeCount,
         m_offerWallButton)

  void updateBadge(const Orvane::MenuBadgeInfo& mbi);
  void setTranstion(Orvane::MENUTYPE type);

 protected:
  void created() override;
  void started() override;
  void destroyed() override;

 private:
  static constexpr const char* m_offerWallObjectKey = "MyPage_Other";
  void opens(Button& button, Orvane::MENUTYPE type);
  void initOfferWallObject();
  static void offerWallOffer();
  void showBadge(OtherMenuType type, bool shown, const std::string& text);
};
