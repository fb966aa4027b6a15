/*
 * Draws the icons of passive skills and connects a stage's icon with the callbacks for holding and
 * releasing it. A stage creates a picture icon under its parent, fills it from the master record
 * of the effect and darkens it if the level has not been reached.
 */
#include "game/monster/passive/PassiveSkillIcons.h"

#include "game/core/GameManager.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/widgets/LongPress.h"

namespace Orvane {

COMPONENT(UILvSkillIcon)
COMPONENT(Detail_PassiveSkillIcon)
COMPONENT(PassiveSkillDescription)

UILvSkillIcon& UILvSkillIcon::Create(Object* parent) {
  return Template("Prefabs/UI/Monster/LvSkillIcon").instantiate<UILvSkillIcon>(parent);
}

void UILvSkillIcon::SetSkillEffectID(int effectID) {
  // An unknown ID leaves the pictures of the prefab in place.
  const MasterPassiveSkillStateInfo* effect = game().master.getPassiveSkillStateInfo(effectID);
  if (!effect) return;
  const UITexutreSet& pictures = game().GetTextureSet();
  m_bg->sprite = pictures.GetPassiveSkillIcon_BG(effect->sType);
  m_skill->sprite = pictures.GetPassiveSkillIcon_Type(effect->sType);
  m_frame->sprite = pictures.GetPassiveSkillIcon_Frame(effect->sType);
  m_element->sprite = pictures.GetPassiveSkillIcon_Element(effect->type, effect->attribute);
  // Not every pair of type and attribute needs to have an element picture. Without one the object
  // is hidden, so that no blank image is drawn.
  m_element->object().setActive(static_cast<bool>(m_element->sprite));
}

void UILvSkillIcon::DisableIcon() {
  for (const Ref<Image>& image : {m_bg, m_skill, m_element, m_frame}) image->color = {0.5f, 0.5f, 0.5f, 1};
}

// A stage counts as learnt when any monster of this kind has ever had its level. The book
// keeps the highest level.
void Detail_PassiveSkillIcon::SetPassiveDescription(const MasterPassiveSkillStateInfo& info,
                                                    const MonsterInfo& minfo) {
  // Only the address is kept, so the record must outlive this icon.
  stateInfo_ = &info;
  UILvSkillIcon& icon = UILvSkillIcon::Create(m_iconParent.get());
  icon.SetSkillEffectID(info.skillEffectID);
  const MonsterBook* record =
      game().user ? game().user->userMonsterBookInfo.getMonsterBook(minfo.id) : nullptr;
  // For a stage at level 30, a monster at level 10 still gets a bright icon if the book has 45.
  // Without a book record its own level decides, and the icon is dark.
  if ((record ? record->highestLevel : minfo.level) < m_LearnLv) icon.DisableIcon();
}

// The press handler dereferences stateInfo_, so SetPassiveDescription must have run before the
// first hold. The position is read at the time of the hold and so follows any scrolling.
void Detail_PassiveSkillIcon::SetButtonCallBack(ButtonDownEvent down_callback, ButtonUpEvent up_callback) {
  LongPressButton& button = object().get<LongPressButton>();
  button.onLongPress.add(
      [this, down = std::move(down_callback)] { down(*stateInfo_, m_LearnLv, object().worldPosition()); });
  button.onLongPressUp.add(std::move(up_callback));
}

}  // namespace Orvane
