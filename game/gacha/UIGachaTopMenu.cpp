// The gacha screen: three tabs, each with its machines as pages, and below them the
// buttons that start a draw.
#include <set>

#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/Belongings.h"
#include "game/core/GameManager.h"
#include "game/gacha/GachaButton.h"
#include "game/gacha/GachaDraw.h"
#include "game/gacha/UIGachaMachine.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/widgets/PageMarker.h"
#include "game/ui/widgets/PagingView.h"
#include "game/ui/widgets/Tabs.h"

using namespace Orvane;
using namespace Orvane::Net::Api;
using GachaType = FooterMenu::GachaType;

namespace {

// The machines of one tab. The two buttons always belong to the machine in view.
class GachaEventManager : public Component {
 public:
  Ref<PagingView> m_pagingview;
  Ref<GachaButton> m_single, m_multi;
  Ref<Object> m_badge;  // on the tab: the player can draw here
  FIELDS(m_pagingview, m_single, m_multi, m_badge)

  void add(const GachaLayoutData& page) {
    // Each machine adds one page and one marker in the same order, so the index of the paging view
    // also fits machines_.
    auto& machine =
        Template("Prefabs/UI/Gacha/GachaMC").instantiate<UIGachaMachine>(m_pagingview->m_content.get());
    machine.SetGachaInfo(page);
    machines_.push_back(machine);
    PageMarker::Create(*m_pagingview->m_pageMarkers);
  }

  // Call it after the last add(), because the markers and the badge depend on the whole list.
  // onPage is set first, so that a page reported during the paging view's own Init() would also
  // update the buttons.
  void Init() {
    m_pagingview->onPage = [this] { SetButtonPositon(); };
    m_pagingview->m_pageMarkers->setActive(machines_.size() > 1);
    m_pagingview->Init();
    showBadge();
  }

  void clear() {
    machines_.clear();
    m_pagingview->m_content->destroyChildren();
    m_pagingview->m_pageMarkers->destroyChildren();
    // An old index could lie past the end of a shorter new list, and at() in inView() would throw.
    m_pagingview->index = 0;
    m_badge->setActive(false);
    object().setActive(false);
  }

  bool empty() const { return machines_.empty(); }
  bool inMotion() const { return m_pagingview->isClick || m_pagingview->moving; }

 protected:
  void created() override {
    m_single->onClick().add(*this, [this] { tapped(0); });
    m_multi->onClick().add(*this, [this] { tapped(1); });
    // A coin machine can come within the player's means, or drop out of them, when the belongings
    // change.
    belongingsReplaced.add(*this, [this] { showBadge(); });
  }

 private:
  void showBadge() {
    // Only the first gacha of each machine counts. A ticket machine lights the badge by being
    // listed, a coin machine only if the player holds its price: 299 held for a price of 300 is
    // not enough. Diamond machines don't light it.
    m_badge->setActive(std::ranges::any_of(machines_, [](const Ref<UIGachaMachine>& machine) {
      const GachaInfo& gacha = machine->info().first();
      return gacha.category == GachaData::ticket ||
             (gacha.category == GachaData::coin && gacha.value <= heldFor(gacha));
    }));
  }

  // Throws on an empty tab. SetButtonPositon() checks for that, and tapped() comes from buttons
  // that it hides there.
  UIGachaMachine& inView() const { return *machines_.at(m_pagingview->index); }

  // Shows the machine's buttons. They are in a row, so a single button is centred.
  void SetButtonPositon() {
    // An empty tab has 0 kinds, which hides both buttons. One kind shows the single button, two or
    // more show both, and a third kind would have no button.
    const std::size_t kinds = empty() ? 0 : inView().info().gachaInfoDatas.size();
    m_single->object().setActive(kinds > 0);
    m_multi->object().setActive(kinds > 1);
    if (kinds > 0) m_single->SetGachaInfo(inView().info().gachaInfoDatas[0]);
    if (kinds > 1) m_multi->SetGachaInfo(inView().info().gachaInfoDatas[1]);
  }

  void tapped(std::size_t button) {
    // A tap while the pages move is dropped, because the machine in view may be about to change.
    if (!inMotion()) inView().OnTapButtonEvent(button);
  }

  std::vector<Ref<UIGachaMachine>> machines_;
};

class UIGachaList : public Component {
 public:
  std::vector<Ref<GachaEventManager>> m_views;  // by GachaType
  Ref<TabSwitch> m_threeGachaSet;
  Ref<Object> m_ticketText;  // shown on a tab without machines
  FIELDS(m_views, m_threeGachaSet, m_ticketText)
  void operations(Operations& list) override {
    OPERATION(OnTapTab)
    OPERATION(ChageMenuProcess)
  }

  // Empties the list, so that it can be filled again. Only UIGachaSetup does this at present.
  void ChageMenuProcess() {
    for (const auto& view : m_views) view->clear();
    m_ticketText->setActive(false);
    m_threeGachaSet->object().setActive(false);
    // This overwrites the chosen tab, so a caller that wants another one sets gachaType
    // afterwards, as UIGachaSetup does.
    game().footerMenu->gachaType = GachaType::DIAMOND;
  }

  void CreateGachaList(const GetGachaList::Response& list) {
    m_threeGachaSet->object().setActive(true);
    for (const GachaLayoutData& page : GachaLayoutData::of(list)) {
      // A page of a category other than these three lands on no tab.
      if (page.category() == GachaData::diamond) m_views.at(GachaType::DIAMOND)->add(page);
      if (page.category() == GachaData::coin) m_views.at(GachaType::COIN)->add(page);
      if (page.category() == GachaData::ticket) m_views.at(GachaType::TICKET)->add(page);
    }
    // Tabs without machines are set up too, and only after all pages have been added.
    for (const auto& view : m_views) view->Init();
  }

  void ChangeGacha(int type) {
    // `type` is used as an index into m_views; at() throws when it is out of range.
    const GachaEventManager& chosen = *m_views.at(type);
    for (const auto& view : m_views) view->object().setActive(view.get() == &chosen);
    m_ticketText->setActive(chosen.empty());
    m_threeGachaSet->SetTabActive(type);
  }

 private:
  void OnTapTab(int type) {
    // Changing tabs now could switch a view off in the middle of its movement.
    if (game().state.isUIProcessing ||
        std::ranges::any_of(m_views, [](auto view) { return view->inMotion(); }))
      return;
    playSE(SoundManager::TAP_OK);
    ChangeGacha(type);
  }
};

class UIGachaTopMenu : public Component {
 public:
  // Does nothing while the list is being fetched, because a second list would be added to the first.
  void GetGachaInfoList() {
    if (!fetching_.running()) fetching_ = run(GetGachaInfoListAPI());
  }

 protected:
  void started() override;

 private:
  Step<> GetGachaInfoListAPI() {
    // `list` refers to the response inside `call`, so `call` has to live as long as the routine
    // uses it. The response may be read only after the co_await below.
    const auto call = send<GetGachaList>(nullptr);
    const GetGachaList::Response& list = call->GetResponse();
    {
      // Covers the request and the button pictures; it goes at the end of this block, before the
      // machines are created.
      const Connecting busy;
      co_await *call;
      // On failure no picture is requested, the count stays 0, and the wait below ends at once.
      if (list.success) loadButtons(list);
      co_await until([this] { return picturesAwaited_ == 0; });
    }
    // Cleared before the result is tested, so that the failure path releases the UI as well.
    game().setUIProcessing(false);
    if (!list.success) {
      AppManager::getInstance().checkError([] { game().setUITransition(MENUTYPE::MYPAGE); }, {}, &list);
      co_return;
    }
    UIGachaList& machines = object().get<UIGachaList>();
    // The machines have to exist before ChangeGacha(), which shows the ticket text on an empty
    // tab. The fade comes last, when the tab has been chosen.
    machines.CreateGachaList(list);
    machines.ChangeGacha(game().footerMenu->gachaType);
    game().footerMenu->setBackMenuActiveScene();
    object().get<UIController>().startFadeIn();
  }

  void loadButtons(const GetGachaList::Response& list) {
    // A set, because gachas can share a button: the ids 3, 3 and 5 make two loads.
    std::set<int> buttons;
    for (const auto& [group, gachas] : list.gachas)
      for (const GachaInfo& gacha : gachas) buttons.insert(gacha.button_id);
    // Set in full before the first load. A callback that ran at once would otherwise take this
    // unsigned count below zero, and the wait for 0 would go wrong.
    picturesAwaited_ = buttons.size();
    for (const int button : buttons)
      GachaButton::LoadGachaButtonImage(button, whileAlive([this] { --picturesAwaited_; }));
  }

  std::size_t picturesAwaited_ = 0;
  Routine fetching_;
};

// Creates the gacha screen below its own object. InitGacha fills the screen and opens the tab `type`. The game
// does not use it at present.
class UIGachaSetup : public Component {
 public:
  Template gacha;
  int type = GachaType::DIAMOND;
  FIELDS(gacha, type)
  void operations(Operations& list) override { OPERATION(InitGacha) }

  void InitGacha() { run(GetGachaInfos()); }

 protected:
  // The menu becomes a child of this object. By that its started() knows that it must leave the
  // fetch to InitGacha().
  void started() override { topMenu_ = gacha.instantiate<UIGachaTopMenu>(&object()); }

 private:
  Step<> GetGachaInfos() {
    {
      const Connecting busy;
      // InitGacha() can be called before started() has made the menu.
      co_await until([this] { return static_cast<bool>(topMenu_); });
    }
    topMenu_->object().get<UIGachaList>().ChageMenuProcess();
    game().footerMenu->gachaType = static_cast<GachaType>(type);
    topMenu_->GetGachaInfoList();
  }

  Ref<UIGachaTopMenu> topMenu_;
};

void UIGachaTopMenu::started() {
  if (!object().findInParents<UIGachaSetup>()) GetGachaInfoList();
}

}  // namespace

COMPONENT(GachaEventManager)
COMPONENT(UIGachaList)
COMPONENT(UIGachaTopMenu)
COMPONENT(UIGachaSetup)
