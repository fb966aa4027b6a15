#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/draw/Texture.h"
#include "game/data/Enums.h"
#include "game/data/player/UserOptionInfo.h"
#include "game/ui/navigation/UIPageFooter.h"
#include "game/ui/navigation/WEBVIEW_URL.h"

// Finds the picture for a state: a rarity, an element, a sort key, a button's label, a rank, an item. Returns
// an empty sprite when there is none.
class UITexutreSet {
 public:
  enum COSTICONTYPE { DIAMOND, COIN, MEDAL };
  static constexpr int RARITY_MAX = 5, COST_KIND_NUM = 3;
  using Pair = std::array<Sprite, 2>;

  // Monster cells.
  Pair GetCharBoxImg(int rarity) const;  // base, frame
  Sprite GetCharAtrrImg(int attribute) const;
  Sprite GetStatusZoneIcon(Orvane::SortState state) const;
  Sprite GetCharBoxSelectIcon() const;
  Sprite GetDeckCharSelectIcon(int slot) const;
  Sprite GetRarityTextue(int rarity) const;

  // Sorting and filters.
  Pair LoadButtonImg() const;  // off, on
  Sprite GetRarityImg(int rare) const;
  Sprite GetElementIconImg(Orvane::ACTOR_ATTRIBUTE attr) const;
  Sprite GetSortText(Orvane::SortState state) const;

  // Words.
  Sprite GetCloseButtonImg() const;
  Sprite GetButtonLabel(UIPageFooter::UI_FOOTER_LABEL state) const;
  Sprite GetWebHeaderLabel(Orvane::WEBVIEW_URL state) const;

  // Passive skills, by effect kind, target kind and element.
  Sprite GetPassiveSkillIcon_BG(int stype) const;
  Sprite GetPassiveSkillIcon_Frame(int stype) const;
  Sprite GetPassiveSkillIcon_Type(int stype) const;
  Sprite GetPassiveSkillIcon_Element(int type, int ele) const;

  // Items: by picture name, or by item id (none for an unknown item).
  Sprite GetItemIcon(const std::string& iconName) const;
  Sprite GetItemIcon_ID(const std::string& itemID) const;
  void CreateItemIconTex(int num) { downloaded_.assign(static_cast<std::size_t>(num), {}); }
  void SetItemIconSprite(int idx, Sprite sp);
  Sprite GetCostIcon(COSTICONTYPE type) const;

  // Portals and ranks.
  Sprite GetPortalIcon(const std::string& spriteName) const;
  Sprite GetPortalElement(const std::string& spriteName) const;
  Sprite GetUserOfficialFrame(int stype, bool isSmall) const;
  Sprite GetPortalPositionIcon(int stype) const;

  Sprite GetCommonTexture(const std::string& spriteName) const;

 private:
  std::vector<Sprite> downloaded_;  // item pictures from downloaded bundles
};
