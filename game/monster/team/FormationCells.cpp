#include "game/monster/team/FormationCells.h"

#include "game/base/Numbers.h"
#include "game/monster/team/TeamMembers.h"
#include "game/ui/Buttons.h"
#include "game/ui/UITexutreSet.h"

using namespace Orvane;

COMPONENT(DeckMonsterPlate)

DeckChangeCharBox& DeckChangeCharBox::Create(Object* parent, TouchCallBack tapped, TouchCallBack held) {
  CharacterBoxScript& cell = CharacterBoxScript::Create(parent);
  DeckChangeCharBox& box = cell.object().add<DeckChangeCharBox>();
  box.cell_ = cell;
  cell.SetTouchCallBack([&box, tapped = std::move(tapped)](CharacterBoxScript&) { tapped(box); });
  cell.object().add<UIButtonLongPress>().setLongPressEvent([&box, held = std::move(held)] {
    box.cell_->button->setEnabled(true);
    held(box);
  });
  return box;
}

void DeckChangeCharBox::SetInit(const std::shared_ptr<MonsterInfo>& info) {
  cell_->SetInit(info->actorGuid, info, true, MonsterBoxManager::DeckChengeCollect, false);
  DeckOutFlag();
}

void DeckChangeCharBox::DeckInFlag(int slot) {
  if (!_SelectIconObjcect) {
    _SelectIconObjcect = object().addChild("SelectIcon").add<Image>();
    _SelectIconObjcect->raycastTarget = false;
  }
  _SelectIconObjcect->sprite = game().GetTextureSet().GetDeckCharSelectIcon(slot);
  _SelectIconObjcect->setNativeSize();
  _SelectIconObjcect->object().setActive(true);
  cell_->_fBrack->setActive(true);
}

void DeckChangeCharBox::DeckOutFlag() {
  if (_SelectIconObjcect) _SelectIconObjcect->object().setActive(false);
  cell_->_fBrack->setActive(false);
}

void DeckMonsterPlate::SetInit(const std::shared_ptr<MonsterInfo>& info) {
  const MonsterInfo values = info ? withBonuses(*info) : MonsterInfo();
  _HitPoint = values.hp;
  _Hp->text = std::to_string(values.hp);
  _Attack->text = std::to_string(values.attack);
  _Deff->text = std::to_string(values.defence);
  _Speed->text = shortDecimal(values.speed);
  if (info) icon->SetInit(info);
  _MonsterPlate->setActive(info != nullptr);
}
