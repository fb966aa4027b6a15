/*
 * Lays out one card for each stage in a horizontal scroll row and brings the row to rest on a
 * card. init builds the cards and scrolls to the first stage still to be fought; from then on
 * frame pulls a slow row to the nearest card and sets the size and opacity of the cards by
 * distance. place and setPlace translate between the content's offset and a position counted in
 * cards, which the other methods use. Both depend on elementWidth_, which init takes from the
 * cards.
 */
#include "game/portal/lobby/ChallengeBossListScroller.h"

#include "engine/text/Text.h"
#include "game/portal/boss/BossRow.h"
#include "game/ui/icons/CharacterBoxScript.h"

namespace Orvane {
namespace {

using Summary = Net::Api::PortalBattleData::PortalBossSummary;

constexpr float m_limitMagnitude = 20;  // below this speed the row snaps to a card
// Scale of each card that is one card or more from the middle.
constexpr float smallest = 0.8f;
// Distances from the middle, in cards; between them, cards fade out.
constexpr float seenWhole = 1.8f, seenAtAll = 2.7f;

// The card of one stage.
class ChallengeBossListElement : public Component {
 public:
  enum BOSS_TYPE { NORMAL, OWNER, ENDLESS };
  Ref<Object> m_mainItem, m_nextArrow, m_iconParent, m_clearIcon, m_randomIcon, m_infinity, m_ownerMark;
  std::vector<Ref<Object>> m_typeFrames;  // by type
  Ref<Text> m_stageNo;
  FIELDS(m_mainItem, m_nextArrow, m_iconParent, m_clearIcon, m_randomIcon, m_infinity, m_ownerMark,
         m_typeFrames, m_stageNo)

  void SetBossData(const Summary& stage, bool selected) {
    // The endless flag outranks the boss type, so an endless stage with a guardian gets no owner
    // mark.
    const BOSS_TYPE type = stage.endless_flag                                                  ? ENDLESS
                           : stage.boss_type == Net::Api::PortalBattleData::BossType::Guardian ? OWNER
                                                                                               : NORMAL;
    m_stageNo->text = std::to_string(stage.stage_num);
    SetFrameType(type);
    m_clearIcon->setActive(stage.finished);
    // The random icon stands in whenever there is no cell: for an endless stage, or when
    // showBossIcon returns null.
    CharacterBoxScript* cell = type == ENDLESS ? nullptr : showBossIcon(*m_iconParent, stage.enemy_id);
    m_randomIcon->setActive(!cell);
    if (cell) cell->SetBlackEffect(!selected);
  }

  void SetFrameType(BOSS_TYPE type) {
    // The type is used as an index, so the prefab must list its frames in the order NORMAL, OWNER,
    // ENDLESS.
    for (std::size_t i = 0; i < m_typeFrames.size(); ++i) m_typeFrames[i]->setActive(i == type);
    m_ownerMark->setActive(type == OWNER);
    m_infinity->setActive(type == ENDLESS);
    m_stageNo->object().setActive(type != ENDLESS);
    m_nextArrow->setActive(type != ENDLESS);
  }

  // Cards get smaller and fainter with their distance from the middle.
  void SetFrameSize(float way) {
    // The scale is 1 in the middle, 0.9 at half a card and 0.8 from one card on.
    m_mainItem->setScale(std::max(smallest, 1 - (1 - smallest) * way));
    // Opacity is 1 up to a distance of 1.8 cards, 0.5 at 2.25 and 0 from 2.7 on.
    object().get<CanvasGroup>().alpha = std::clamp((seenAtAll - way) / (seenAtAll - seenWhole), 0.f, 1.f);
  }
};

}  // namespace

COMPONENT(ChallengeBossListElement)
COMPONENT(ChallengeBossListScroller)

void ChallengeBossListScroller::init(const std::vector<Summary>& boss_list) {
  Object& content = *m_scroll->content;
  // Half the row's width is left free at both ends, so that the first and the last card can reach
  // the middle too.
  const float margin = object().size().x / 2;
  std::optional<float> current;
  for (const Summary& stage : boss_list) {
    auto& card = m_elementPrefab.instantiate<ChallengeBossListElement>(&content);
    const auto index = static_cast<float>(elements_.size());
    // Picks the first stage that is unfinished or endless; an endless one qualifies even when
    // finished. The other cards are darkened.
    const bool selected = !current && (!stage.finished || stage.endless_flag);
    if (selected) current = index;
    card.SetBossData(stage, selected);
    elementWidth_ = card.object().size().x;
    // In a row 600 wide with cards of 200, card 2 stands at 300 + 400 = 700. setPlace(2) moves the
    // content to -400, which puts that card at 300, the middle.
    card.object().setAnchoredPosition({margin + index * elementWidth_, 0});
    content.setSize({2 * margin + index * elementWidth_, content.size().y});
    elements_.push_back(card.object());
  }
  // When all stages are finished and none is endless, the row starts at the first card.
  setPlace(current.value_or(0));
}

void ChallengeBossListScroller::setIndex(int index) {
  // An index without a card is ignored, so set4 does nothing in a row of three.
  if (index < 0 || index >= std::ssize(elements_)) return;
  // Remaining speed would carry the row away from the new place.
  m_scroll->stopMovement();
  setPlace(static_cast<float>(index));
}

float ChallengeBossListScroller::place() const {
  // The content moves left as the place grows, hence the sign: -400 with cards of 200 is place 2.
  // Needs at least one card, because the width is 0 before that.
  return -m_scroll->content->anchoredPosition().x / elementWidth_;
}

void ChallengeBossListScroller::setPlace(float place) {
  m_scroll->content->setAnchoredPosition({-place * elementWidth_, 0});
}

int ChallengeBossListScroller::checkIndex() const {
  // The row can be pulled past its ends, so a place of -0.6 rounds to -1 and is brought back to 0.
  // Needs at least one card, or the upper bound would lie below the lower one.
  return std::clamp(static_cast<int>(std::lround(place())), 0, static_cast<int>(elements_.size()) - 1);
}

void ChallengeBossListScroller::frame() {
  if (elements_.empty()) return;
  if (!m_scroll->dragging() && m_scroll->velocity.length() < m_limitMagnitude) {
    m_scroll->stopMovement();
    // Each frame covers 35% of the remaining way: 0.4 cards shrink to 0.26, then 0.169. The last
    // hundredth is taken in one step, so that the row lands exactly on the card.
    const float way = static_cast<float>(checkIndex()) - place();
    setPlace(place() + (std::abs(way) < 0.01f ? way : way * 0.35f));
  }
  for (std::size_t i = 0; i < elements_.size(); ++i)
    elements_[i]->get<ChallengeBossListElement>().SetFrameSize(std::abs(static_cast<float>(i) - place()));
}

}  // namespace Orvane
