/*
 * Tries out the small widgets that lists and dialogs are made of, mostly by placing one on an
 * empty page and using it with taps and drags. Widgets that load content wait some frames before
 * they are checked, and their callbacks count or record what they report. The last three tests
 * need no game world, as they call the selection, the text filter and the number format directly.
 */
#include "engine/ui/Dropdown.h"
#include "game/core/GameManager.h"
#include "game/ui/dialogs/DialogWindow.h"
#include "game/ui/dialogs/PlainDialogs.h"
#include "game/ui/icons/CharacterBoxScript.h"
#include "game/ui/icons/ProfileIconTextureManager.h"
#include "game/ui/texts/InputFilter.h"
#include "game/ui/widgets/AssetLoadObserver.h"
#include "game/ui/widgets/PageMarker.h"
#include "game/ui/widgets/PagerPanelList.h"
#include "game/ui/widgets/PagingView.h"
#include "game/ui/widgets/SelectableList.h"
#include "game/ui/widgets/Tabs.h"
#include "game/ui/widgets/UINumber.h"
#include "tests/GamePage.h"
#include "tests/GameTest.h"

using namespace Orvane;

namespace {

using Widgets = GameTest;

TEST_F(Widgets, APagerFollowsTheFingerUnlessItIsLocked) {
  auto& pager = Template("Prefabs/Parts/PagingView").instantiate<PagingView>(&addPage("Pager"));
  // Each page gets its marker before Init(), so that the pager finds equal numbers of both.
  for (int i = 0; i < 3; ++i) {
    pager.m_content->addChild("Page");
    PageMarker::Create(*pager.m_pageMarkers);
  }
  int shown = 0;
  pager.onPage = [&] { ++shown; };
  pager.Init();
  player.wait(8);
  // Drags, waits until the pager rests and returns its page. A page is 540 wide, so the content
  // must stand at -540 times the index, for example -1080 on page 2.
  const auto pageAfter = [&](float way) {
    player.drag({0, 0}, {way, 0});
    player.wait(10);
    EXPECT_FLOAT_EQ(pager.m_content->localPosition().x, -540.f * static_cast<float>(pager.index));
    EXPECT_FALSE(pager.moving || pager.isClick);
    return pager.index;
  };
  EXPECT_EQ(pageAfter(100), 0);
  // The border lies between 53 and 56 units: a shorter pull springs back, a longer one turns the
  // page. A pull to the right on page 0 has nowhere to go.
  EXPECT_EQ(pageAfter(-53), 0);
  EXPECT_EQ(pageAfter(-56), 1);
  after(pager.object(), 0.15f, [&] { pager.lock_flag = true; });  // in the middle of the next drag
  // The lock comes while the finger is still pulling, and the page has to slide back rather than
  // stop halfway. The second call finds the pager locked from the start.
  EXPECT_EQ(pageAfter(-200), 1);
  EXPECT_EQ(pageAfter(-200), 1);
  pager.lock_flag = false;
  player.tapPath("Next");
  player.wait(10);
  // Page 2 is the last, so a further pull leaves it there.
  EXPECT_EQ(pageAfter(-200), 2);
  EXPECT_FALSE(pager.m_buttonNext->active());
  EXPECT_TRUE(pager.m_pageMarkers->allInChildren<PageMarker>().at(2)->m_onImage->enabled());
  EXPECT_EQ(shown, 3);
}

TEST_F(Widgets, ACellOfTheBookMayAnswerOnlyForWhomThePlayerHasMet) {
  loadContent();
  CharacterBoxScript& cell = CharacterBoxScript::Create(&addPage("Book"));
  player.wait(12);
  int taps = 0;
  cell.SetTouchCallBack([&taps](auto&) { ++taps; });
  const auto kind = std::make_shared<MonsterInfo>(game().master.dicMonster->begin()->second);
  // The same cell is set up twice. The tap on the unmet monster must not count, and the one after
  // meeting it must.
  for (const bool met : {false, true}) {
    cell.SetBookInit(kind->id, kind, met, MonsterBoxManager::MonsterBook);
    player.tapAt(cell.object().worldPosition());
    EXPECT_EQ(taps, met ? 1 : 0);
  }
}

TEST_F(Widgets, TheTeamThatShowsIsTheOneForNests) {
  loadContent();
  UserGameInfo& user = *game().user;
  user.userMonsterInfo.addNewMonster("101000010");
  // Adds teams until no more are accepted, so the list has its full number of pages.
  while (user.userDeckInfo.addDeck()) {
  }
  // A reference to the stored choice, so every later check sees what the list writes into it. The
  // 7 lies beyond the last page, and the list has to correct it to 2.
  int& chosen = user.userDeckInfo.selected_deck.monsters_nest;
  chosen = 7;
  PagerPanelList::LoadAsync(addPage("Teams"), {});
  player.wait(10);
  PagerPanelList& list = *world().findType<PagerPanelList>();
  int pulls = 0;
  list.scrollRect->setBeginDragEvent([&pulls] { ++pulls; });
  // A page is at rest when it stands in the middle of the screen, at x 0, and the stored choice
  // has to agree with it.
  const auto restsOn = [&](int page) {
    player.wait(15);
    EXPECT_EQ(chosen, page);
    EXPECT_NEAR(list.content->children().at(static_cast<std::size_t>(page))->worldPosition().x, 0, 0.5);
  };
  restsOn(2);
  player.dragPath("Pages", {-200, 0});  // beyond the last page
  restsOn(2);
  player.tapPath("Left");
  restsOn(1);
  shot("lists/teams");
  player.dragPath("Pages", {40, 0}, 4);  // a short flick
  restsOn(0);
  EXPECT_FALSE(list.leftArrow->active());
  EXPECT_TRUE(list.rightArrow->active());
  list.isShowArrow = false;
  player.dragPath("Pages", {-40, 0}, 4);
  restsOn(1);
  EXPECT_FALSE(list.leftArrow->active() || list.rightArrow->active());
  // Only the three pulls on the pages count, not the tap on the arrow.
  EXPECT_EQ(pulls, 3);
}

TEST_F(Widgets, PlayersIconsComeByTheirKind) {
  loadContent();
  const auto framed = [](const char* image) {
    std::string name;
    // The callback writes into a local variable, so it has to run before this function returns;
    // nothing is waited for here.
    ProfileIconFactory::Create(image, [&](Object& icon) { name = icon.name; });
    return name;
  };
  // This way loads its object, so some frames pass before the name is returned. A callback later
  // than that would write to a variable that is gone.
  const auto plain = [this](const char* image) {
    std::string name;
    ProfileIconTextureManager::GetProfileIconObject(image, [&](Object& icon) {
      name = icon.name;
      EXPECT_EQ(icon.size(), (Vec2{76, 76}));
    });
    player.wait(3);
    return name;
  };
  EXPECT_TRUE(ProfileIconFactory::Initialize());
  // Only the first call does the work; a repeated one reports false.
  EXPECT_FALSE(ProfileIconFactory::Initialize());
  EXPECT_EQ(framed("Monster:nobody"), "ProfileMonsterIcon");
  EXPECT_EQ(framed("twitter:1"), "TwitterIcon(Clone)");
  // Refused are a third part, a missing second part and, for the plain way, a capital letter in
  // the kind. The framed way accepted that capital above.
  EXPECT_EQ(framed("monster:1:2") + framed("monster") + plain("Monster:101000010"), "");
  EXPECT_EQ(plain("monster:101000010"), "hinobils(Clone)");
  EXPECT_EQ(plain("monster:nobody"), "MonsterIconImage");
}

TEST_F(Widgets, ThirtyPicturesOfAccountsAreKeptForTenMinutes) {
  using Store = ProfileIconTextureManager;
  ProfileIconFactory::Initialize();
  int fetched = 0;
  // Replaces the real source by one that counts the requests and answers at once with a tiny
  // picture.
  Store::setSource(ProfileIconFactory::TWITTER, [&](const std::string&, Store::Fetched answer) {
    ++fetched;
    answer(Texture::standIn(4, 4));
  });
  const auto fetches = [&](int id) {
    const int before = fetched;
    Store::GetIconSprite(ProfileIconFactory::TWITTER, std::to_string(id),
                         [](const Sprite& got) { EXPECT_TRUE(got); });
    return fetched > before;
  };
  // These are 31 pictures for 30 places. The last one finds the store full and is not kept, which
  // is why asking for 30 again fetches it again.
  for (int id = 0; id <= 30; ++id) EXPECT_TRUE(fetches(id));
  EXPECT_TRUE(fetches(30));
  for (int second = 0; second < 599; ++second) world().step(1);
  // After 599 seconds picture 0 is still kept. Reading it does not extend its time: at 631 seconds
  // it has to be fetched anew.
  EXPECT_FALSE(fetches(0));
  for (int second = 0; second < 32; ++second) world().step(1);
  EXPECT_TRUE(fetches(0));
  // The source refers to a counter of this test and must not stay behind when the test ends.
  Store::setSource(ProfileIconFactory::TWITTER, {});
}

TEST_F(Widgets, ALoadThatIsGivenUpReportsNothing) {
  int reports = 0;
  const auto observe = [&](AssetLoadObserver& observer) {
    observer.Observe("", "", "Prefabs/Parts/Tab", AssetType::Prefab, [&](LoadState&) { ++reports; });
  };
  AssetLoadObserver kept, cancelled;
  observe(kept);
  observe(cancelled);
  cancelled.cancel();
  // This observer is destroyed at the end of the statement, before its load can finish. Like the
  // cancelled one it must stay silent, so only the kept one reports.
  observe(*std::make_unique<AssetLoadObserver>());
  player.wait(3);
  EXPECT_EQ(reports, 1);
}

TEST_F(Widgets, AWindowClosesByItsFirstButtonAlone) {
  const Ref<DialogWindow> window = DialogWindow::Open("確認", "", "OK", "キャンセル");
  player.wait(8);
  player.tapPath("DialogButton-Cancel(Clone)");
  player.wait(8);
  // The second button is recorded as touched, but the window stays open until the first one is
  // pressed.
  EXPECT_EQ(window->GetTouchState(), DialogWindow::TouchState::Button1);
  player.tapPath("DialogButton-OK(Clone)");
  player.wait(10);
  EXPECT_FALSE(DialogWindow::IsOpen());
}

TEST_F(Widgets, TabsTellTheirLinkAndATableCentresItsShorterColumn) {
  Object& sample = Template("Prefabs/Parts/TabsAndTable").instantiate(&addPage("Tabs"));
  std::string told;
  sample.child("Tabs").get<UITab>().Setcallback([&](Object& link) { told += link.name; });
  player.wait(8);
  player.tapPath("Tabs/Items");
  // The callback receives the object that the tab is linked to, not the tab itself, so Items tells
  // Search.
  EXPECT_EQ(told, "Search");
  EXPECT_NEAR(sample.child("Table/Picture").worldBounds().center().y, sample.child("Table").worldPosition().y,
              0.1);

  player.tapPath("Order");
  player.wait(2);
  shot("lists/dropdown");
  player.tapAt(ScriptedPlayer::reach(ScriptedPlayer::findText("レア")));
  Dropdown& order = sample.child("Order").get<Dropdown>();
  EXPECT_EQ(order.value(), 1) << "its list lies over the screen";

  int changes = 0;
  order.onChanged.add([&changes](int) { ++changes; });
  // Setting the value that is already chosen is no change, and neither is opening the list and
  // leaving it with the back key.
  order.set(1);
  player.tapPath("Order");
  player.pressBack();
  EXPECT_FALSE(order.isOpen());
  EXPECT_EQ(changes, 0);
  player.tapPath("Order");
  sample.setActive(false);
  player.wait(1);
  EXPECT_FALSE(world().find("Blocker")) << "nothing of the list stays when its page goes";
}

TEST_F(Widgets, WindowsWithOneButtonAnswerOnceAndGo) {
  int answers = 0;
  const auto count = [&answers] { ++answers; };
  // Tries to close the window twice, by its button and then by the back key, to show that the
  // listener is called only once. The reference turns false when the window has been destroyed.
  const auto close = [this](Ref<OneButtonDialog> window) {
    player.wait(10);
    player.tapAt(ScriptedPlayer::reach(window->button->object()));
    player.pressKey(key::back);
    player.wait(10);
    EXPECT_FALSE(window);
  };
  UIAlartDialog* alert = UIAlartDialog::Create("CanvasPoint", "FrontPoint", true, UIAlartDialog::ERROR);
  alert->SetOnClickListener(count);
  close(alert);
  UIPlaneDialog* plain = UIPlaneDialog::create("CanvasPoint", "FrontPoint");
  plain->setReturnButton(UIDialog::CALLBACK, count);
  close(plain);
  UIErrorDialog& error = UIErrorDialog::Create();
  error.SetInit(UIErrorDialog::CONNECTION);
  close(error);
  // The error dialog was given no listener, so only the other two windows answer.
  EXPECT_EQ(answers, 2);
}

TEST(SelectableList, StepsAndWrapsAndSurvivesRemovals) {
  SelectableList<int> list;
  // On an empty list stepping and jumping select nothing and do no harm.
  list.Next(true);
  list.SetLast();
  EXPECT_FALSE(list.isSelected());
  list.assign({10, 11, 12, 13, 14});
  list.Prev(true);
  EXPECT_FALSE(list.isSelected());
  list.SetFirst();
  EXPECT_EQ(list.GetPrevEntry(false), 0);
  // From the first entry this wraps to the last, 14. The next three calls lead nowhere: a step
  // past the end without wrapping, an index out of range and an entry that is not in the list.
  list.Prev(true);
  list.Next(false);
  list.SetCurrentIndex(5);
  list.SetCurrentEntry(99);
  EXPECT_EQ(list.GetSelectedEntry(), 14);
  // The selected index 4 is cut off, so nothing is selected and the entry reads as 0. A step
  // forward then begins at the first entry, 10.
  list.resize(3);
  EXPECT_EQ(list.GetSelectedEntry(), 0);
  list.Next(true);
  EXPECT_EQ(list.GetSelectedEntry(), 10);
}

TEST(InputFilter, KnowsWaysToReachSomebody) {
  using enum InputFilter::FilterName;
  // Each text must match its own filter and also be refused as a comment. Full-width digits count
  // in postal codes and in the later parts of phone numbers, and eight plain digits are already
  // taken for a phone number.
  const std::pair<const char*, InputFilter::FilterName> matching[] = {
      {"https://a.example/b?c=1", URL}, {"１２３-4567", POSTAL_CODE},
      {"090-１２３４-5678", TEL},       {"03　1234 5678", TEL},
      {"080１２３４５６７８", TEL},     {"12345678", TEL},
      {"た.ro@a-b.example", ADDRESS},   {"あ<b>い", HTML},
      {"か\u3099", SURROGATE}};
  for (const auto& [text, filter] : matching) {
    EXPECT_TRUE(InputFilter::isCheck(text, filter)) << text;
    EXPECT_TRUE(InputFilter::checkPostComment(text)) << text;
  }
  // Near misses that have to pass: seven digits, an address without its ending, an address
  // followed by other text, a comparison sign that opens no tag, and a number whose first digits
  // are full-width.
  for (const char* text : {"", "よろしく！", "http://a.example ここ", "http://", "1234567", "０９０12345678",
                           "12345-1-1234", "a@b", "1 < 2", "<\n>"})
    EXPECT_FALSE(InputFilter::checkPostComment(text)) << text;
}

TEST(UINumber, GroupsThousands) {
  // The minus sign does not count as a digit: -100 gets no comma, while -1234 becomes -1,234.
  for (const auto& [value, text] :
       {std::pair(0, "0"), {999, "999"}, {-100, "-100"}, {-1234, "-1,234"}, {1000000, "1,000,000"}})
    EXPECT_EQ(UINumber::grouped(value), text);
}

}  // namespace
