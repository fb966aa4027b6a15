/*
 * Fills a member's icon from its battle data, then plays its gauge, animations and jump on
 * request. SetInit comes first: it stores the element's name, from which the gauge's animation
 * names are built, and the maximum by which UpdateSkillGage divides. The member's picture arrives
 * later, when its load is done.
 */
#include "game/battle_view/hud/BattleMonsterIcon.h"

#include "engine/draw/Sheets.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/ui/icons/UITexutreSet.h"

namespace Orvane {

COMPONENT(BattleMonsterIcon)

void BattleMonsterIcon::SetInit(const BattleMonsterData& data) {
  static constexpr const char* elements[] = {"LIGHT", "FIRE", "COLD", "WIND", "LIGHT", "DARK"};
  const char* const pictures = "Textures/UI/Battle/NewLayout/charactericon";
  // Attributes outside 0 to 5 are pulled to the nearest end, which keeps the index inside the
  // table. Attribute 0 shares the name and pictures of 1: LIGHT, bar_elemental_001 and
  // pl_chr2_base_01.
  const int attribute = std::clamp(static_cast<int>(data.attribute()), 0, 5);
  const std::string number = std::to_string(std::max(attribute, 1));
  element_ = elements[attribute];
  maxSkillGagePoint_ = data.maxSkillGage;
  _ElementImage->sprite = game().GetTextureSet().GetCharAtrrImg(attribute);
  _ElementImage->setEnabled(static_cast<bool>(_ElementImage->sprite));
  _BarImage->sprite = findSprite(pictures, "bar_elemental_00" + number);
  _BackGroundImage->sprite = findSprite(pictures, "pl_chr2_base_0" + number);

  const MonsterObjectInfo* look = game().master.getMonsterObject(data.info.objid);
  if (!look) return;
  LoadManager::loadAsync(look->thumAssetBundleName, look->thumSAssetName(), look->thumSPathName(),
                         AssetType::Prefab, whileAlive([this](const LoadState& load) {
                           if (load.m_prefab)
                             load.m_prefab.instantiate(_MonsterPoint.get()).setSize(_MonsterPoint->size());
                         }));
}

void BattleMonsterIcon::UpdateSkillGage(float now, bool isMax) {
  // The mask covers what is missing: 30 of 120 points give 1 - 0.25 = 0.75. A maximum of 0 covers
  // the whole gauge unless isMax is set.
  _SkillGageMask->amount = isMax ? 0 : maxSkillGagePoint_ > 0 ? 1 - now / maxSkillGagePoint_ : 1;
}

void BattleMonsterIcon::SkeletonAnimationStart(AnimType type) {
  switch (type) {
    case AnimType::Come:
      return _DeckComeEffect->play(OrvaneCommon::Anim_Default, false);
    case AnimType::Damage:
      return _DeckComeEffect->play("deck_damage_effect", false);
    case AnimType::SkillStart:
      // Repeated calls return here, so the start animation does not begin again until SkillTap has
      // cleared the flag.
      if (std::exchange(isEffectPlaying_, true)) return;
      _SkillGageEffect->play("deckskilleffect_start_" + element_, false);
      return _SkillGageEffect->queue("deckskilleffect_loop_" + element_, true);
    case AnimType::SKillLoop:
      return _SkillGageEffect->play("deckskilleffect_loop_" + element_, false);
    case AnimType::SkillTap:
      isEffectPlaying_ = false;
      return _SkillGageEffect->play("deckskilleffect_tap_" + element_, false);
  }
}

void BattleMonsterIcon::lunge() {
  // A jump still under way is stopped, or two tweens would set the position at once.
  cancelTweens(*_Face);
  tween(*_Face, 14, 0, 0.25f, [this](float y) { _Face->setAnchoredPosition({0, y}); }).ease(Ease::inQuad);
}

void BattleMonsterIcon::pointerEntered(const PointerEvent&) {
  if (onTouch) onTouch();
}

}  // namespace Orvane
