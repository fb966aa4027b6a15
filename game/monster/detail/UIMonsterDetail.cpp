/*
 * Builds the page of one monster and leads back to whoever opened it. Create() makes the page, one
 * of the load calls fills it through show(), and SetCallType() stores the caller and its
 * callbacks; started() then reads these to set up the footer and the introduction of a new
 * monster. Stage and figure arrive later through callbacks. Leaving goes through close(), which
 * runs the caller's action after the fade, and destroyed() undoes what reaches beyond the page.
 */
#include "game/monster/detail/UIMonsterDetail.h"

#include "engine/skeleton/Skeleton.h"
#include "game/actor/ActorDetector.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/monster/detail/MonsterStage.h"
#include "game/monster/detail/MonsterStatus.h"
#include "game/monster/detail/UIMonsterDetailBanner.h"
#include "game/monster/detail/UIMonsterDetailBook.h"
#include "game/monster/passive/PassiveSkillIcons.h"
#include "game/monster/team/MonsterDeckFormation.h"
#include "game/ui/icons/CharacterBoxScript.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/navigation/UIFade.h"
#include "game/ui/navigation/UIPageFooter.h"

namespace Orvane {

COMPONENT(UIMonsterDetail)

namespace {

constexpr float actor_scale = 1.9f;                  // smaller when the figure would not fit
constexpr Color m_setcolor{0.25f, 0.25f, 0.25f, 1};  // for a monster that the player has not met

Object* detailPoint(std::string_view name) {
  for (Object* point : world().allTagged("Detail"))
    if (point->name == name) return point;
  return nullptr;
}

}  // namespace

UIMonsterDetail* UIMonsterDetail::Create(Object*, int fadetype) {
  Object* front = detailPoint("DetailFrontPoint");
  // Both points are checked here because started() uses the back point without a check of its own.
  if (!front || !detailPoint("DetailBackPoint")) return nullptr;
  auto& page = Template("Prefabs/UI/Monster/N_UIMonsterDetail").instantiate<UIMonsterDetail>(front);
  page.object().get<UIController>().m_fadeType = fadetype;
  return &page;
}

// --- what the page shows

void UIMonsterDetail::LoadMonster(const MonsterInfo& info, State state) {
  state_ = state;
  load(info, true);
}

void UIMonsterDetail::LoadMonster(const std::string& monsterId, State state) {
  state_ = state;
  // For an unknown id the page stays unfilled and monsterID_ stays empty, which started() checks
  // before it adds a badge.
  if (const MonsterInfo* monster = game().master.getMonsterInfo(monsterId)) load(*monster, false);
}

void UIMonsterDetail::load(const MonsterInfo& monster, bool owned) {
  // A kind from the master tables is also shown in full colour. `owned` only decides whether the
  // skill shows the monster's own level or level 1.
  show(monster, true);
  MonsterStatus& status = *object().findInChildren<MonsterStatus>(true);
  status.show(monster, owned);
  addPassiveSkills(monster, *status.m_PassiveSkillContent);
}

void UIMonsterDetail::LoadBookMonster(const std::string& monsterId) {
  state_ = MonsterBoxManager::MonsterBook;
  UIMonsterDetailBook& book = object().get<UIMonsterDetailBook>();
  book.LoadBookMonster(monsterId);
  const MonsterInfo* monster = game().master.getMonsterInfo(monsterId);
  if (!monster) return;
  // The player knows a monster if the book has a record of it.
  const bool known = game().user->userMonsterBookInfo.getMonsterBook(monsterId);
  show(*monster, known);
  book.SetAvailable(known);
}

void UIMonsterDetail::show(const MonsterInfo& monster, bool known) {
  monsterID_ = monster.id;
  object().findInChildren<UIMonsterDetailBanner>(true)->LoadBanners(monster.id);
  // For an unmet monster the stage is the one without an element, so the background does not tell
  // its element.
  CreateStage(known ? monster.attribute : ACTOR_ATTRIBUTE::NONE);
  m_name->text = monster.name;
  const MasterRaceInfo* race = game().master.getRaceInfo(monster.race);
  m_race->text = race ? race->name : "";
  m_rarity->sprite = game().GetTextureSet().GetRarityTextue(monster.rare);
  m_rarity->setNativeSize();
  m_rarity->object().setActive(static_cast<bool>(m_rarity->sprite));

  monsterIconParent->destroyChildren();
  CharacterBoxScript& cell = CharacterBoxScript::Create(monsterIconParent.get());
  cell.object().name = "MonsterIcon";
  cell.SetInit("", monster, known, MonsterBoxManager::None, false);
  cell.TextSet("", false);
  cell.SetBlackEffect(!known, CharacterBoxScript::BOOK);
  cell.takeNoTouches();

  // Takes away the figure of an earlier call, so that two never stand on the same point.
  if (figure_) figure_->destroy();
  // GetComplete() scales figure_, which is assigned only when the call below returns, so this has
  // to run after that. Without a skeleton, neither scale nor colour is set.
  const auto arrived = [this, known](Object* skeleton) {
    if (skeleton) GetComplete(*skeleton, known);
  };
  figure_ = game().createMonsterActorObject(m_figurePoint.get(), monster, 0, 0, MONSTERTYPE::UI, arrived,
                                            MOTION::APPEAR);
}

void UIMonsterDetail::CreateStage(ACTOR_ATTRIBUTE element) {
  // The page may be gone before the prefab is loaded, hence whileAlive(). The old stage stays
  // visible until then and is removed even if the load brings no prefab.
  LoadManager::loadAsync("ui/ui", "bg_animation", "", AssetType::Prefab,
                         whileAlive([this, element](LoadState& state) {
                           m_backPanel->destroyChildren();
                           if (state.m_prefab)
                             state.m_prefab.instantiate<MonsterStage>(m_backPanel.get()).setElement(element);
                         }));
}

void UIMonsterDetail::GetComplete(Object& skeleton, bool known) {
  const Vec2 room = m_figurePoint->size(), size = skeleton.size() * skeleton.scale();
  // The tightest of the three limits wins. In a room of 500 by 600, a skeleton of 250 by 400
  // allows 2 across and 1.5 upwards, so the scale is 1.5.
  figure_->baseScale = std::min({actor_scale, room.x / size.x, room.y / size.y});
  if (!known) skeleton.get<Skeleton>().color = m_setcolor;
}

// A touch makes the monster play its damage animation.
bool UIMonsterDetail::pointerDown(const PointerEvent& event) {
  if (event.target != Ref<Object>(m_backPanel) || !figure_ || !figure_->contains(event.position))
    return false;
  // A touch during the damage animation does not start it again, but still counts as handled.
  if (figure_->skeletonAnimation()->current() != OrvaneCommon::MonsterAnim_Damage)
    figure_->setMotion(MOTION::DAMAGE, {}, true);
  return true;
}

void UIMonsterDetail::addPassiveSkills(const MonsterInfo& monster, Object& row) {
  // The row may belong to the status cards or to the book, which calls this with its own row.
  row.destroyChildren();
  const auto* stages = game().master.getPassiveSkillInfo(monster.passiveSkillID);
  if (!stages) return;
  Detail_PassiveSkillIcon* icon = nullptr;
  for (const MasterPassiveSkillInfo& stage : *stages) {
    const MasterPassiveSkillStateInfo* effect = game().master.getPassiveSkillStateInfo(stage.skillEffectID);
    // A stage without an effect in the tables gets no icon.
    if (!effect) continue;
    icon = &Template("Prefabs/UI/Monster/Icon_LvSkill").instantiate<Detail_PassiveSkillIcon>(&row);
    icon->m_LearnLv = stage.level;
    icon->m_getLv->text = "Lv." + std::to_string(stage.level);
    icon->SetPassiveDescription(*effect, monster);
    icon->SetButtonCallBack(std::bind_front(&UIMonsterDetail::ShowPassiveSkillDescription, this),
                            [this] { HidePassiveSkillDescription(); });
  }
  // `icon` is the last one made, which need not be the last stage of the table. No icon follows
  // it, so its arrow is hidden.
  if (icon) icon->VisbleNextArrow(false);
}

// Shows the description above the finger, but within the sides of the page.
void UIMonsterDetail::ShowPassiveSkillDescription(const MasterPassiveSkillStateInfo& info, int lv,
                                                  Vec2 worldpos) {
  Object& popup = *m_passiveSkillDescription;
  const PassiveSkillDescription& texts = popup.get<PassiveSkillDescription>();
  texts.m_name->text = info.name;
  texts.m_Learn->text = "習得Lv." + std::to_string(lv);
  texts.m_Desc->text = info.desc;
  popup.setActive(true);
  popup.setWorldPosition(worldpos);
  // With a page 540 wide and a popup 300 wide, `reach` is 115, so a finger at 200 puts the popup
  // at 115. The popup has to be at least 10 narrower than the page, since std::clamp needs a lower
  // bound that is not above the upper one.
  const float reach = (object().size().x - popup.size().x) / 2 - 5;
  // Setting the world position first turns the finger's place into local coordinates, which are
  // then limited and raised by 140.
  popup.setLocalPosition({std::clamp(popup.localPosition().x, -reach, reach), popup.localPosition().y + 140});
}

// --- who has opened the page, and where it leads

void UIMonsterDetail::SetCallType(CALLER_TYPE type, bool new_flag, Callback callback,
                                  Callback callback_return) {
  // Nothing happens here yet. started() and setUpFooter() read the type and the flag once, so this
  // has to be called before the page starts.
  callerType_ = type;
  isNew_ = new_flag;
  onNext_ = std::move(callback);
  onReturn_ = std::move(callback_return);
}

void UIMonsterDetail::SetKeepDeckData(int num, std::vector<DeckInfo> list, int page) {
  kept_ = KeptDecks{std::move(list), num, page};
}

void UIMonsterDetail::started() {
  setUpFooter();
  if (callerType_ == BATTLE_RESULT) {  // covers the battle behind the page at once
    _DetailBackGround->setParent(detailPoint("DetailBackPoint"));
    _DetailBackGround->setActive(true);
  }
  if (!isNew_) return;
  after(*m_getNew, 0.5f, [this] { DelayGetNewAnimation(); });
  // The first gacha leaves no badge, and without a loaded monster there is no id to mark.
  if (callerType_ == INITGACHA || monsterID_.empty()) return;
  MenuBadgeInfo::addNewMosnterID(monsterID_);
  if (game().footerMenu) game().footerMenu->updateBadge(false);
}

void UIMonsterDetail::setUpFooter() {
  footer_ = UIPageFooter::Create(object());
  // These two leave by the return button; the other callers get one extra button that runs next().
  if (callerType_ == NORMAL || callerType_ == BOOK)
    return footer_->SetReturnEvent([this] { BackButtonEvent(); });
  footer_->SetEnableReturnButton(false);
  footer_->SetVisbleReturnButton(false);
  footer_->SetExtraEvent1([this] { next(); });
  // Returns before setQuiet(), so the music keeps its volume for this caller.
  if (callerType_ == GACHA_RESULTT) return footer_->SetExtraLabel1(UIPageFooter::CLOSE);
  footer_->SetExtraLabel1(UIPageFooter::NEXT);
  footer_->SetExtra1SE("SE-5FIELD_TAP");
  setQuiet(true);
}

void UIMonsterDetail::DelayGetNewAnimation() {
  m_getNew->setActive(true);
  Skeleton& mark = m_getNew->get<Skeleton>();
  mark.play("new", false);
  mark.queue("newloop", true);
  // The figure may still be loading after the delay; then only the mark is animated.
  if (figure_ && figure_->skeletonAnimation()) {  // the monster's greeting
    figure_->skeletonAnimation()->play(OrvaneCommon::MonsterAnim_Start, false);
    figure_->skeletonAnimation()->queue(OrvaneCommon::MonsterAnim_Idle, true);
  }
}

void UIMonsterDetail::next() {
  // The music is restored before the caller's action runs. The exchange empties onNext_, so a
  // second press cannot run the action twice.
  const auto goOn = [this] {
    setQuiet(false);
    if (const Callback action = std::exchange(onNext_, {})) action();
  };
  switch (callerType_) {
    case INITGACHA:
      footer_->m_extraButton1->object().setActive(false);
      return goOn();
    case GACHA_RESULTT:
      return close(goOn);
    case BATTLE_RESULT:
      // Blocks further input while the curtain closes; the page itself fades only after that. If
      // no curtain can be made, it fades at once.
      object().get<CanvasGroup>().interactable = false;
      curtain_ = UIFade::create();
      return curtain_ ? curtain_->startFadeOut(whileAlive([this, goOn] { close(goOn); })) : close(goOn);
    default:
      return close([goOn] {
        SoundManager::Instance()->StopSE();
        goOn();
      });
  }
}

void UIMonsterDetail::BackButtonEvent() {
  if (object().get<UIController>().state() != UIController::WAIT) return;
  close(onReturn_);
  // A return callback takes precedence. Only without one does a page opened from the formation
  // screen go back there by itself.
  if (onReturn_ || state_ != MonsterBoxManager::DeckChengeCollect) return;
  // Holds its own copy of the teams, because the new screen may be ready only after this page is
  // gone.
  const auto handBack = [kept = kept_](Object& screen) {
    if (!kept) return;
    MonsterDeckFormation& formation = screen.get<MonsterDeckFormation>();
    formation.SetList(kept->list, kept->page);
    formation.SetEditDeckIndex(kept->selected);
  };
  game().setUITransition(MENUTYPE::MONSTERDECKEDIT, handBack, true);
}

void UIMonsterDetail::close(Callback then) {
  UIController& screen = object().get<UIController>();
  // The end action is set before the fade starts, so that it is in place whenever the fade ends.
  screen.setFadeOutEnd([then = std::move(then)](UIController&) {
    if (then) then();
  });
  screen.startFadeOut();
}

// The page always takes the back key, so that nothing behind it reacts.
bool UIMonsterDetail::backPressed() {
  if (footer_ && footer_->m_backButton->usable()) footer_->m_backButton->press();
  return true;
}

// Lowers the music while a new monster is introduced.
void UIMonsterDetail::setQuiet(bool quiet) {
  // Does nothing if the state is unchanged, so the music is not lowered twice and destroyed() can
  // call this at any time.
  if (std::exchange(quiet_, quiet) == quiet) return;
  SoundManager& sounds = *SoundManager::Instance();
  quiet ? sounds.BgmVolumeEffect(sounds.BgmVolume() * 0.5f) : sounds.BgmVolumeEffectEnd();
}

void UIMonsterDetail::destroyed() {
  setQuiet(false);
  // started() may have moved the background out of the page, so it would not disappear together
  // with it. The curtain is likewise removed separately.
  if (_DetailBackGround) _DetailBackGround->destroy();
  if (curtain_) UIFade::destroy(curtain_.get());
}

}  // namespace Orvane
