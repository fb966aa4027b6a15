/*
 * Shows the player's teams one at a time and edits them directly in the player's data; isChanged_
 * remembers whether leaving has to send them. load() fetches monsters and teams, InitDeckInfo()
 * builds the controls, and InitDeckMemberParam() redraws what depends on deckIndex_, at the start
 * and after each turn. Actions of the player ask isFree() first, and lock_ stays held while a
 * reply, a slide or a loading dialog is awaited. Slot taps and the back button leave through
 * saveAndGo().
 */
#include "game/monster/team/UITeamEdit.h"

#include "engine/draw/Sheets.h"
#include "game/actor/ActorDetector.h"
#include "game/audio_fx/SoundManager.h"
#include "game/battle_view/BattleEndConnect.h"
#include "game/core/AppManager.h"
#include "game/core/LoadManager.h"
#include "game/monster/passive/PassiveSkillBonusView.h"
#include "game/monster/team/BattleConfig.h"
#include "game/monster/team/MonsterDeckFormation.h"
#include "game/monster/team/TeamMembers.h"
#include "game/net/api/SaveDeck.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/widgets/FlickGesture.h"
#include "game/ui/widgets/PageMarker.h"

using namespace Orvane;
using Net::Api::send;
using Net::Api::UserData;

COMPONENT(UITeamEdit)

namespace {

constexpr float pageWidth = 540, slideSeconds = 0.25f, widestFigure = 240;

UserDeckInfo& teams() { return game().user->userDeckInfo; }
int teamCount() { return static_cast<int>(teams().deckList.size()); }

// Serves a failed load and a failed save alike: the player ends in the monster menu, not on this
// screen.
void giveUp(const AppManager::Response& failure) {
  AppManager::getInstance().checkError([] { game().setUITransition(MENUTYPE::MONSTERMENU); }, {}, &failure);
}

}  // namespace

void UITeamEdit::operations(Operations& list) {
  OPERATION(ChangeDeckInfo)
  OPERATION(battleSettingButtonEvent)
}

void UITeamEdit::SetSelectDeckIndex(int index) {
  // An index without a team is ignored, and the screen then opens with the main team.
  if (teams().getDeckInfo(index)) askedDeckIndex_ = index;
}

DeckInfo& UITeamEdit::team() const { return *teams().deckList.at(deckIndex_); }
bool UITeamEdit::isFree() const { return !object().get<CanvasGroup>().blocked(); }
void UITeamEdit::lock(const char* why) { lock_ = object().get<CanvasGroup>().lock(why); }

// --- opening

// Loads the teams. A reply without any team counts as a failure: the player would have no members. Reports of battles
// that still wait go first, because the server gives the experience to the members that a team has when they arrive.
Step<> UITeamEdit::load() {
  co_await sendKeptReports();
  game().updateUIHeader();
  const auto call = send<Net::Api::LoadDeck>(nullptr);
  co_await replyTo(call);
  const Net::Api::LoadDeckResponse& reply = call->GetResponse();
  if (!reply.success || reply.decks.empty()) co_return giveUp(reply);
  UserGameInfo& user = *game().user;
  // The monsters are replaced first, because the conversion of the teams below reads them.
  user.userMonsterInfo = UserData::convertMonsterInfoFromAPI(reply.monsters);
  user.userDeckInfo =
      UserData::convertDeckInfoFromAPI(reply.decks, user.userMonsterInfo, reply.selected_decks);
  InitDeckInfo();
}

void UITeamEdit::InitDeckInfo() {
  UIPageFooter& footer = *UIPageFooter::Create(object());
  footer.SetReturnEvent([this] { OnBackButton(); });
  footer.SetExtraEvent2([this] { ViewPassiveBonusParameter(); });
  footer.SetExtraLabel2(UIPageFooter::BONUS_CONFITMATION);
  Button& bonus = *footer.m_extraButton2;  // not gold, because it is not the main button
  bonus.object().get<Image>().sprite = sprite("Textures/UI/parts:button_sky");
  bonus.pressedSprite = sprite("Textures/UI/parts:button_sky_on");

  for (int i = 0; i < teamCount(); ++i) PageMarker::Create(*markers);
  for (const Ref<Object>& paging : {m_next, m_prev}) paging->setActive(teamCount() > 1);
  // The asked index was checked against the teams before the reload, so it is limited to the new
  // count: index 4 with 3 teams left shows team 2. The clamp needs at least one team, which is why
  // load() turns away a reply without teams.
  deckIndex_ = std::clamp(askedDeckIndex_.value_or(teams().selected_deck.mapbattle), 0, teamCount() - 1);
  InitDeckMemberParam();

  m_memberPlate->onTap([this](int slot) { TransitonEditDeckMember(slot); });
  m_selectMainTeam->onChanged.add([this](bool on) {
    // The main team can be replaced by choosing another one, but not switched off.
    if (!on) return;
    SoundManager::Instance()->PlaySE(SoundManager::TAP_OK);
    makeMainTeam();
  });
  using Direction = FlickGesture::GestureDirection;
  FlickGesture& gesture = object().add<FlickGesture>();
  gesture.SetTouchRectArea(*m_touchArea);
  gesture.SetOnFlickEvent([this](const FlickGesture::GestureInfo& flick) {
    // A flick to the right goes back to the previous team, one to the left goes on to the next.
    // Other directions do nothing.
    if (flick.direction == Direction::LEFT || flick.direction == Direction::RIGHT)
      ChangeDeckInfo(flick.direction == Direction::RIGHT);
  });
  object().get<UIController>().startFadeIn();
}

// --- one team

void UITeamEdit::InitDeckMemberParam() {
  m_memberParam->SetMemberParam(team());
  m_memberPlate->InitPlate(team());
  LoadFigureData();
  const bool main = deckIndex_ == teams().selected_deck.mapbattle;
  // Set silently, because a redraw is not a choice: the handler would play its sound and mark the
  // teams as changed.
  m_selectMainTeam->setSilently(main);
  m_selectMainTeam->interactable = !main;
  PageMarker::light(*markers, deckIndex_);
  m_termName->setSilently(teams().nameOf(deckIndex_));
}

void UITeamEdit::LoadFigureData() {
  // Shrinks wide figures but never enlarges small ones: a width of 480 gives 240 / 480 = 0.5, a
  // width of 120 would give 2 and is held at 1.
  const auto keepToItsPlace = [](Object* figure) {
    if (figure)
      figure->parent()->get<ActorDetector>().baseScale = std::min(1.f, widestFigure / figure->size().x);
  };
  for (std::size_t slot = 0; slot < m_figurePoints.size(); ++slot) {
    // Done for empty slots too, so that the previous team's figure disappears.
    m_figurePoints[slot]->destroyChildren();
    if (const auto monster = memberOf(team().member.at(slot)))
      game().createMonsterActorObject(m_figurePoints[slot].get(), *monster, 0, 0, MONSTERTYPE::UI,
                                      keepToItsPlace, MOTION::APPEAR);
  }
}

// Changes to the next or previous team. A copy of the old team slides out while the real objects slide in
// with the new team.
void UITeamEdit::ChangeDeckInfo(bool reverse) {
  if (teamCount() < 2 || !isFree()) return;
  lock("turning to another team");
  playSE(tapSound);
  // The name must be stored before deckIndex_ moves, or it would go to the next team. The copy is
  // also made before the redraw, while the objects still show the old team.
  SetDeckName();
  Object& leaving = m_paramObject->clone(m_paramObject->parent());
  leaving.setSiblingIndex(m_paramObject->siblingIndex());
  // Going back adds teamCount() - 1 instead of subtracting 1, so the sum never becomes negative.
  // With 5 teams, back from 0 gives 4 % 5 = 4, and on from 4 gives 5 % 5 = 0.
  deckIndex_ = (deckIndex_ + (reverse ? teamCount() - 1 : 1)) % teamCount();
  InitDeckMemberParam();
  // This screen knows the main team by mapbattle alone. Arriving at it sets the other two choices
  // to the same team and marks the teams as changed.
  if (deckIndex_ == teams().selected_deck.mapbattle) makeMainTeam();

  const float from = reverse ? -pageWidth : pageWidth;
  // Keeps the two exactly one page apart. Going on, the real objects move from 540 to 0 while the
  // copy moves from 0 to -540; going back, the signs are reversed.
  const auto place = [this, &leaving, from](float x) {
    m_paramObject->setLocalPosition({x, 0});
    leaving.setLocalPosition({x - from, 0});
  };
  place(from);
  tween(leaving, from, 0, slideSeconds, place).ease(Ease::outCubic).then([this, &leaving] {
    leaving.destroy();
    lock_.release();
  });
}

void UITeamEdit::SetDeckName() {
  m_termName->endEditing();
  const std::string name = m_termName->text();
  // The field was filled from nameOf(), so it is compared with that and not with deckname. An
  // untouched field then changes nothing.
  if (name == teams().nameOf(deckIndex_)) return;
  team().deckname = name;
  isChanged_ = true;
}

// Makes the current team the main team, which is used on the map, in nests and against portal bosses.
void UITeamEdit::makeMainTeam() {
  teams().selected_deck = {deckIndex_, deckIndex_, deckIndex_};
  m_selectMainTeam->interactable = false;
  isChanged_ = true;
}

// --- dialogs

void UITeamEdit::battleSettingButtonEvent() {
  if (!isFree()) return;
  lock("the battle settings");
  playSE(tapSound);
  LoadManager::loadAsync("ui/ui", "BattleConfig", "", AssetType::Prefab, whileAlive([this](LoadState& state) {
                           // Released even if nothing was loaded, or the screen would stay locked.
                           // An opened dialog brings its own lock.
                           lock_.release();
                           if (state.m_prefab) openBattleSettings(state.m_prefab);
                         }));
}

void UITeamEdit::openBattleSettings(const Template& body) {
  Dialog settings(UIDialog::LARGE);
  UIDialog* dialog =
      settings.head("バトル設定").body(body, true).close().locks(object().get<CanvasGroup>()).open();
  if (!dialog) return;
  BattleConfig& config = settings.openedBody()->get<BattleConfig>();
  config.Init(team());
  // team() is looked up when the callback runs. The dialog locks the screen, so deckIndex_ still
  // means the team that Init() received.
  config.SetCallBack(whileAlive([this](bool updateFlag, const DeckInfo& edited) {
    if (!updateFlag) return;
    team() = edited;
    isChanged_ = true;
  }));
  dialog->setOKButton(UIDialog::CALLBACK, [&config] { config.endCallEvent(); });
}

void UITeamEdit::ViewPassiveBonusParameter() {
  if (!isFree()) return;
  lock("the bonus check");
  PassiveSkillBonusView::open(whileAlive([this] { lock_.release(); }));
}

// --- leaving

void UITeamEdit::TransitonEditDeckMember(int slot) {
  if (!isFree()) return;
  playSE(tapSound);
  // The formation needs both numbers before its first frame, so they travel with the transition.
  run(saveAndGo(MENUTYPE::MONSTERDECKEDIT, [index = deckIndex_, slot](Object& screen) {
    MonsterDeckFormation& formation = screen.get<MonsterDeckFormation>();
    formation.SetEditDeckIndex(index);
    formation.SetEditMemberIndex(slot);
  }));
}

void UITeamEdit::OnBackButton() {
  if (!isFree()) return;
  run(saveAndGo(isOnMap() ? MENUTYPE::MAP : MENUTYPE::MONSTERMENU, {}));
}

// The parameters are taken by value because the coroutine still needs them after waiting for the
// reply.
Step<> UITeamEdit::saveAndGo(MENUTYPE to, std::function<void(Object&)> action) {
  lock("leaving the teams");
  // Comes before the test of isChanged_, which a new name sets.
  SetDeckName();
  if (isChanged_) {
    const auto call = send<Net::Api::SaveDeck>(nullptr, *game().user);
    co_await replyTo(call);
    if (!call->GetResponse().success) co_return giveUp(call->GetResponse());
  }
  game().setUITransition(to, action);
}
