/*
 * Fills one row for each enabled team member with its levels, missing experience and figure, and
 * animates the rows into and out of the window. initialize pairs the members with the server's
 * result rows and requests the figures, and isReady holds until these requests are answered. show
 * then opens the window, counts up the experience, slides the rows in and puts badges on the
 * members that have grown; close slides the rows out on the other side.
 */
#include "engine/draw/Image.h"
#include "game/actor/ActorDetector.h"
#include "game/battle/BattleManager.h"
#include "game/battle_view/result/BattleResultMonsterLevelUp.h"
#include "game/battle_view/result/ResultPage.h"
#include "game/core/GameManager.h"

namespace Orvane {
namespace {

using MonsterParam = Net::Api::MonsterData::GetExp;

// One row of the page: a member of the team, or an empty place.
class DeckMemberParameter : public Component {
 public:
  Ref<Object> m_onObject, m_offObject, m_monsterObject, m_badgePoint;
  std::vector<Ref<Object>> m_arrows;
  Ref<Text> m_name, m_needExp, m_currentLevel, m_nowLevel, m_diffLevel;
  FIELDS(m_onObject, m_offObject, m_monsterObject, m_arrows, m_name, m_needExp, m_currentLevel, m_nowLevel,
         m_diffLevel, m_badgePoint)

  bool hasGrown = false;

  // Switches the row from its empty look to its filled one. hasGrown is kept because show needs it
  // later for the badges.
  void setParameter(const MonsterInfo& monster, const MonsterParam& row) {
    m_onObject->setActive(true);
    m_offObject->setActive(false);
    m_name->text = monster.name;
    m_currentLevel->text = std::to_string(row.level_before);
    m_nowLevel->text = std::to_string(row.level_after);
    hasGrown = row.level_after > row.level_before;
    if (hasGrown)
      m_diffLevel->text = "(+" + std::to_string(row.level_after - row.level_before) + ")";
    else
      keepQuiet();

    // Looked up with the level after the battle, so the text counts towards the next one. With 500
    // in the table and 420 gained so far, 80 are missing. A missing table row is shown like the
    // highest level.
    const auto* level = game().master.getMonsterLevelup(monster.growType, monster.rare, row.level_after);
    m_needExp->text = !level || row.level_after >= monster.levelMax
                          ? "レベルが最大です"
                          : "次のレベルアップまであと<color=#ffc000>" +
                                std::to_string(level->exp - row.exp_after) + "</color>";
  }

 private:
  // For a member without a new level: the level loses its highlight and the arrows turn faint,
  // though they keep blinking.
  void keepQuiet() {
    m_nowLevel->color = {};
    for (const Ref<Object> arrow : m_arrows) arrow->get<Image>().color = Color().withAlpha(0.4f);
  }

 protected:
  void frame() override {
    // Moves on twice a second: with three arrows, time 2.5 gives 5 % 3, the last one. The list
    // must not be empty, as the remainder divides by its size.
    const auto lit = static_cast<std::size_t>(world().time() * 2) % m_arrows.size();
    for (std::size_t i = 0; i < m_arrows.size(); ++i) m_arrows[i]->setActive(i == lit);
  }
};

// The first page after a battle on the map or in a nest: what each member has gained.
class DeckResultView : public ResultPage {
 public:
  Ref<Object> m_window;
  Ref<Text> m_grow;
  std::vector<Ref<DeckMemberParameter>> m_deckMemberParams;
  FIELDS(m_window, m_grow, m_deckMemberParams)

  void initialize(const ResultViewState& state) override {
    const UserGameInfo& user = *game().user;
    const auto team = game().battle->team();
    // A member keeps its place in the team, so disabled or unknown members leave a gap instead of
    // moving the others up. The page needs a row for every filled place, or at() throws.
    for (std::size_t place = 0; team && place < team->member.size(); ++place) {
      const DeckMember& member = team->member[place];
      if (const auto monster = user.userMonsterInfo.getMonsterInfo(member.m_monsterKey);
          monster && member.m_enable)
        createDeckMonster(*m_deckMemberParams.at(place), *monster, rowOf(*monster, state));
    }
    // Share 0 puts the rows one window width to the right, out of view before show runs.
    slide(0, 1, 0, Ease::linear);
  }

  bool isReady() const override { return awaitedFigures_ == 0; }

  Step<> show() override {
    co_await openWindow(m_window);
    co_await pause(0.3f);
    co_await countUp(m_grow, expGet_);
    // The time runs linearly here because slide eases every row by itself.
    co_await animate(slideTime, Ease::linear, [this](float share) { slide(share, 1, 0, Ease::outCubic); });
    for (const Ref<DeckMemberParameter> member : m_deckMemberParams)
      if (member->hasGrown) BattleResultMonsterLevelUp::Create(*member->m_badgePoint, "UIFront", 2);
  }

  // Rows leave to the left, from 0 to -1, and the window closes after they are gone.
  Step<> close() override {
    co_await tween(object(), 0, 1, slideTime, [this](float share) { slide(share, 0, -1, Ease::inCubic); });
    co_await closeWindow(*m_window);
    co_await seconds(0.1);
  }

 private:
  // Enough for five rows: the fifth starts after 0.25 seconds and still has a full beat to arrive.
  static constexpr float stagger = 0.05f, slideTime = 5 * stagger + beat;

  static MonsterParam rowOf(const MonsterInfo& monster, const ResultViewState& state) {
    const auto found = std::ranges::find(state.monsterParams, monster.actorGuid, &MonsterParam::monster_uuid);
    // A member missing from the server's rows is shown with its present level and experience, and
    // so without growth.
    if (found != state.monsterParams.end()) return *found;
    MonsterParam unchanged;
    unchanged.level_before = unchanged.level_after = monster.level;
    unchanged.exp_after = monster.exp;
    return unchanged;
  }

  void createDeckMonster(DeckMemberParameter& place, const MonsterInfo& monster, const MonsterParam& row) {
    place.setParameter(monster, row);
    // The page shows a single number, the largest gain in the team.
    expGet_ = std::max(expGet_, row.exp_get);
    // Counted before the request and taken back even when no figure comes, so a failed load cannot
    // keep the page waiting.
    ++awaitedFigures_;
    const auto arrived = [this, holder = place.m_monsterObject](Object* figure) {
      --awaitedFigures_;
      if (figure) fit(*holder, *figure);
    };
    game().createMonsterActorObject(place.m_monsterObject.get(), monster, 0, 0, MONSTERTYPE::UI,
                                    whileAlive(arrived), MOTION::IDLE);
  }

  // Scales a figure, so that small and large monsters fit into rows of the same height.
  static void fit(Object& holder, const Object& figure) {
    const Vec2 size = figure.size() * figure.scale();
    // The tightest limit wins: a figure of 200 by 260 gives 0.65 for the width and 0.4 for the
    // height, so 0.4. Small figures stop at 0.6.
    holder.setScale(std::min({0.6f, 104 / size.y, 130 / size.x}));
  }

  // Moves the rows, one after the other. `from` and `to` are multiples of the window's width.
  void slide(float share, float from, float to, Ease ease) {
    float delay = 0;
    for (const Ref<DeckMemberParameter> member : m_deckMemberParams) {
      delay += stagger;
      // Each row starts 0.05 seconds after the one above and moves for one beat. At share 1 rows
      // jump to their goal, so extra rows arrive as well.
      const float moved =
          share >= 1 ? 1 : eased(ease, std::clamp((share * slideTime - delay) / beat, 0.f, 1.f));
      Object& row = member->object();
      row.setLocalPosition({(from + (to - from) * moved) * m_window->size().x, row.localPosition().y});
    }
  }

  int awaitedFigures_ = 0, expGet_ = 0;
};

}  // namespace

COMPONENT(DeckMemberParameter)
COMPONENT(DeckResultView)

}  // namespace Orvane
