#pragma once
#include <functional>
#include <memory>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/MonsterInfo.h"
#include "game/ui/widgets/MonsterBoxManager.h"

// A monster as a square of 100: its picture on the ground of its rarity, its element, one number, and the
// marks that lists put on it. A list binds the same cell to another monster when it sorts anew. The picture
// is loaded once the cell is in sight.
class CharacterBoxScript : public Component {
 public:
  enum BRIGHTNESS_MODE { NORMAL, DETAIL, BOOK };
  using Monster = std::shared_ptr<Orvane::MonsterInfo>;
  using State = MonsterBoxManager::_NowMonsterState;
  using TouchCallBack = std::function<void(CharacterBoxScript&)>;

  // An empty frame, to be bound.
  static CharacterBoxScript& Create(Object* parent);
  // One that only shows its monster: it has no number and takes no touches.
  static CharacterBoxScript& CreateIcon(Object* parent, const Orvane::MonsterInfo& info);

  Ref<Button> button;
  Ref<Image> _BackImg, _FrameImg, _Element, _TextImage, _Rare;
  Ref<Text> text1, _SellCount;
  Ref<Object> _CharImageBox, _TextBox, _fBrack, unknown_image, _BadgeImg, _SellObjPoint;
  Ref<Object> _ObjectPoint;  // for the selection frame of a list, and other marks
  FIELDS(button, _BackImg, _FrameImg, _Element, _TextImage, _Rare, text1, _SellCount, _CharImageBox, _TextBox,
         _fBrack, unknown_image, _BadgeImg, _SellObjPoint, _ObjectPoint)

  std::string _MyId = "none";  // the key under which it is listed
  std::string _MyIntId = "0";  // the master id
  Monster _Info;
  State _state = MonsterBoxManager::None;
  bool _Get = true;      // false: not met yet, in the book
  bool _DeckIn = false;  // in a team: dimmed, and takes no taps
  int sellCount = 0;     // the how manieth that is chosen for sale; 0: not chosen

  // Binding. A monster that is given by value is copied.
  void SetInit(std::string id, Monster info, bool Get, State state, bool DeckIn);
  void SetInit(std::string id, const Orvane::MonsterInfo& info, bool Get, State state, bool DeckIn);
  void SetUpDate(std::string id, Monster info, bool DeckIn);
  void SetUpDate(std::string id, const Orvane::MonsterInfo& info, bool DeckIn);
  void BookSetUpdate(std::string id, Monster info, bool Get);
  // For a book in which only those can be tapped that the player has met. No screen uses it at present.
  void SetBookInit(std::string id, Monster info, bool get, State state);

  // The number; an empty one hides it. It stands beside the icon of the sort order, or always beside "Lv".
  void TextSet(const std::string& param, bool ForcLevel);
  void NewBadgeSet(bool isView) { _BadgeImg->setActive(isView); }
  void SetBlackEffect(bool enable, BRIGHTNESS_MODE mode = NORMAL);
  void setElementImage(Orvane::ACTOR_ATTRIBUTE element);
  void SetRarity(int rare);      // as stars
  void setSellCount(int count);  // 0 takes the mark away
  Image& selectIcon();  // lies over the cell; made when it is first needed, as few cells ever get one
  // The general mark of what is chosen: on and off, and off. No screen uses it at present.
  void SelectIcon();
  void SelectIconClear();
  bool isDarkened() const { return setcolor != engine::Color(); }
  Object* picture() const { return _CharImageObject.get(); }  // null until it has come

  void SetTouchCallBack(TouchCallBack callback) { touchCallBack = std::move(callback); }
  void takeNoTouches();
  void onPress();
  void operations(Operations& list) override { OPERATION(onPress) }

 protected:
  void switchedOn() override { loadPicture(); }

 private:
  void CharcterImageLoad();
  void thumDelete();
  void loadPicture();
  void tintPicture();

  TouchCallBack touchCallBack;
  Ref<Object> _CharImageObject;
  Ref<Image> _SelectIconObjcect;
  engine::Color setcolor;
  int graphic_ = 0;    // whose picture it shows or waits for
  int binding_ = 0;    // counts them, so that a late picture is known
  bool asked_ = true;  // for the picture of this binding
};
