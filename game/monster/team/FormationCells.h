#pragma once
#include "game/ui/icons/CharacterBoxScript.h"

// A monster cell of the formation screen. Unlike in other lists a member answers to taps, and wears the number
// of its slot.
class DeckChangeCharBox : public Component {
 public:
  using TouchCallBack = std::function<void(DeckChangeCharBox&)>;
  static DeckChangeCharBox& Create(Object* parent, TouchCallBack tapped, TouchCallBack held);

  CharacterBoxScript& cell() const { return *cell_; }
  const std::string& key() const { return cell_->_MyId; }
  void SetInit(const std::shared_ptr<Orvane::MonsterInfo>& info);
  void DeckInFlag(int slot);
  void DeckOutFlag();
  // A kind without a number, and another monster in this cell. No screen uses them at present.
  void SetInit_ViewOnly(const std::string& id);
  void ImageChange(const std::shared_ptr<Orvane::MonsterInfo>& info);

 private:
  Ref<CharacterBoxScript> cell_;
};

// A slot of the formation screen: its member with the values that it has in battle, or nothing.
class DeckMonsterPlate : public Component {
 public:
  Ref<Button> button;
  Ref<Object> _MonsterPlate, _IconPoint;
  Ref<Text> _Hp, _Attack, _Deff, _Speed;
  FIELDS(button, _MonsterPlate, _IconPoint, _Hp, _Attack, _Deff, _Speed)

  Ref<DeckChangeCharBox> icon;
  int _HitPoint = 0;
  void SetInit(const std::shared_ptr<Orvane::MonsterInfo>& info);  // null empties it
};
