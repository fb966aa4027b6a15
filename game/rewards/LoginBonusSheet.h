#pragma once
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/rewards/LoginBonusInfo.h"

// The field of one day on the sheet.
class LoginBonusItem : public Component {
 public:
  Ref<Image> m_baseBg, m_itemIcon, m_stamp;
  Ref<Object> m_monsterIcon, m_today;
  Ref<Text> m_dayCount, m_num;
  FIELDS(m_baseBg, m_itemIcon, m_stamp, m_monsterIcon, m_today, m_dayCount, m_num)

  void SetLonginBonusInfo(const Orvane::loginBonusDayState& day);
  Step<> StampAnimation();
};

// The days of a login bonus, with a stamp on each day on which the player has logged in.
class LoginBonusSheet : public Component {
 public:
  std::vector<Ref<LoginBonusItem>> m_itemlist;
  Ref<Object> m_title_base, m_title_beginner, m_title_campaign;
  Ref<Text> m_dayCount, m_term;
  Ref<Object> m_bfBG;  // darkens the sheet while the reward is shown
  FIELDS(m_itemlist, m_title_base, m_title_beginner, m_title_campaign, m_dayCount, m_term, m_bfBG)

  void SetLoginBonusInfo(const Orvane::loginBonusState& state);
  Step<> StampAnimation();  // stamps today's field, if the sheet has one
  Step<> fade(bool in);

 private:
  Ref<LoginBonusItem> today_;
};
