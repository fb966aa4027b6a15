/*
 * Adapts the common monster cell to the formation screen and fills the slots of the team. A box is
 * a component on the same object as the cell it controls, and passes taps and holds on to the
 * screen's callbacks. A slot shows the values with bonuses and gives its own box the monster to
 * draw.
 */
#include "game/monster/team/FormationCells.h"

#include "game/base/Numbers.h"
#include "game/monster/team/TeamMembers.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/widgets/Buttons.h"

using namespace Orvane;

COMPONENT(DeckMonsterPlate)

DeckChangeCharBox& DeckChangeCharBox::Create(Object* parent, TouchCallBack tapped, TouchCallBack held) {
  CharacterBoxScript& cell = CharacterBoxScript::Create(parent);
  // The box shares the cell's object, so the handlers on that object can refer to the box for as
  // long as they exist.
  DeckChangeCharBox& box = cell.object().add<DeckChangeCharBox>();
  box.cell_ = cell;
  cell.SetTouchCallBack([&box, tapped = std::move(tapped)](CharacterBoxScript&) { tapped(box); });
  cell.object().add<UIButtonLongPress>().setLongPressEvent([&box, held = std::move(held)] {
    // The button is enabled before held runs, so the cell can be tapped again after a hold.
    box.cell_->button->setEnabled(true);
    held(box);
  });
  return box;
}

// A cell is reused for other monsters, so its old slot number is cleared here. Members must be
// marked again afterwards.
void DeckChangeCharBox::SetInit(const std::shared_ptr<MonsterInfo>& info) {
  cell_->SetInit(info->actorGuid, info, true, MonsterBoxManager::DeckChengeCollect, false);
  DeckOutFlag();
}

void DeckChangeCharBox::DeckInFlag(int slot) {
  Image& number = cell_->selectIcon();
  number.sprite = game().GetTextureSet().GetDeckCharSelectIcon(slot);
  // The size is taken from the picture, so this must follow the change of sprite.
  number.setNativeSize();
  number.object().setActive(true);
  cell_->_fBrack->setActive(true);
}

void DeckChangeCharBox::DeckOutFlag() {
  cell_->SelectIconClear();
  cell_->_fBrack->setActive(false);
}

void DeckChangeCharBox::SetInit_ViewOnly(const std::string& id) {
  const MonsterInfo* kind = game().master.getMonsterInfo(id);
  if (!kind) return;
  cell_->SetInit("", *kind, true, MonsterBoxManager::None, false);
  cell_->TextSet("", false);
}

// The cell keeps its key, and only what it shows is replaced.
void DeckChangeCharBox::ImageChange(const std::shared_ptr<MonsterInfo>& info) {
  cell_->SetUpDate(cell_->_MyId, info, false);
}

// Null writes default values and hides the plate, while the icon keeps its last monster unseen.
// For a real monster, icon must have been set before.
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
