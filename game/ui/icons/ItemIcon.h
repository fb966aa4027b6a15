#pragma once
#include <functional>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/player/UserItemInfo.h"

// One item in a list: its picture, a count, and a background that can show the selection.
class ItemIcon : public Component {
 public:
  using TouchCallBack = std::function<void(ItemIcon&)>;
  using Stack = Orvane::UserItemInfo::Stack;

  static ItemIcon& Create(Object* parent);

  Ref<Text> _Value;  // its parent is the badge that can be hidden
  Ref<Image> _ItemIcon, _BackGround;
  engine::Color _orgColor, _SelectColor;
  FIELDS(_Value, _ItemIcon, _BackGround, _orgColor, _SelectColor)

  Stack _Info;  // the item shown; unchanged by the functions without a count
  int _ID = 0;  // position in the owner's list

  // Show an item with a count.
  void SetInit(Stack info, int id);
  void SetInit(Stack info);
  void SetInit(const Orvane::ItemInfo& info, int value);
  // Show only the picture, which does not react to taps.
  void SetInit(const Orvane::ItemInfo& info) { SetInit(info.filePath); }
  void SetInit(const std::string& fileName);

  void SetCountText(int value) { _Value->text = std::to_string(value); }
  void ColorChange(bool isSelect) { _BackGround->color = isSelect ? _SelectColor : _orgColor; }
  void SetCallBack(TouchCallBack callback) { touchCallBack_ = std::move(callback); }
  void OnClick();
  void operations(Operations& list) override { OPERATION(OnClick) }

  // Returns an item's picture by name; shows it in `ImgObj`, if given, in its original size.
  static Sprite IconLoad(const std::string& fileName, Image* ImgObj);

 private:
  void show(const std::string& fileName, bool counted);

  TouchCallBack touchCallBack_;
};
