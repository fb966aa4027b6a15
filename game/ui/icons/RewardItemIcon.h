#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

// An item as a reward or for sale: frame, picture, count. Can be greyed out, and can react to taps.
class RewardItemIcon : public Component {
 public:
  enum ITEM_FRAME_TYPE { NORMAL, BASE_TYPE1, BASE_TYPE2, TEXTBOX_TYPE };
  using OnTapEvent = std::function<void(RewardItemIcon&)>;

  // Create an icon without a parent. Return null when the template is missing.
  static RewardItemIcon* CreateIcon();
  static RewardItemIcon* CreateIcon(const std::string& id, int num = -1);

  Ref<Image> m_bg, m_iconImage;
  Ref<Button> m_iconButton;
  Ref<Text> m_num;      // its parent is the badge that can be hidden
  Ref<Image> m_kakeru;  // the × before the count
  FIELDS(m_bg, m_iconImage, m_iconButton, m_num, m_kakeru)

  const std::optional<std::string>& itemID() const { return itemID_; }
  void SetItemData(const std::optional<std::string>& id, int num);  // also disables the button
  void SetItemNum(int num, bool forcing);  // hides the count below 2, unless `forcing`
  void SetIconBG(const Sprite& sprite);
  void ChangeIconBGType(int type);
  void ChangeEnableColor(bool enable, float brightness);
  void setButtonEvent(OnTapEvent callback);

 private:
  std::optional<std::string> itemID_;
};
