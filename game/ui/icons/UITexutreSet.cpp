/*
 * Turns game values into sprite names and looks these up in the UI sheets. The lookups go through
 * find(), which puts the common folder before the sheet's name; the methods differ in how they
 * build the name and in what they do with a value out of range: some fall back to a default
 * picture, others return an empty sprite. The only state is the list of downloaded item pictures.
 * It must be sized with CreateItemIconTex() and filled with SetItemIconSprite() before
 * GetItemIcon() can find anything in it.
 */
#include "game/ui/icons/UITexutreSet.h"

#include "engine/draw/Sheets.h"
#include "game/core/GameManager.h"

using namespace Orvane;

namespace {

Sprite find(const char* sheet, const std::string& name) {
  return findSprite(std::string("Textures/UI/") + sheet, name);
}

// Pads numbers from 0 to 9 with a zero: 7 gives "07", 11 stays "11".
std::string twoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

}  // namespace

// --- monster cells

UITexutreSet::Pair UITexutreSet::GetCharBoxImg(int rarity) const {
  // Cells know six rarities, one more than RARITY_MAX. Anything else gets base 0 and frame 7, so
  // rarity 9 gives pl_chr_base_00 and pl_chr_frm_07.
  const bool known = rarity >= 1 && rarity <= 6;
  return {find("uithum2", "pl_chr_base_0" + std::to_string(known ? rarity : 0)),
          find("uithum2", "pl_chr_frm_0" + std::to_string(known ? rarity : 7))};
}

// An attribute outside 1 to 5 shows the icon of attribute 1 instead of leaving a gap.
Sprite UITexutreSet::GetCharAtrrImg(int attribute) const {
  return find("uithum2",
              "elemental_icon_00" + std::to_string(attribute >= 1 && attribute <= 5 ? attribute : 1));
}

Sprite UITexutreSet::GetStatusZoneIcon(SortState state) const {
  return find("uithum2", state == SortState::Rarity ? "num_lv1_star" : "num_lv1_head");
}

Sprite UITexutreSet::GetCharBoxSelectIcon() const { return find("uicommon", "check"); }
// Slots count from 0 but the pictures from 1: slot 0 shows check_01.
Sprite UITexutreSet::GetDeckCharSelectIcon(int slot) const {
  return find("deckmenupack", "check_0" + std::to_string(slot + 1));
}

// Unlike the cell pictures, a rarity outside 1 to RARITY_MAX has no fallback and gives an empty
// sprite.
Sprite UITexutreSet::GetRarityTextue(int rarity) const {
  return rarity >= 1 && rarity <= RARITY_MAX ? find("uitextrare", "rea_text_" + std::to_string(rarity))
                                             : Sprite();
}

// --- sorting and filters

UITexutreSet::Pair UITexutreSet::LoadButtonImg() const {
  return {find("uisort", "btn_m_off"), find("uisort", "btn_m_on")};
}

Sprite UITexutreSet::GetRarityImg(int rare) const {
  return rare >= 1 && rare <= RARITY_MAX ? find("uisort", "text_sort_rea" + std::to_string(rare)) : Sprite();
}

// The enum's number becomes part of the sprite name, so renumbering ACTOR_ATTRIBUTE would change
// the pictures.
Sprite UITexutreSet::GetElementIconImg(ACTOR_ATTRIBUTE attr) const {
  return find("uisort", "elemental_icon2_00" + std::to_string(static_cast<int>(attr)));
}

Sprite UITexutreSet::GetSortText(SortState state) const {
  switch (state) {
    case SortState::Level:
      return find("uisort", "text_sort_lv");
    case SortState::Rarity:
      return find("uisort", "text_sort_rea");
    case SortState::Get:
      return find("uisort", "text_sort_obtain2");
    case SortState::Atack:
      return find("uisort", "text_sort_attack");
    case SortState::Def:
      return find("uisort", "text_sort_defense");
    case SortState::Spd:
      return find("uisort", "text_sort_speed");
    case SortState::HP:
      return find("uisort", "text_sort_hp");
    default:
      return {};
  }
}

// --- words

Sprite UITexutreSet::GetCloseButtonImg() const { return find("uicommon", "btn_l_001"); }

Sprite UITexutreSet::GetButtonLabel(UIPageFooter::UI_FOOTER_LABEL state) const {
  struct Label {
    const char *sheet, *name;
  };
  // Indexed by the value of UI_FOOTER_LABEL, so the rows must stay in the order of that enum. A
  // label inserted in the middle there needs its row at the same place here.
  static constexpr Label labels[] = {
      {"uitext", "text_back"},
      {"uitext", "text_yes"},
      {"uitext", "text_no"},
      {"uitext", "text_ok"},
      {"uiprofile", "text_cancel"},
      {"uitext", "text_007_001"},
      {"uitext", "text_close"},
      {"uitext", "text_007_005"},
      {"uitext", "text_use_1"},
      {"uitext", "text_next"},
      {"uitext", "text_Possession_btn"},
      {"uitext", "text_consent"},
      {"uitext", "text_disagree"},
      {"uisale", "text_monstersale_03"},
      {"uiportal", "text_battle_history_btn"},
      {"uitext", "text_observation"},
      {"uideck", "text_bonus"},
      {"uiprofile", "text_edit_ok_btn"},
      {"uiprofile", "text_send"},
  };
  // The sign is checked first, because a negative value cast to size_t would become a huge index.
  if (state < 0 || static_cast<std::size_t>(state) >= std::size(labels)) return {};
  return find(labels[state].sheet, labels[state].name);
}

Sprite UITexutreSet::GetWebHeaderLabel(WEBVIEW_URL state) const {
  switch (state) {
    case WEBVIEW_URL::INFORMATION:
      return find("uitext", "text_011_003");
    case WEBVIEW_URL::LICENSE:
      return find("uitext", "text_011_005");
    case WEBVIEW_URL::HELP:
      return find("uitext", "text_011_004");
    case WEBVIEW_URL::TERMS_OF_USE:
      return find("uitext", "text_011_002");
    case WEBVIEW_URL::PRIVACY_POLICY:
      return find("uitext", "text_011_001");
    case WEBVIEW_URL::SCT_LAW:
      return find("uitext", "text_specific_title");
    case WEBVIEW_URL::FSM_LAW:
      return find("uitext", "text_funds_title");
    case WEBVIEW_URL::MENU:
      return find("menulist", "text_menu_terms");
    case WEBVIEW_URL::NONE:
      return {};
  }
  // Reached by a number cast to WEBVIEW_URL that matches none of the cases.
  return {};
}

// --- passive skills: even types are flat values, odd types are rates

Sprite UITexutreSet::GetPassiveSkillIcon_BG(int stype) const {
  return find("uipskill", stype % 2 ? "skill02_bg" : "skill01_bg");
}
Sprite UITexutreSet::GetPassiveSkillIcon_Frame(int stype) const {
  return find("uipskill", stype % 2 ? "skill02_frame" : "skill01_frame");
}

// Two neighbouring types, the flat value and the rate of one effect, share a symbol, hence the
// division by 2. Types 4 and 5 both give index 2, which is skill_01; type 9 gives index 4, the
// last entry. The names are not in numeric order, so don't sort them.
Sprite UITexutreSet::GetPassiveSkillIcon_Type(int stype) const {
  static constexpr const char* names[] = {"skill_02", "skill_03", "skill_01", "skill_04", "skill_05"};
  return stype >= 0 && stype <= 9 ? find("uipskill", names[stype / 2]) : Sprite();
}

Sprite UITexutreSet::GetPassiveSkillIcon_Element(int type, int ele) const {
  switch (static_cast<PASSIVESKILL_TYPE>(type)) {
    case PASSIVESKILL_TYPE::MYSELF:
      return find("uipskill", "skill_element06");
    case PASSIVESKILL_TYPE::ALL:
      return find("uipskill", "skill_element07");
    case PASSIVESKILL_TYPE::ATTRIBUTE:
      // The element matters for this target kind alone; ele 3 gives skill_element03.
      return find("uipskill", "skill_element0" + std::to_string(ele));
    case PASSIVESKILL_TYPE::RACE:
      return find("uipskill", "skill_element08");
    default:
      return {};
  }
}

// --- items

Sprite UITexutreSet::GetItemIcon(const std::string& iconName) const {
  // The built-in sheets come first, so a downloaded picture can't replace one of the same name
  // there.
  for (const char* sheet : {"uiitemicon", "uifeed"})
    if (const Sprite found = find(sheet, iconName)) return found;
  // Entries that SetItemIconSprite() has not filled yet are empty and are skipped.
  for (const Sprite& picture : downloaded_)
    if (picture && picture.name() == iconName) return picture;
  return find("uiitemicon", "item_non");
}

// An unknown id gives an empty sprite, whereas a known item whose picture is not found gets
// item_non from GetItemIcon().
Sprite UITexutreSet::GetItemIcon_ID(const std::string& itemID) const {
  const ItemInfo* item = game().master.getItemInfo(itemID);
  return item ? GetItemIcon(item->filePath) : Sprite();
}

// An index beyond the size set by CreateItemIconTex() is ignored and the sprite dropped. A new
// call of CreateItemIconTex() empties the whole list, so it must come before the filling.
void UITexutreSet::SetItemIconSprite(int idx, Sprite sp) {
  if (idx >= 0 && static_cast<std::size_t>(idx) < downloaded_.size()) downloaded_[idx] = std::move(sp);
}

Sprite UITexutreSet::GetCostIcon(COSTICONTYPE type) const {
  static constexpr const char* names[] = {"icon_dia", "icon_money", "icon_tradecoin"};
  return type >= 0 && type < COST_KIND_NUM ? find("uiheader", names[type]) : Sprite();
}

// --- portals and ranks

Sprite UITexutreSet::GetPortalIcon(const std::string& spriteName) const {
  return find("iconportal", spriteName);
}
Sprite UITexutreSet::GetPortalElement(const std::string& spriteName) const {
  return find("uiportal", spriteName);
}

Sprite UITexutreSet::GetUserOfficialFrame(int stype, bool isSmall) const {
  // Types 21 to 29 have frames of their own, 3 to 11; 11 to 20 share frame 2, and the rest use
  // frame 1. Type 25 in small gives 25 - 18 = 7, so pl_user_frm_07_s.
  const int number = stype >= 21 && stype <= 29 ? stype - 18 : stype >= 11 && stype <= 20 ? 2 : 1;
  return find("uiofficial", "pl_user_frm_" + twoDigits(number) + (isSmall ? "_s" : "_l"));
}

Sprite UITexutreSet::GetPortalPositionIcon(int stype) const {
  // Multiples of 3 have no icon, which leaves 22, 23, 25, 26, 28 and 29. Type 26 gives
  // icon_title_8.
  const bool known = stype >= 22 && stype <= 29 && stype % 3 != 0;
  return known ? find("uiportalinfo", "icon_title_" + std::to_string(stype - 18)) : Sprite();
}

Sprite UITexutreSet::GetCommonTexture(const std::string& spriteName) const {
  return find("uicommon", spriteName);
}
