/*
 * Shows two lists of portals, shares on the left and past visits on the right, and lets the player
 * enter a portal from a row. Initialize requests both lists, checks that their records are
 * complete and hands them to show, which sorts the shares and builds the rows through fill. A row
 * turns its record into entry parameters as soon as it is filled. A tap then either opens the
 * check-in view over the map or stores these parameters in the game manager and changes the scene.
 */
#include "game/portal/lists/UIPortalShareList.h"

#include <algorithm>
#include <map>

#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/Util.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/GetPortalShare.h"
#include "game/net/api/GetPortalVisited.h"
#include "game/portal/lists/PlayerRows.h"
#include "game/portal/lists/RowList.h"
#include "game/portal/lobby/PortalCheckinView.h"
#include "game/portal/world/PortalUtils.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/navigation/UIFade.h"

namespace Orvane {
namespace {

using namespace Net::Api;
using Share = PortalData2::PortalShareDetailInfo;
using Visit = PortalData2::PortalVisitedDetailInfo;

// A row of either list: a portal, and the friend who has shared it.
class PortalShareElement : public Component {
 public:
  Ref<Text> m_portalName, m_portalLv, m_portalPos, m_admDate;
  Ref<Image> m_portalIcon, m_portalLvBg;
  Ref<Object> m_balloon, m_newBadge, m_occupited;
  FIELDS(m_portalName, m_portalLv, m_portalPos, m_admDate, m_portalIcon, m_portalLvBg, m_balloon, m_newBadge,
         m_occupited)

  void setData(const Share& share, SharedProfile user) {
    show(share.info.share_id, share.info.cool_down_time, share.portal, std::move(user));
    m_newBadge->setActive(share.info.is_new);
  }
  void setData(const Visit& visit, SharedProfile user) {
    show(visit.info.share_id, visit.info.cool_down_time, visit.portal, std::move(user));
    m_admDate->text = "前回入場:" + formatDate(Util::UTtoDT(visit.info.visit_time), "yyyy/M/d H:m");
  }

  void onClickEntree() {
    if (game().state.isForceEvent()) return;
    playSE(tapSound);
    // The lock is taken on the group of the enclosing UIController, so it covers the other rows
    // too. It is kept in a member because it must last beyond this call, while the transition
    // runs.
    leaving_ = object().findInParents<UIController>()->object().get<CanvasGroup>().lock("entering a portal");
    if (isOnMap()) {
      game().setUITransition(MENUTYPE::MAP);
      PortalCheckinView::Create(entry_.m_callUIPotalID, entry_.m_callUICheckinType, entry_.m_callUIShareID);
      return;
    }
    // The parameters must be stored before the scene changes. The callback captures nothing, so it
    // does not depend on this row when the fade ends.
    game().CallUIMainGame = entry_;
    UIFade::create()->startFadeOut([] { AppManager::getInstance().changeScene("MainGame"); });
  }
  void operations(Operations& list) override { OPERATION(onClickEntree) }

 private:
  void show(std::int64_t shareId, std::int64_t coolDown, const PortalData2::PortalInfo2& portal,
            SharedProfile user) {
    // A share opens at the very second of its cool-down time: with 1000 it is closed at 999 and
    // open at 1000.
    const bool isOpen = Util::UnixNow() >= coolDown;
    // A closed share can still be tapped. Its type None makes PortalCheckinView skip the check-in
    // request and go on to the lobby. The type is fixed here, when the row is filled, not at the
    // tap.
    entry_ = {portal.portal_id, shareId, isOpen ? CheckinType::Visitor : CheckinType::None};
    m_balloon->setActive(isOpen);
    if (isOpen)
      every(object(), 5, [this](std::int64_t) {
        // The jump to 1.1 is immediate and only the way back is animated; outBack dips a little
        // below 1 before it settles.
        m_balloon->setScale(1.1f);
        scaleTo(*m_balloon, 1, OrvaneCommon::UIMoveTime).ease(Ease::outBack);
      });
    m_portalName->text = portal.name;
    m_portalName->ellipsize();
    m_portalPos->text = portal.prefecture;
    m_portalLv->text = "Lv." + std::to_string(portal.portal_level);
    // Equal levels are enough. A portal above the player's access level keeps the colour of the
    // prefab.
    if (game().user->portalAccessLevel >= portal.portal_level)
      m_portalLvBg->color = engine::Color::rgba(0x1C5C6BFF);
    m_occupited->setActive(portal.occupied);
    PortalUtils::showIcon(*m_portalIcon, portal);
    PlayerRow& player = object().get<PlayerRow>();
    player.show(*user);
    // The move has to come last, because the line above still reads the profile.
    player.offer->show(std::move(user));
  }

  GameManager::CallUIMainGameParam entry_;
  CanvasGroup::Lock leaving_;
};

// Builds the rows of one list. The caller passes the same users map for both lists, so all rows of
// one friend share a single profile object.
template <class Record>
void fill(Object& frame, std::vector<Record> records, std::map<std::int64_t, SharedProfile>& users) {
  Profiles profiles;
  for (const Record& record : records) {
    // A new id gets a null pointer from the map, which the next line replaces. The first profile
    // seen for a friend is kept, and later copies are ignored.
    SharedProfile& user = users[record.profil.user_id];
    if (!user) user = std::make_shared<UserData::UserProfilData>(record.profil);
    profiles.push_back(user);
  }
  // The count comes from profiles because records is moved within this same call, and the order in
  // which arguments are evaluated is not fixed. The callback owns both vectors, so it can be used
  // after fill has returned.
  frame.get<RowList>().fill(profiles.size(),
                            [records = std::move(records), profiles](Object& row, std::size_t i) {
                              row.get<PortalShareElement>().setData(records[i], profiles[i]);
                            });
}

}  // namespace

COMPONENT(PortalShareElement)
COMPONENT(UIPortalShareList)

// A list that could not be loaded stays empty.
Step<> UIPortalShareList::Initialize() {
  // Reading the wish also resets it to SHARE, so a HISTORY request counts for one opening.
  const bool opensShares = std::exchange(initTab, InitTab::SHARE) == InitTab::SHARE;
  // Both requests are sent before either is awaited, so the player waits only for the slower one.
  const auto shares = send<GetPortalShare>(nullptr);
  const auto visits = send<GetPortalVisited>(nullptr, GetPortalVisited::SHARED_VISIT);
  {
    const Connecting busy;
    co_await *shares;
    co_await *visits;
  }
  object().get<UIController>().startFadeIn();
  // One incomplete record in either reply rejects both lists. An empty list passes the test, so a
  // player without shares or visits sees the normal screen.
  if (!std::ranges::all_of(shares->GetResponse().portal_shares, &Share::isComplete) ||
      !std::ranges::all_of(visits->GetResponse().portal_visitedes, &Visit::isComplete)) {
    Dialog()
        .head("エラー")
        .text(isOnMap() ? "エラーが発生しました。\nマップへ戻ります。"
                        : "エラーが発生しました。\nマイページへ戻ります。")
        .close([] { game().footerMenu->returnToMainScene(); })
        .open();
    co_return;
  }
  // The tab must be chosen before show runs, as show asks LeftFrame whether it is active. Calling
  // changeTab instead of OnViewChange avoids the tap sound at opening.
  changeTab(opensShares);
  show(shares->GetResponse().portal_shares, visits->GetResponse().portal_visitedes);
  game().footerMenu->updateBadge(false);
  AppManager::getInstance().sendActionLog(opensShares ? "PORTAL:SHARE_LIST" : "PORTAL:VISIT_LIST");
}

void UIPortalShareList::show(std::vector<Share> shares, std::vector<Visit> history) {
  // Shares that open earliest come first, so open ones stand above closed ones: 300, 100, 200
  // becomes 100, 200, 300. Equal times keep the order of the reply, as the whole history does.
  std::ranges::stable_sort(shares, {}, [](const Share& share) { return share.info.cool_down_time; });
  // Taken before the vectors are moved into fill.
  shareCount_ = shares.size(), historyCount_ = history.size();
  std::map<std::int64_t, SharedProfile> users;
  fill(*LeftFrame, std::move(shares), users);
  fill(*RightFrame, std::move(history), users);
  // Selects the present tab again just to write its count, which is known only now.
  changeTab(LeftFrame->activeSelf());
}

void UIPortalShareList::changeTab(bool left) {
  // The qualified call runs the base version. An unqualified one would reach the override below,
  // which calls changeTab again without end.
  ListView::OnViewChange(left);
  m_portalCount->text = std::to_string(left ? shareCount_ : historyCount_) + "件";
}

void UIPortalShareList::OnViewChange(bool left) {
  playSE(tapSound);
  changeTab(left);
}

void UIPortalShareList::OnBackButtonClick() { game().footerMenu->returnToMainScene(); }

}  // namespace Orvane
