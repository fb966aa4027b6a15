#pragma once
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/MonsterInfo.h"
#include "game/data/master/SkillMasters.h"

namespace Orvane {

// The icon of a passive skill: which value it raises, and for which monsters.
class UILvSkillIcon : public Component {
 public:
  static UILvSkillIcon& Create(Object* parent);
  Ref<Image> m_bg, m_skill, m_element, m_frame;
  FIELDS(m_bg, m_skill, m_element, m_frame)

  void SetSkillEffectID(int effectID);
  void DisableIcon();
};

// One stage of a monster's passive skill. The icon is dark until the stage is learnt. It calls back when the
// player holds it and when he lets go.
class Detail_PassiveSkillIcon : public Component {
 public:
  using ButtonDownEvent = std::function<void(const MasterPassiveSkillStateInfo& info, int lv, Vec2 pos)>;
  using ButtonUpEvent = std::function<void()>;

  Ref<Object> m_iconParent, m_nextArrow;
  Ref<Text> m_getLv;
  FIELDS(m_iconParent, m_nextArrow, m_getLv)

  int m_LearnLv = 0;  // set it before SetPassiveDescription
  void SetPassiveDescription(const MasterPassiveSkillStateInfo& info, const MonsterInfo& minfo);
  void SetButtonCallBack(ButtonDownEvent down_callback, ButtonUpEvent up_callback);
  void VisbleNextArrow(bool visble) { m_nextArrow->setActive(visble); }

 private:
  const MasterPassiveSkillStateInfo* stateInfo_ = nullptr;
};

// The text that is shown while such an icon is held.
class PassiveSkillDescription : public Component {
 public:
  Ref<Text> m_name, m_Learn, m_Desc;
  FIELDS(m_name, m_Learn, m_Desc)
};

}  // namespace Orvane
