/*
 * Shows a monster's book entry as two cards, profile and skills, of which one is visible at a
 * time. LoadBookMonster() replaces the normal details, fills both cards and listens for flicks. A
 * flick slides to the other card, while StateChangeEvent() swaps them at once; both keep the
 * current card in bookState_ and wait for a running slide.
 */
#include "game/monster/detail/UIMonsterDetailBook.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/monster/detail/UIMonsterDetail.h"
#include "game/ui/texts/Wording.h"
#include "game/ui/widgets/FlickGesture.h"

namespace Orvane {

COMPONENT(UIMonsterDetailBook)

namespace {
constexpr float animation_time = 0.25f, pageWidth = 540;
}

void UIMonsterDetailBook::LoadBookMonster(const std::string& monsterId) {
  m_detailObject->setActive(false);
  m_bookObject->setActive(true);
  listenToFlicks();
  const MonsterInfo* monster = game().master.getMonsterInfo(monsterId);
  if (!monster) return;
  m_profile_desc->text = withLineBreaks(monster->Desc);
  if (const MasterActiveSkillInfo* skill = game().master.getActiveSkillInfo(monster->activeSkillID)) {
    m_skillName->text = skill->name;
    m_skillDescription->text = skill->desc;
    m_skillLevel->text = std::to_string(game().master.getActiveSkillMAXLevel(skill->skillID));
  }
  object().get<UIMonsterDetail>().addPassiveSkills(*monster, *m_passiveSkillContent);
}

void UIMonsterDetailBook::listenToFlicks() {
  using Direction = FlickGesture::GestureDirection;
  FlickGesture& gesture = object().add<FlickGesture>();
  gesture.SetTouchRectArea(*m_TouchArea);
  gesture.SetIgnoreTouchRectArea(*m_passiveSkillContent->parent());  // the row of skills scrolls by itself
  gesture.SetOnFlickEvent([this](const FlickGesture::GestureInfo& flick) {
    // A flick to the left brings the next card in from the right. Upward and downward flicks are
    // ignored.
    if (flick.direction == Direction::LEFT || flick.direction == Direction::RIGHT)
      StateChangeAnimationEvent(flick.direction == Direction::LEFT);
  });
}

void UIMonsterDetailBook::StateChangeAnimationEvent(bool next) {
  if (slide_.running() || blockingGroup(object())) return;
  playSE(tapSound);
  Object& leaving = card(bookState_);
  // With two cards, both directions lead to the same one; only the side it comes from differs.
  bookState_ = bookState_ == PROFILE ? SKILL : PROFILE;
  Object& coming = card(bookState_);
  // For `next`, a quarter of the way puts the leaving card at -135 and the coming one at 405, so
  // they stay one page width apart.
  const auto place = [&leaving, &coming, way = next ? pageWidth : -pageWidth](float t) {
    leaving.setLocalPosition({-way * t, leaving.localPosition().y});
    coming.setLocalPosition({way * (1 - t), coming.localPosition().y});
  };
  // Places the coming card outside the page before it becomes visible, so it does not flash up at
  // its old position.
  place(0);
  coming.setActive(true);
  slide_ = tween(*m_bookObject, 0, 1, animation_time, place).then([&leaving] { leaving.setActive(false); });
}

void UIMonsterDetailBook::StateChangeEvent() {
  if (slide_.running()) return;
  card(bookState_).setActive(false);
  bookState_ = bookState_ == PROFILE ? SKILL : PROFILE;
  // An earlier slide may have left this card one page width to the side.
  card(bookState_).setLocalPosition({0, card(bookState_).localPosition().y});
  card(bookState_).setActive(true);
}

}  // namespace Orvane
