// The screens behind the lobby's name and level: information about the portal, and the ranking of its
// visitors.
#include <fmt/format.h>

#include <algorithm>

#include "game/audio_fx/SoundManager.h"
#include "game/base/Util.h"
#include "game/core/GameManager.h"
#include "game/portal/lists/PlayerRows.h"
#include "game/portal/lists/RowList.h"
#include "game/portal/lobby/PortalInfoAnimation.h"
#include "game/portal/lobby/PortalInfoController.h"
#include "game/portal/world/PortalUtils.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/texts/Wording.h"
#include "game/ui/widgets/UINumber.h"

namespace Orvane {
namespace {

using Detail = Net::Api::PortalData2::PortalDetail2;
using Profile = Net::Api::UserData::UserProfilData;

// A full screen that is filled when its controller has the portal's details.
class DetailPage : public Component {
 protected:
  // Receives a reference into the controller's own copy of the details, not a temporary.
  virtual void fill(const Detail& detail) = 0;
  void started() override {
    PortalInfoController& controller = object().get<PortalInfoController>();
    // The dereference needs no check, because the controller calls back only when it has details.
    // Those from the lobby can be used at once, otherwise the screen stays unfilled until the
    // reply arrives.
    run(controller.GetPortalDetail([this, &controller] { fill(*controller.PortalDetail); }));
  }
};

// The head of a screen: name, kind and address of the portal.
class PortalHead : public Component {
 public:
  Ref<Text> portalName, typeName, address;
  Ref<Image> typeIcon;
  FIELDS(portalName, typeName, address, typeIcon)

  void show(const PortalUtils::PortalInfo2& info) {
    portalName->text = info.name;
    portalName->ellipsize();
    // The wide space comes only with a phone number, so a portal without one shows just its kind.
    typeName->text = PortalUtils::kindName(info) + (info.tel.empty() ? "" : "　" + info.tel);
    address->text = info.address;
    address->ellipsize();
    PortalUtils::showIcon(*typeIcon, info);
  }
};

// The comparison with 1 uses the unit that GetDistanceData has chosen, not necessarily metres. A
// distance in m stands alone, while one in any other unit gets 現在地から in front.
std::string distanceText(float metres) {
  const auto distance = PortalUtils::GetDistanceData(metres);
  if (distance.value < 1) return "現在地です";
  return (distance.unit == "m" ? "" : "現在地から") + distance.number() + distance.unit;
}

// The information about a portal and about what the player has done there.
class PortalInfomation : public DetailPage {
 public:
  Ref<PortalHead> head;
  Ref<Text> detailDistance, detailTimeCount, levelValue, positionName, searchSelfTotalCount,
      contribSelfTotalCount;
  Ref<Object> positionIcon;
  FIELDS(head, detailDistance, detailTimeCount, levelValue, positionName, searchSelfTotalCount,
         contribSelfTotalCount, positionIcon)

  void OnClickShowPortalLevelDialog() {
    // Must come first: it refuses the tap while an earlier dialog or page is still open, and then
    // no second one is built.
    if (!takeTap()) return;
    const std::string own = inGold(std::to_string(game().user->portalAccessLevel));
    const std::string text =
        "レベルの高いポータルほど、\n強いボスがあらわれます。\n"
        "挑戦するには、ポータルのレベル\n以上のアクセスレベルが必要です。\n\nあなたのアクセスレベル：";
    // The player's own level is appended last because the fixed text ends with the colon that
    // introduces it.
    holdFor(Dialog().dark().head("ポータルレベル").text(text + own).close().open()->object());
  }
  void OnClickShowPortalPositionDialog() { open("Prefabs/UI/PortalDetail/PortalPositionConditions"); }
  void OnClickShowAccessDialog() { open("Prefabs/UI/PortalDetail/PortalAccessList"); }
  // For errors of this screen alone. Unused at present: all data comes with the portal's details, whose
  // errors the controller shows.
  void ShowErrorDialog(const std::string& message) {
    Dialog().head("通信エラー").text(message).ok(UIPageFooter::BACK, [] { playSE(cancelSound); }).open();
  }
  void operations(Operations& list) override {
    OPERATION(OnClickShowPortalLevelDialog)
    OPERATION(OnClickShowPortalPositionDialog)
    OPERATION(OnClickShowAccessDialog)
    OPERATION(ShowErrorDialog)
  }

 private:
  void fill(const Detail& detail) override {
    head->show(detail.info);
    detailDistance->text = distanceText(PortalUtils::metresTo(detail.info));
    // A waiting time that ends in this very second counts as over. Otherwise only the time of day
    // is shown, without a date.
    detailTimeCount->text = detail.stat.cooldown_to <= Util::UnixNow()
                                ? "いつでも"
                                : formatDate(Util::UTtoDT(detail.stat.cooldown_to), "H時mm分");
    levelValue->text = "Lv." + std::to_string(detail.info.portal_level);
    setPortalPosition(detail.standing.title_id);
    searchSelfTotalCount->text = UINumber::grouped(detail.standing.check_ins) + "回";
    contribSelfTotalCount->text = UINumber::grouped(detail.standing.contribution) + "pt";
    showRank("", "");  // empty, because no reply tells whether the level or the title is new
  }

  // Plays the animations with these names, at most once per visit.
  static void showRank(const std::string& level, const std::string& position) {
    // exchange sets the flag and returns its former value in one step, so a second call finds true
    // and plays nothing.
    const bool isKnown = std::exchange(PortalInfoController::AlreadyRankCheck, true);
    // One name is enough to create the animation object, since setAnimation skips the empty one.
    if (!isKnown && !(level.empty() && position.empty()))
      PortalInfoAnimation::Create().setAnimation(level, position);
  }

  // Only honorary titles have an icon.
  void setPortalPosition(int positionId) {
    // An id without a record gives null, which leads to the placeholder text and a hidden icon.
    const auto* title = game().master.getPortalOfficialInfo(positionId);
    positionName->text = title ? title->name : "まだありません";
    positionIcon->setActive(title && title->isHonorOffical());
  }

  void open(const char* page) {
    // The page is created only after the tap is accepted, and holdFor then refuses further taps
    // until it is gone.
    if (takeTap()) holdFor(PortalInfoController::CreateMenu(page));
  }
  bool takeTap() const {
    // The reference turns empty when the opened object is destroyed, so nothing has to reset it by
    // hand.
    if (openedDialog_) return false;
    playSE(tapSound);
    return true;
  }
  void holdFor(Object& opened) {
    // Set before the step runs: lockWhileOpen waits for this reference to become empty, and would
    // end immediately if it still were.
    openedDialog_ = opened;
    run(lockWhileOpen());
  }
  Step<> lockWhileOpen() {
    // Held in the coroutine's frame, so the screen is locked exactly as long as the wait below
    // lasts.
    const CanvasGroup::Lock lock = object().get<CanvasGroup>().lock("a page in front");
    co_await until([this] { return !openedDialog_; });
  }

  Ref<Object> openedDialog_;
};

// The latest visitors of a portal.
class PortalAccessList : public DetailPage {
 public:
  Ref<PortalHead> head;
  Ref<RowList> accessContent;
  FIELDS(head, accessContent)

 private:
  void fill(const Detail& detail) override {
    head->show(detail.info);
    accessContent->fill(detail.checkin_users.size(), [&detail](Object& row, std::size_t i) {
      row.get<PlayerRow>().show(detail.checkin_users[i]);
    });
  }
};

// A player in the ranking.
class ContributionRankingItem : public Component {
 public:
  Ref<Image> m_medal, m_frame;
  Ref<Object> m_iconParent, m_myPlate;
  Ref<Text> m_name, m_title, m_contributionPoint, m_rank;
  FIELDS(m_medal, m_frame, m_iconParent, m_myPlate, m_name, m_title, m_contributionPoint, m_rank)

  void SetUserData(const Profile& userdata, int in_rank) {
    m_name->text = userdata.name;
    m_name->ellipsize();
    m_contributionPoint->text = UINumber::grouped(userdata.contribution) + "<size=17>pt</size>";
    m_rank->text = in_rank < 1 ? "圏外" : fmt::format("<size=24>{}</size><size=18>位</size>", in_rank);
    PortalUtils::showPlayer(*m_iconParent, userdata.profilImage);
    const bool hasMedal = in_rank >= 1 && in_rank <= 3;
    // The number and the medal exclude each other, so both are switched from the same condition.
    m_rank->object().setActive(!hasMedal);
    m_medal->object().setActive(hasMedal);
    if (hasMedal) m_medal->sprite = game().GetTextureSet().GetPortalElement("rank" + std::to_string(in_rank));
    // Only the player's own row goes on to the highlight. It is switched on here but not off, so a
    // row relies on its plate being hidden beforehand.
    if (userdata.user_id != game().user->userInfo.userID) return;
    m_myPlate->setActive(true);
    object().get<Image>().color = {1, 252 / 255.f, 164 / 255.f, 1};
  }

  // Reuses SetUserData with the player's own profile, in which the contribution is replaced by the
  // one for this portal. rank is the place among the visitors, whereas portal_rank is the id of
  // the title. Without a record for that id, m_title keeps its present text.
  void SetMyData(int contribution, int rank, int portal_rank) {
    Profile own = ownProfile();
    own.contribution = contribution;
    SetUserData(own, rank);
    if (const auto* title = game().master.getPortalOfficialInfo(portal_rank)) m_title->text = title->name;
    m_frame->sprite = game().GetTextureSet().GetUserOfficialFrame(portal_rank, true);
  }
};

// The latest visitors of a portal, ranked by their contribution.
class PortalRanking : public DetailPage {
 public:
  Ref<ContributionRankingItem> own;
  Ref<RowList> rows;
  FIELDS(own, rows)

 private:
  void fill(const Detail& detail) override {
    players_ = detail.checkin_users;
    // Highest contribution first. The sort is stable, so visitors with equal points keep the order
    // of the reply.
    std::ranges::stable_sort(players_, std::greater(), &Profile::contribution);
    const int points = detail.standing.contribution;
    // The points come from the player's standing rather than from the list, so this row is right
    // even if the player is not among the latest visitors.
    own->SetMyData(points, points > 0 ? rankOf(points) : 0, detail.standing.title_id);
    rows->fill(players_.size(), [this](Object& row, std::size_t i) {
      row.get<ContributionRankingItem>().SetUserData(players_[i], rankOf(players_[i].contribution));
    });
  }
  // Counts the players with strictly more points, so equal points share a place and the next place
  // is skipped: 50, 30, 30 and 10 give 1, 2, 2 and 4. The points need not be in the list; 40 would
  // give 2.
  int rankOf(int points) const {
    return 1 + static_cast<int>(std::ranges::count_if(
                   players_, [points](const Profile& one) { return one.contribution > points; }));
  }

  // A member, because the callback for the rows and rankOf both read it through this object.
  std::vector<Profile> players_;
};

}  // namespace

COMPONENT(PortalHead)
COMPONENT(PortalInfomation)
COMPONENT(PortalAccessList)
COMPONENT(ContributionRankingItem)
COMPONENT(PortalRanking)

}  // namespace Orvane
