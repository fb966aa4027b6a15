/*
 * Runs the present box: it loads both lists, builds their rows and keeps them in step as presents
 * are received. Initialize() fetches the lists and passes them to show(), which builds the waiting
 * presents at once and the history bit by bit. A tap on a row or on the button for all presents
 * goes through receive(), and afterwards moveToHistory() and RecievePresentList() bring the lists
 * up to date. DicLeftObject and DicRightObject map present ids to rows, and the button and the
 * texts for empty lists follow from them, so UpdateButtonStatus() has to run after the lists or
 * the tab change.
 */
#include "game/rewards/PresentMenuManager.h"
#include "engine/ui/ScrollRect.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/Util.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/icons/ProfileIconFactory.h"
#include "game/ui/icons/RewardItemIcon.h"
#include "game/ui/navigation/UIController.h"

using namespace Orvane;
using namespace Net::Api;

namespace {

// A row of either list.
class PresentScrollElement : public Component {
 public:
  Ref<Object> PresentIcon;
  Ref<Text> ItemNameText, ReceiveTimeText, DiscriptionText;
  FIELDS(PresentIcon, ItemNameText, ReceiveTimeText, DiscriptionText)

  std::int64_t m_presentID = 0;

  // Needs info.item.itemInfo to be set, since it is dereferenced without a test.
  void SetInit(const PresentData& info) {
    const ItemInfo& item = *info.item.itemInfo;
    m_presentID = info.present_id;
    DiscriptionText->text = info.message;
    DiscriptionText->ellipsize();
    ReceiveTimeText->text = formatDate(Util::UTtoDT(info.presented_at), "yyyy/MM/dd");
    ItemNameText->text = item.itemNamePrintable;
    // Monsters leave early, so their name gets no amount; an item shows its amount even when it is
    // 1.
    if (item.itemCategory == ITEMTYPE::MONSTER) {
      ProfileIconFactory::Create(ProfileIconFactory::MONSTER, item.itemID,
                                 [this](Object& icon) { icon.setParent(PresentIcon.get()); });
      return;
    }
    ItemNameText->text += " ×" + std::to_string(info.item.value);
    if (RewardItemIcon* icon = RewardItemIcon::CreateIcon(item.itemID)) {
      icon->ChangeIconBGType(RewardItemIcon::BASE_TYPE2);
      icon->object().setParent(PresentIcon.get());
    }
  }

  // Uses the same path as receiving everything, with a list of one id.
  void OnReceiveButtonClick() { PresentMenuManager::Instance->receive({m_presentID}); }
  void operations(Operations& list) override { OPERATION(OnReceiveButtonClick) }
};

}  // namespace

COMPONENT(PresentScrollElement)
COMPONENT(PresentMenuManager)

Step<> PresentMenuManager::Initialize() {
  ParentMenu = FooterType::Menu;
  GetAllPresentButton->object().toLast();  // in front of the footer
  GetAllPresentButton->onClick.add(*this, [this] { OnPresentAllReceive(); });
  // show() has already filled the lists in this case, so there is nothing to fetch.
  if (shown_) co_return;

  const auto open = std::make_shared<GetPresentList>(keepReply(), presentListCount, 1);
  const auto history = std::make_shared<GetReceivedPresentList>(keepReply(), historyListCount, 1);
  {
    // Lives only in this block, so it is gone before the rows are built.
    const Connecting busy;
    co_await RequestAndWait(open);
    // The history is requested only after the first call has succeeded.
    if (open->GetResponse().success) co_await RequestAndWait(history);
  }
  if (CheckResponse()) co_return show(open->GetResponse().presents, history->GetResponse().presents);
  // show() starts the fade itself; this one is for a failed load, so that the screen still
  // appears, without rows.
  object().get<UIController>().startFadeIn();
}

void PresentMenuManager::show(const Presents& open, Presents history) {
  shown_ = true;
  PrefLeftElement = Template("Prefabs/UI/MainMenu/Present/PresentElement");
  PrefRightElement = Template("Prefabs/UI/MainMenu/Present/PresentElement_History");
  showOpen(open);
  // The history is moved into the coroutine, which keeps it across frames after show() has
  // returned; `open` can be a reference because it is used up before that.
  run(showHistory(std::move(history)));
  OnViewChange(true);
  object().get<UIController>().startFadeIn();
}

// Creates the row on the side that `open` names and returns it so that the caller can reorder it.
// If the id is already in that side's map, the entry now leads to the new row.
Object& PresentMenuManager::addRow(const PresentBoxInfo& present, bool open) {
  Object& row = open ? PrefLeftElement.instantiate(LeftElementParent.get())
                     : PrefRightElement.instantiate(RightElementParent.get());
  row.get<PresentScrollElement>().SetInit(present);
  (open ? DicLeftObject : DicRightObject).insert_or_assign(present.present_id, row);
  return row;
}

void PresentMenuManager::showOpen(const Presents& open) {
  LeftElementParent->destroyChildren();
  // The map refers to the rows just destroyed, so both have to be emptied together.
  DicLeftObject.clear();
  for (const PresentBoxInfo& present : open) addRow(present, true);
  UpdateButtonStatus();
}

// The history is on the hidden tab at first, so its rows can be created over several frames.
Step<> PresentMenuManager::showHistory(Presents history) {
  constexpr std::size_t rowsInFrame = 10;
  for (std::size_t i = 0; i < history.size(); ++i) {
    // Waits before rows 0, 10, 20 and so on: 25 rows appear as 10, 10 and 5 over three frames.
    if (i % rowsInFrame == 0) co_await nextFrame();
    addRow(history[i], false);
  }
}

void PresentMenuManager::OnViewChange(bool value) {
  ListView::OnViewChange(value);
  // The texts depend on which frame is active, so they are set after the base class has handled
  // the change.
  UpdateButtonStatus();
}

void PresentMenuManager::UpdateButtonStatus() {
  GetAllPresentButton->interactable = !DicLeftObject.empty();
  // Each text needs both its own tab in front and an empty list.
  noPresentText->setActive(LeftFrame->activeSelf() && DicLeftObject.empty());
  noHistoryText->setActive(RightFrame->activeSelf() && DicRightObject.empty());
}

void PresentMenuManager::OnPresentAllReceive() {
  std::vector<std::int64_t> ids;
  // Takes just the ids with a row on the list; presents beyond those come in with the reload after
  // receiving.
  for (const auto& [id, row] : DicLeftObject) ids.push_back(id);
  receive(std::move(ids));
}

void PresentMenuManager::receive(std::vector<std::int64_t> ids) {
  playSE(tapSound);
  run(ReceivePresentAsync(std::move(ids)));
}

void PresentMenuManager::moveToHistory(const Presents& received) {
  for (const PresentBoxInfo& present : received) {
    DeleteLeftElement(present.present_id);
    // Each row goes to the top in turn, so the last present received ends up first: A, B gives B,
    // A.
    addRow(present, false).toFirst();
  }
  const auto& rows = RightElementParent->children();
  for (std::size_t oldest = historyListCount; oldest < rows.size(); ++oldest)
    DeleteRightElement(rows[oldest]->get<PresentScrollElement>().m_presentID);
  UpdateButtonStatus();
}

// The player may have more presents than the list has shown.
Step<> PresentMenuManager::RecievePresentList() {
  const auto open = std::make_shared<GetPresentList>(keepReply(), presentListCount, 1);
  {
    const Connecting busy;
    co_await RequestAndWait(open);
  }
  // After a failed reload the rows stay as they were.
  if (!CheckResponse()) co_return;
  showOpen(open->GetResponse().presents);
  co_await nextFrame();
  LeftFrame->get<ScrollRect>().toTop();
  RightFrame->get<ScrollRect>().toTop();
}

// Slides the screen away to show a new monster, and back.
void PresentMenuManager::HidePresentMenu(bool hide) {
  constexpr float slideSeconds = OrvaneCommon::UIMoveTime, width = 540;
  // The targets are fixed positions, -540 and 0, so hiding twice does not push the screen further
  // away.
  moveAnchoredX(object(), hide ? -width : 0, slideSeconds);
}
