/*
 * Shows the days of one login bonus as a row of fields and stamps today's. SetLoginBonusInfo()
 * fills the heading and hands each day to its LoginBonusItem, remembering today's field in today_.
 * StampAnimation() relies on that, so it has to come after the filling. The sheet can be filled
 * again for another bonus, which is why each setter writes both the on and the off state.
 */
#include "game/rewards/LoginBonusSheet.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/GameManager.h"
#include "game/ui/icons/ProfileIconFactory.h"
#include "game/ui/icons/UITexutreSet.h"

using namespace Orvane;

COMPONENT(LoginBonusItem)
COMPONENT(LoginBonusSheet)

void LoginBonusItem::SetLonginBonusInfo(const loginBonusDayState& day) {
  m_dayCount->text = std::to_string(day.m_day);
  m_num->text = std::to_string(day.m_itemValue);
  // Hides the parent and not just the text, so whatever else the parent holds disappears with a
  // count of 1.
  m_num->object().parent()->setActive(day.m_itemValue != 1);
  m_today->setActive(day.m_bNowGet);
  m_stamp->object().setActive(day.m_bGot);

  // A monster gets no sprite here; its icon is created below as a child of m_monsterIcon.
  m_itemIcon->sprite = day.m_bMonster ? Sprite() : game().GetTextureSet().GetItemIcon_ID(day.m_itemID);
  m_itemIcon->setEnabled(static_cast<bool>(m_itemIcon->sprite));
  m_baseBg->setEnabled(!day.m_bMonster);
  m_monsterIcon->destroyChildren();
  if (day.m_bMonster)
    ProfileIconFactory::Create(ProfileIconFactory::MONSTER, day.m_itemID,
                               [this](Object& icon) { icon.setParent(m_monsterIcon.get()); });
}

Step<> LoginBonusItem::StampAnimation() {
  constexpr float m_waitingTime_Before = 0.4f, animTime = 0.5f, m_waitingTime_After = 0.8f;
  // As t goes from 0 to 1 the stamp shrinks from double to normal size and turns opaque: at 0.5
  // its scale is 1.5 and its alpha 0.5.
  const auto strike = [this](float t) {
    m_stamp->object().setScale(2 - t);
    m_stamp->color.a = t;
  };
  co_await seconds(m_waitingTime_Before);
  // Sets the starting look before the stamp becomes active, so it does not flash up at full
  // strength.
  strike(0);
  m_stamp->object().setActive(true);
  Tween falling = tween(object(), 0, 1, animTime, strike).ease(Ease::inCirc);
  co_await falling;
  playSE(SoundManager::USE_CURRENCY);
  co_await seconds(m_waitingTime_After);
}

void LoginBonusSheet::SetLoginBonusInfo(const loginBonusState& state) {
  const bool dated = state.m_fromDate && state.m_toDate;
  m_term->object().setActive(dated);
  if (dated)
    m_term->text = "期間：" + formatDate(*state.m_fromDate, "yyyy/MM/dd") + "〜" +
                   formatDate(*state.m_toDate, "yyyy/MM/dd") + "まで";
  m_dayCount->text = std::to_string(state.m_day) + "日目";
  m_title_beginner->setActive(state.m_type == LoginBonusInfo::BEGINNER);
  m_title_campaign->setActive(state.m_type == LoginBonusInfo::EVENT);
  // Reads the two states set just above, so it has to stay after them.
  m_title_base->setActive(!m_title_beginner->activeSelf() && !m_title_campaign->activeSelf());

  // Without this, a bonus that has no field for today would stamp the field of the bonus before
  // it.
  today_ = nullptr;
  const auto& days = state.m_loginBonusDayList;
  for (std::size_t i = 0; i < m_itemlist.size(); ++i) {
    m_itemlist[i]->object().setActive(i < days.size());
    // With 7 fields, 5 days hide the last two, while of 10 days only the first 7 appear.
    if (i >= days.size()) continue;
    m_itemlist[i]->SetLonginBonusInfo(days[i]);
    if (days[i].m_bNowGet) today_ = m_itemlist[i];
  }
}

Step<> LoginBonusSheet::StampAnimation() {
  if (today_) co_await today_->StampAnimation();
}

Step<> LoginBonusSheet::fade(bool in) {
  constexpr float m_fadeTime = OrvaneCommon::UIMoveTime;
  Tween fading = tween(object(), in ? 0 : 1, in ? 1 : 0, m_fadeTime,
                       [this](float alpha) { object().get<CanvasGroup>().alpha = alpha; });
  co_await fading;
}
