/*
 * Shows a reward's picture, count and background, with an optional tap. SetItemData resets the
 * button, picture and count, so setButtonEvent has to come after it. Changes of background and
 * brightness both write the background's colour, so the later call wins.
 */
#include "game/ui/icons/RewardItemIcon.h"

#include "engine/draw/Sheets.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/ui/icons/UITexutreSet.h"

COMPONENT(RewardItemIcon)

namespace {

const UITexutreSet& pictures() { return game().GetTextureSet(); }

}  // namespace

RewardItemIcon* RewardItemIcon::CreateIcon() {
  const Template icon = Orvane::LoadManager::load("Prefabs/UI/MainMenu/Item/RewardItemIcon");
  // Gives null when the prefab cannot be loaded, so callers must test the result.
  return icon ? &icon.instantiate<RewardItemIcon>() : nullptr;
}

RewardItemIcon* RewardItemIcon::CreateIcon(const std::string& id, int num) {
  RewardItemIcon* icon = CreateIcon();
  if (icon) icon->SetItemData(id, num);
  return icon;
}

void RewardItemIcon::SetItemData(const std::optional<std::string>& id, int num) {
  // The icon does not react to taps until setButtonEvent enables the button again.
  m_iconButton->setEnabled(false);
  itemID_ = id;
  // Hides the image for an unknown item, because an image without a sprite is a white box.
  m_iconImage->sprite = id ? pictures().GetItemIcon_ID(*id) : Sprite();
  m_iconImage->setEnabled(static_cast<bool>(m_iconImage->sprite));
  m_iconImage->setNativeSize();
  SetItemNum(num, false);
}

void RewardItemIcon::SetItemNum(int num, bool forcing) {
  // A single item shows no count: 1 hides the badge and 2 shows it, unless `forcing` is set. The
  // text is written even while hidden.
  m_num->object().parent()->setActive(forcing || num > 1);
  m_num->text = std::to_string(num);
}

void RewardItemIcon::SetIconBG(const Sprite& sprite) {
  // An empty sprite leaves the present background in place.
  if (sprite) m_bg->sprite = sprite;
}

void RewardItemIcon::ChangeIconBGType(int type) {
  struct Frame {
    const char *sheet, *sprite;
    Color tint;
    float size;
  };
  // Indexed by `type`, so the rows must follow the order of the type constants, and TEXTBOX_TYPE
  // must remain the index of the last row.
  static const Frame frames[] = {
      {"uiportalboss", "wd_l_03_cm", {}, 92},
      {"uimonster", "pl_sitem_001", Color::rgba(0x1F5B69FF), 86},
      {"uimonster", "pl_sitem_001", Color::rgba(0x53331BFF), 86},
      {"uicommon", "pl_textbox", Color::rgba(0xDFBA8CFF), 86},
  };
  if (type < 0 || type > TEXTBOX_TYPE) return;
  const Frame& frame = frames[type];
  const Sprite sprite = findSprite(std::string("Textures/UI/") + frame.sheet, frame.sprite);
  // Leaves before anything is changed, so a missing sprite cannot leave a mixture of two
  // backgrounds.
  if (!sprite) return;
  m_bg->sprite = sprite;
  // NORMAL does not use its tint and keeps the colour that the background has.
  if (type != NORMAL) m_bg->color = frame.tint;
  m_bg->object().setSize({frame.size, frame.size});
}

void RewardItemIcon::ChangeEnableColor(bool enable, float brightness) {
  // `brightness` counts only when `enable` is false: 0.5 then gives half the light to all four
  // parts, with alpha still 1. Enabling sets them to full light, which also replaces a tint from
  // ChangeIconBGType.
  const float light = enable ? 1 : brightness;
  for (Drawable* part : {static_cast<Drawable*>(m_bg.get()), static_cast<Drawable*>(m_iconImage.get()),
                         static_cast<Drawable*>(m_kakeru.get()), static_cast<Drawable*>(m_num.get())})
    part->color = {light, light, light, 1};
}

void RewardItemIcon::setButtonEvent(OnTapEvent callback) {
  // An empty callback changes nothing, so it does not remove an earlier one.
  if (!callback) return;
  m_iconButton->setEnabled(true);
  m_iconButton->onClick.add(*this, [this, callback] { callback(*this); });
}
