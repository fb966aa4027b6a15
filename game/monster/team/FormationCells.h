#pragma once
#include "game/ui/icons/CharacterBoxScript.h"

// A monster's cell on the formation screen. Members of the team can be tapped here, too, and show the number
// of their slot.
class DeckChangeCharBox : public Component {
 public:
  using TouchCallBack = std::function<void(DeckChangeCharBox&)>;
  static DeckChangeCharBox& Create(Object* parent, TouchCallBack tapped, TouchCallBack held);

  CharacterBoxScript& cell() const { return *cell_; }
  const std::string& key() const { return cell_->_MyId; }
  void SetInit(const std::shared_ptr<Orvane::MonsterInfo>& info);
  void DeckInFlag(int slot);
  void DeckOutFlag();
  void SetInit_ViewOnly(const std::string& id);  // shows a kind of monster without a number
  void ImageChange(const std::shared_ptr<Orvane::MonsterInfo>& info);

 private:
  Ref<CharacterBoxScript> cell_;
};

// A slot of the formation screen: a member with its values in battle, or an empty place.
class DeckMonsterPlate : public Component {
 public:
  Ref<Button> button;
  Ref<Object> _MonsterPlate, _IconPoint;
  Ref<Text> _Hp, _Attack, _Deff, _Speed;
  FIELDS(button, _MonsterPlate, _IconPoint, _Hp, _Attack, _Deff, _Speed)

  Ref<DeckChangeCharBox> icon;
  int _HitPoint = 0;
  void SetInit(const std::shared_ptr<Orvane::MonsterInfo>& info);  // null empties the slot
};
