#pragma once
#include <functional>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/player/UserItemInfo.h"

// One item in a list: its picture, a count, and a ground that can show that it is chosen.
class ItemIcon : public Component {
 public:
  using TouchCallBack = std::function<void(ItemIcon&)>;
  using Stack = Orvane::UserItemInfo::Stack;

  static ItemIcon& Create(Object* parent);

  Ref<Text> _Value;  // stands on the badge that is shown or hidden
  Ref<Image> _ItemIcon, _BackGround;
  engine::Color _orgColor, _SelectColor;
  FIELDS(_Value, _ItemIcon, _BackGround, _orgColor, _SelectColor)

  Stack _Info;  // what it shows; the forms without a count leave it alone
  int _ID = 0;  // its place in its owner's list

  // With a count.
  void SetInit(Stack info, int id);
  void SetInit(Stack info);
  void SetInit(const Orvane::ItemInfo& info, int value);
  // The picture alone, which answers no tap.
  void SetInit(const Orvane::ItemInfo& info) { SetInit(info.filePath); }
  void SetInit(const std::string& fileName);

  void SetCountText(int value) { _Value->text = std::to_string(value); }
  void ColorChange(bool isSelect) { _BackGround->color = isSelect ? _SelectColor : _orgColor; }
  void SetCallBack(TouchCallBack callback) { touchCallBack = std::move(callback); }
  void OnClick();
  void operations(Operations& list) override { OPERATION(OnClick) }

  // An item's picture by its name; an image that is given shows it at its own size.
  static Sprite IconLoad(const std::string& fileName, Image* ImgObj);

 private:
  void show(const std::string& fileName, bool counted);

  TouchCallBack touchCallBack;
};
