#pragma once
#include <functional>
#include <memory>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/MonsterInfo.h"
#include "game/ui/widgets/MonsterBoxManager.h"

// A monster as a square cell of 100 units: its picture on a background for its rarity, its element, one
// number, and the marks that lists add. When a list is sorted, its cells are bound to other monsters. The
// picture is loaded when the cell first becomes visible.
class CharacterBoxScript : public Component {
 public:
  enum BRIGHTNESS_MODE { NORMAL, DETAIL, BOOK };
  using Monster = std::shared_ptr<Orvane::MonsterInfo>;
  using State = MonsterBoxManager::_NowMonsterState;
  using TouchCallBack = std::function<void(CharacterBoxScript&)>;

  // Creates an empty cell, to be bound later.
  static CharacterBoxScript& Create(Object* parent);
  // Creates a cell that only shows a monster, without a number and without reacting to touches.
  static CharacterBoxScript& CreateIcon(Object* parent, const Orvane::MonsterInfo& info);

  Ref<Button> button;
  Ref<Image> _BackImg, _FrameImg, _Element, _TextImage, _Rare;
  Ref<Text> text1, _SellCount;
  Ref<Object> _CharImageBox, _TextBox, _fBrack, unknown_image, _BadgeImg, _SellObjPoint;
  Ref<Object> _ObjectPoint;  // parent for a list's selection frame and other marks
  FIELDS(button, _BackImg, _FrameImg, _Element, _TextImage, _Rare, text1, _SellCount, _CharImageBox, _TextBox,
         _fBrack, unknown_image, _BadgeImg, _SellObjPoint, _ObjectPoint)

  std::string _MyId = "none";  // the monster's key in its list
  std::string _MyIntId = "0";  // the monster's id in the master tables
  Monster _Info;
  State _state = MonsterBoxManager::None;
  bool _Get = true;      // false: shown as unknown in the monster book
  bool _DeckIn = false;  // in a team: dimmed, does not react to taps
  int sellCount = 0;     // number in the order of selection for sale; 0: not selected

  // Bind the cell to a monster. A monster passed by value is copied.
  void SetInit(std::string id, Monster info, bool Get, State state, bool DeckIn);
  void SetInit(std::string id, const Orvane::MonsterInfo& info, bool Get, State state, bool DeckIn);
  void SetUpDate(std::string id, Monster info, bool DeckIn);
  void SetUpDate(std::string id, const Orvane::MonsterInfo& info, bool DeckIn);
  void BookSetUpdate(std::string id, Monster info, bool Get);
  // For a monster book in which only known monsters can be tapped.
  void SetBookInit(std::string id, Monster info, bool get, State state);

  // Sets the number; an empty text hides it. It appears beside the icon of the sort order, with `ForcLevel`
  // beside "Lv".
  void TextSet(const std::string& param, bool ForcLevel);
  void NewBadgeSet(bool isView) { _BadgeImg->setActive(isView); }
  void SetBlackEffect(bool enable, BRIGHTNESS_MODE mode = NORMAL);
  void setElementImage(Orvane::ACTOR_ATTRIBUTE element);
  void SetRarity(int rare);      // as stars
  void setSellCount(int count);  // 0 hides the mark
  Image& selectIcon();           // covers the cell; created on first use, because few cells need it
  void SelectIcon();             // toggles a general selection mark
  void SelectIconClear();
  bool isDarkened() const { return setColor_ != engine::Color(); }
  Object* picture() const { return charImageObject_.get(); }  // null until it has loaded

  void SetTouchCallBack(TouchCallBack callback) { touchCallBack_ = std::move(callback); }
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

  TouchCallBack touchCallBack_;
  Ref<Object> charImageObject_;
  Ref<Image> selectIconObject_;
  engine::Color setColor_;
  int graphic_ = 0;    // id of the picture that is shown or loading
  int binding_ = 0;    // counts the bindings, so that a picture that arrives too late is ignored
  bool asked_ = true;  // the picture of this binding has been requested
};
