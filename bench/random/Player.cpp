/*
 * Plays the game by chance through its input queue, one act after another, until the time is up,
 * the game is over or it has stood still too long. An act types, fights, roams the map or touches
 * something shown, and lets frames() run the game in between. frames() moves the game and its
 * clock together and has the witness look for faults at every tenth frame. The witness's
 * standstill in turn sways the next act and ends the play. Before all this the constructor puts
 * the player between the game and its clock, browser and network.
 */
#include "bench/random/Player.h"

#include <unistd.h>

#include <thread>

#include "engine/draw/DrawOrder.h"
#include "engine/draw/View.h"
#include "engine/platform/Browser.h"
#include "engine/platform/Clock.h"
#include "engine/platform/linux/Walker.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "engine/ui/Pointers.h"
#include "game/actor/ActorDetector.h"
#include "game/base/Random.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/device/WebRequest.h"
#include "game/map/MapController.h"
#include "game/net/http/OrvHttpManager.h"
#include "game/portal/lists/UIPortalListView.h"
#include "game/ui/navigation/FooterMenu.h"

using namespace Orvane;
using Kind = InputEvent::Kind;
using STATE = StateManager::STATE;
using Manager = Net::OrvHttpManager;

namespace {

// The first three must stay ordinary input, since types() draws from them alone two times out of
// three.
constexpr const char* texts[] = {"ソラ",
                                 "90003",
                                 "abcd1234",
                                 "",
                                 " ",
                                 "　",
                                 "😀👨‍👩‍👧",
                                 "'; DROP TABLE players;--",
                                 "<b>%s%n{}</b>\\",
                                 "ｱ\t\n\r\x01",
                                 "-99999999999999999999",
                                 "../../etc/passwd"};

// The cast to a reference throws if the location in use is not a Walker.
Walker& walker() { return dynamic_cast<Walker&>(Location::instance()); }

// Takes a point in the world's coordinates, with the origin in the middle, and turns it into the
// screen's, which the input expects.
void post(Kind kind, Vec2 at, int finger = 0) {
  input().post({.kind = kind, .finger = finger, .position = input().toScreen(at)});
}
void press(int key) {
  input().post({.kind = Kind::keyDown, .key = key});
  input().post({.kind = Kind::keyUp, .key = key});
}

// The same button means something else in another menu, or below another question.
std::string meaningOf(const Object& object) {
  // The result is the key into cost_: scene and path, then the chosen menu, then the text of each
  // popup around the object. The footer's own buttons leave out the menu, as they mean the same in
  // all of them.
  std::string meaning = world().activeScene() + object.path();
  if (game().footerMenu && meaning.find("Footer") == meaning.npos)
    meaning += std::to_string(static_cast<int>(game().footerMenu->selected()));
  for (const Object* at = &object; at; at = at->parent())
    if (const Text* head = at->name.starts_with("UIPopupDialog") ? at->findInChildren<Text>() : nullptr)
      meaning += head->text;
  return meaning;
}

}  // namespace

// Members are built in the order of the header, so calls_ exists before the witness takes a
// reference to it.
Player::Player(App::Options options, Trial trial, unsigned seed, int pace, const std::filesystem::path& diary)
    : dice_(seed),
      pace_(pace),
      clock_(Clock::now()),
      calls_(trial, seed),
      app_(std::move(options)),
      witness_(calls_, trial, diary) {
  // Pages the game wants to open go nowhere, but it is told that they opened.
  Browser::instance().opener = [](const std::string&) { return true; };
  // From here on the game's time is clock_, which moves with the frames played and not with the
  // real time.
  Clock::use([this] { return clock_.load(); });
  // Both real and note have to be set before the manager starts with calls_, because send() uses
  // them without a check.
  calls_.real = &Manager::sender();
  calls_.note = [this](const std::string& call) { witness_.note(call); };
  Manager::start(calls_, Manager::dispatcher());
  // These requests get no troubles and do not count as sent, but they do count as under way, so
  // frames() and the witness wait for them too. The capture keeps the former function; without it
  // the new one would call itself.
  WebRequest::send = [this, real = WebRequest::send](HttpRequest request, const WebRequest::Done& done) {
    ++calls_.underWay;
    real(std::move(request), [this, done](const HttpReply& reply) { --calls_.underWay, done(reply); });
  };
  // The game's own dice follow the same seed as the player's.
  Random::seed(seed);
}

void Player::play(double seconds) {
  while (!app_.over() && seconds_ < seconds && witness_.standstill() < 2) act();
}

void Player::frames(std::size_t count) {
  for (; count > 0 && !app_.over(); --count) {
    app_.frame(static_cast<float>(frameLength_) / 1000);
    clock_ += frameLength_;
    seconds_ += frameLength_ / 1000.0;
    // Replies take real time while the game's clock runs as fast as frames are computed. The sleep
    // keeps the game from racing ahead while it waits for a reply, starts up, logs in or
    // downloads.
    const bool waits = calls_.underWay > 0 || Manager::isCutOff() || game().state.state == STATE::INIT ||
                       !AppManager::getInstance().isActiveSceneLogin() || world().activeScene() == "Download";
    if (waits) std::this_thread::sleep_for(std::chrono::milliseconds(pace_));
    // With frames of 33 ms the witness looks about three times in a second of play, with 100 ms
    // once.
    if (++frames_ % 10 > 0 || app_.over()) continue;
    witness_.watch(seconds_);
    // Each call replaces the alarm before it, so it goes off only after 120 real seconds without a
    // look by the witness.
    alarm(120);  // ends a game that hangs
  }
}

// What takes a finger and is not covered.
std::vector<Player::Target> Player::targets() const {
  // Climbs from what is drawn to the nearest object that listens to pointers, or gives null. A
  // label on a button thus stands for the button.
  const auto takerOf = [](const Object* at) {
    while (at && !at->find<PointerListener>()) at = at->parent();
    return at;
  };
  std::vector<Target> all;
  // An object drawn in several parts is judged once, by its first part that can be touched.
  std::set<const Object*> seen;
  const std::vector<DrawEntry> order = drawOrder(world());
  for (const DrawEntry& entry : order) {
    const Object* taker = entry.touchable && entry.alpha > 0 ? takerOf(&entry.drawable->object()) : nullptr;
    if (!taker || !seen.insert(taker).second || blockingGroup(*taker)) continue;
    if (const auto* control = taker->find<Control>(); control && !control->usable()) continue;
    // Only the part within the view and the clip counts, and its centre is where the finger will
    // go.
    const Rect shown =
        taker->worldBounds().intersect(view().world()).intersect(entry.clip.value_or(view().world()));
    if (shown.w <= 0 || shown.h <= 0) continue;
    // The order runs from back to front, so the search from its end finds what lies on top at that
    // point. Only if this leads to the same taker would the tap reach it.
    const auto front = std::find_if(order.rbegin(), order.rend(),
                                    [&](const DrawEntry& other) { return hit(other, shown.center()); });
    if (front != order.rend() && takerOf(&front->drawable->object()) == taker)
      all.push_back({taker, shown.center(), taker->path()});
  }
  return all;
}

// Whole numbers from -270 to 269 across and from -480 to 479 up.
Vec2 Player::anywhere() {
  return {static_cast<float>(below(540)) - 270, static_cast<float>(below(960)) - 480};
}

// Each thing to touch costs one more than the cheapest that came after it, so the way to what is untried stays
// cheap.
Vec2 Player::somewhere() {
  // The targets hold plain pointers, so no frame may run between this call and their last use.
  std::vector<Target> all = targets();
  // A change of scene takes long.
  if (below(20) > 0)
    std::erase_if(all, [this](const Target& one) {
      // Nineteen times out of twenty the button that leads away from the wish is left out: the
      // map's for one who wants to be home, the home button for others.
      return one.name.ends_with(wish_ == "Home" ? "Buttons/Map" : "Bar/Home");
    });
  if (all.empty() || below(isHasty_ ? 6 : 30) == 0) return witness_.note("anywhere"), anywhere();
  // Shuffling lets chance decide between equal costs, as min returns the first of them. It also
  // makes all[0] a random pick.
  std::ranges::shuffle(all, dice_);
  const auto costOf = [this](const Target& one) { return cost_[meaningOf(*one.object)]; };
  const Target& cheapest = std::ranges::min(all, {}, costOf);
  // If the last thing touched has cost 0.5 and the cheapest now shown costs 2, the last rises to
  // 3. A dead end thus grows dear, and so does the way into it. The cost never falls.
  cost_[last_] = std::max(cost_[last_], costOf(cheapest) + 1);
  const Target& chosen = below(5) > 0 ? cheapest : all[0];
  // Each touch adds a half, so of two untried buttons the other one is cheaper next time.
  cost_[last_ = meaningOf(*chosen.object)] += 0.5;
  witness_.note(chosen.name.substr(chosen.name.size() - std::min<std::size_t>(chosen.name.size(), 60)));
  // Buttons are touched at the centre. On anything else the spot varies across the width, since
  // there the place of the touch can matter.
  const float aside = chosen.object->find<Button>() ? 0 : chosen.object->worldBounds().w;
  return chosen.at + Vec2{(Random::real() - 0.5f) * aside, 0};
}

void Player::tap(Vec2 at, int finger) { post(Kind::press, at, finger), post(Kind::lift, at, finger); }

// The first target that fits wins, in the order of drawing; the order of the ends gives no
// preference. True means that the tap is done and 15 frames have passed.
bool Player::tapIfShown(std::initializer_list<const char*> ends) {
  for (const Target& target : targets())
    for (const char* end : ends)
      if (target.name.ends_with(end)) return witness_.note(end), tap(target.at), frames(15), true;
  return false;
}

// False leaves the turn to the other acts: without a running battle, under a dialog, and by chance
// one time in five, or in two when hasty.
bool Player::fights() {
  const MapBattleManager* battle = MapBattleManager::getInstance();
  if (!battle || battle->updateManager->isEnd || game().state.isDialog || below(isHasty_ ? 2 : 5) == 0)
    return false;
  if (isIdle_) return witness_.note("looks on"), frames(60), true;
  witness_.note("strikes");
  // Frames may end the battle or start another, so the instance is compared before each blow and
  // the old pointer is not followed again.
  for (std::size_t blows = below(40); blows > 0 && MapBattleManager::getInstance() == battle; --blows)
    tap({0, 60}), frames(2 + below(3));
  return true;
}

// Towards a monster, a nest or a portal, and a tap on it.
bool Player::roams() {
  if (!game().state.isMap() || !MapController::instance || below(3) == 0) return false;
  if (wish_ == "Home") return tapIfShown({"Bar/Home"});
  if (below(12) == 0) return tapIfShown({"Area/Toggle"});
  if (game().UIPortalList && game().UIPortalList->get<UIPortalListView>().isOnView() &&
      tapIfShown({below(3) > 0 ? "Chosen/Buttons/Button1" : "Chosen/Buttons/Button2"}))
    return true;
  const MapController& map = *MapController::instance;
  // Actors may vanish while the player walks, so references are kept that can be tested after the
  // frames.
  std::vector<Ref<Object>> seen;
  for (const auto& actor : map.listOfActor->children())
    if (const auto* figure = actor->find<ActorDetector>();
        figure && figure->isRenderEnabled() &&
        (actor->tag == wish_ || (actor->tag == "Nest" && wish_ == "Monster")))
      seen.emplace_back(*actor);
  if (seen.empty()) return witness_.note("looks around"), walks(), frames(90), true;
  const Ref<Object> actor = seen[below(seen.size())];
  witness_.note("goes to a " + actor->tag);
  const GeoPos place =
      map.LocalToCoord(actor->localPosition() - map.mapViewScreenSizeHalf, map.GetMapCenterCoord());
  // The goal lies 20 metres beside the actor, not on it.
  walker().walkTo(moved({place.Latitude, place.Longitude}, 0, -20));
  // Gives up after 100 rounds of 10 frames, or when the actor or the map is gone. Within 200 units
  // of the origin it is near enough to tap.
  for (int i = 0; i < 100 && actor && game().state.isMap() && actor->worldPosition().length() > 200; ++i)
    frames(10);
  if (actor) tap(actor->toWorld()({0, 24}));
  if (isHasty_ && below(2) > 0) frames(below(20)), tap(somewhere(), 1);
  return frames(20), true;
}

// Up to 600 metres from the present place along each of the two directions.
void Player::walks() {
  const auto metres = [this] { return static_cast<double>(below(1200)) - 600; };
  walker().walkTo(moved(walker().place(), metres(), metres()));
}

bool Player::types() {
  if (!input().focus() || below(3) == 0) return false;
  witness_.note("types");
  // Either leaves the old text, so that the new one is added to it, or presses backspace 20 times.
  for (std::size_t old = below(2) * 20; old > 0; --old) press(key::backspace);
  // Often a name or a number that will do.
  std::string text = texts[below(3) > 0 ? below(3) : below(std::size(texts))];
  if (below(20) == 0) text.append(9000, 'x');
  input().post({.kind = Kind::text, .text = text});
  if (below(2) > 0) press(key::enter);
  return frames(below(10)), true;
}

void Player::act() {
  // The first act always sets a mood, as moodEnds_ starts at 0. Each lasts 60 to 659 seconds of
  // play.
  if (seconds_ >= moodEnds_) {
    constexpr const char* wishes[] = {"Home", "Monster", "Portal"};
    wish_ = wishes[below(std::size(wishes))];
    isHasty_ = below(3) == 0, isIdle_ = below(12) == 0;
    frameLength_ = below(5) > 0 ? 33 : 100;  // the longest that the window lets a frame be
    moodEnds_ = seconds_ + 60 + static_cast<double>(below(600));
  }
  const auto goesBack = [this] { witness_.note("back"), press(key::back), frames(15); };
  // Above 1 something has lasted longer than its limit. Going back may free the game before play()
  // gives up at 2.
  if (witness_.standstill() > 1 && below(3) > 0) return goesBack();
  // Who leaves at every chance sees little.
  if (AppManager::getInstance().IsAppQuitDialog() && below(300) > 0) return goesBack();
  // The order matters: each returns true only if it has used the turn, and then the rest is
  // skipped.
  if (types() || fights() || roams()) return;
  const STATE state = game().state.state;
  if (wish_ != "Home" && state == STATE::MYPAGE && below(2) > 0 &&
      tapIfShown({"Buttons/Map", "FirstMap/Button"}))
    return;
  if (wish_ != "Home" && state == STATE::UI && world().activeScene() == "MyPage" && below(8) == 0)
    return goesBack();

  // A calm player rolls only one time in five, and half of those rolls are below 50 as well, so
  // nine of ten turns come to a plain tap.
  const std::size_t kind = isHasty_ || below(5) == 0 ? below(100) : 0;
  if (kind < 50) {
    tap(somewhere());
  } else if (kind < 62) {
    const Vec2 at = somewhere();
    witness_.note("twice"), tap(at), frames(below(4)), tap(at);
  } else if (kind < 69) {
    witness_.note("two fingers"), tap(somewhere(), 0), tap(somewhere(), 1);
  } else if (kind < 73) {
    witness_.note("with the back key"), tap(somewhere()), frames(below(4)), press(key::back);
  } else if (kind < 81) {
    const Vec2 from = somewhere(), way = anywhere() - from;
    witness_.note("drags"), post(Kind::press, from);
    // Six moves with a frame before each, so the game sees the finger travel and not jump.
    for (int i = 1; i <= 6; ++i) frames(1), post(Kind::move, from + way * (static_cast<float>(i) / 6));
    post(Kind::lift, from + way);
  } else if (kind < 86) {
    const Vec2 at = somewhere();
    witness_.note("holds"), post(Kind::press, at), frames(below(60)), post(Kind::lift, at);
  } else if (kind < 95) {
    goesBack();
  } else if (kind < 97) {
    witness_.note("sleeps"), world().pause(true), frames(below(2));
    // One sleep in eight lasts up to twelve hours on the game's clock. seconds_ stays as it is, so
    // neither the length of play nor the witness's limits notice.
    if (below(8) == 0) clock_ += static_cast<std::int64_t>(below(12 * 3600)) * 1000;
    world().pause(false);
  } else if (kind < 98) {
    witness_.note("walks"), walks();
  } else {
    witness_.note("waits"), frames(below(300));
  }
  // At least one frame passes, so what was posted is handled before the next act: 12 to 23 frames
  // when calm, mostly 1 to 8 when hasty.
  frames(isHasty_ ? 1 + below(below(3) == 0 ? 40 : 8) : 12 + below(12));
}
