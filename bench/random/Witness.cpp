/*
 * Watches a game played by chance, keeps a diary of the steps and reports each kind of fault once,
 * with a picture. watch() gathers what is wrong or stuck at the moment, measures how long each
 * thing has lasted, and turns what lasts too long into a fault and a measure of standstill. At
 * rest it also compares the player's belongings with the server's, over several calls, since the
 * reply takes time. Counts go to a tally in shared memory.
 */
#include "bench/random/Witness.h"

#include <fmt/format.h>
#include <spdlog/spdlog.h>
#include <sys/mman.h>

#include <sstream>

#include "engine/draw/DrawOrder.h"
#include "engine/draw/Screen.h"
#include "engine/text/Text.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/scenes/App.h"
#include "game/ui/navigation/HeaderMenu.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/widgets/UINumber.h"
#include "tests/GameTest.h"

using namespace Orvane;
using STATE = StateManager::STATE;

namespace {

// A clock is no reaction, and a fault with another number is the same fault.
std::string withoutDigits(std::string text) {
  std::erase_if(text, [](char sign) { return sign >= '0' && sign <= '9'; });
  return text;
}

// Made of the scene, the visible drawables and their texts, so movement or a new colour alone does
// not count as change. Addresses will do, as the hash is compared only within one process.
std::size_t hashOfPicture() {
  std::string all = world().activeScene();
  for (const DrawEntry& entry : drawOrder(world())) {
    if (entry.alpha <= 0) continue;
    all += fmt::format("{}", static_cast<const void*>(entry.drawable));
    if (const auto* text = dynamic_cast<const Text*>(entry.drawable)) all += withoutDigits(text->text);
  }
  return std::hash<std::string>()(all);
}

// What should not be seen together for more than a moment.
std::vector<std::string> oddities(bool isAtRest) {
  std::vector<std::string> found;
  const STATE state = game().state.state;
  // Without the header there is nothing to compare, and forced events are exempt from all these
  // checks.
  if (!game().headerMenu || game().state.isForceEvent()) return found;
  if (MapBattleManager::getInstance() && (isAtRest || state == STATE::UI))
    found.emplace_back("a battle runs beside the scene or its menus");
  for (const char* point : {"UIPoint", "UIHFPoint", "UIFPoint"})
    if (const Object* place = LayerSet::getParentCanvasPoint(point);
        place && (isAtRest || state == STATE::BATTLE))
      for (const UIController* screen : place->allInChildren<UIController>())
        if (screen->state() == UIController::WAIT)
          found.push_back(screen->object().name + " lies over the scene or a battle");
  const UserGameInfo& user = *game().user;
  // Checked at home only.
  if (state == STATE::MYPAGE &&
      (game().headerMenu->m_haveCoin->text != UINumber::grouped(user.money) ||
       game().headerMenu->m_haveDiamond->text != UINumber::grouped(user.userInfo.gamePurchase)))
    found.emplace_back("the header shows another purse than the player's");
  return found;
}

// What the player owns, by name. After a failed save the game keeps the teams as he wanted them.
std::map<std::string, std::string> belongings(bool withTeams) {
  const UserGameInfo& user = *game().user;
  std::map<std::string, std::string> all = {
      {"purse", fmt::format("{} {} {}", user.money, user.medal, user.userInfo.gamePurchase)},
      {"level", fmt::format("{} {} {}", user.level, user.exp, user.monsterLevel)},
      {"access", fmt::format("{} {}", user.portalAccessLevel, user.portalAccessLevelExp)},
      {"room", std::to_string(user.userMonsterMax)},
      {"name", user.userInfo.userName + "/" + user.userInfo.profilComment}};
  // Empty stacks are left out, so an item used up and an item never owned compare as equal.
  for (const auto& stack : user.userItemInfo.itemList)
    if (stack->value > 0) all["item " + stack->itemInfo->itemID] = std::to_string(stack->value);
  for (const auto& [key, one] : user.userMonsterInfo.monsterDic)
    all["monster " + key] = fmt::format("{} {}+{} {}+{}", one->id, one->level, one->exp,
                                        one->activeSkillLevel, one->activeSkillExp);
  for (std::size_t i = 0; withTeams && i < user.userDeckInfo.deckList.size(); ++i) {
    const DeckInfo& team = *user.userDeckInfo.deckList[i];
    std::string& text = all[fmt::format("team {}", i)];
    text =
        fmt::format("{} {} {} {}", team.autoskill, team.autoheal, team.autoheal_threshold, team.heal_item_id);
    for (const DeckMember& member : team.member)
      text += member.m_enable ? " " + member.m_monsterKey : " none";
  }
  return all;
}

}  // namespace

Tally& Tally::shared() {
  // The mapping is shared, so processes forked after the first call count into the same tally.
  // Those forked before it would each get their own.
  static Tally& tally =
      *new (mmap(nullptr, sizeof(Tally), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Tally;
  return tally;
}

void Tally::fault(const std::string& text) {
  ++faults;
  fmt::print("{}\n", text);
  // Flushed at once, because a trial may kill the process at any moment.
  std::fflush(stdout);
}

Witness::Witness(const Calls& calls, Trial trial, const std::filesystem::path& diary)
    : log_(std::make_shared<ErrorSink>()),
      calls_(calls),
      trial_(trial),
      diary_(diary),
      steps_(diary.string() + ".txt", std::ios::app) {
  // Takes the place of all former sinks, so log lines go to log_ alone, where watch() collects
  // them.
  spdlog::default_logger()->sinks() = {log_};
}

void Witness::note(const std::string& step) {
  // The time is that of the last watch(). endl writes each step through, so the diary keeps the
  // last one before a kill.
  steps_ << fmt::format("{:.1f} {} {}: {}", now_, world().activeScene(), static_cast<int>(game().state.state),
                        step)
         << std::endl;
}

void Witness::fault(const std::string& text) {
  note("FAULT " + text);
  // Repeats still go into the diary, but are neither counted nor pictured again.
  if (!known_.insert(withoutDigits(text)).second) return;
  const std::string picture = fmt::format("{}-{}.png", diary_.string(), known_.size());
  Tally::shared().fault(diary_.filename().string() + ": " + text);
  // Created at the first fault and kept for later ones, so a run without faults needs no screen.
  static Screen screen({.title = "random play", .visible = false, .vsync = false});
  const auto png = screen.shot(world())->encodePng();
  std::ofstream(picture, std::ios::binary)
      .write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
}

void Witness::watch(double now) {
  // The exchange stores the new time and returns the old one: a look at 3.3 and the next at 3.6
  // add 0.3 seconds.
  Tally::shared().seconds += now - std::exchange(now_, now);
  for (const std::string& line : log_->take())
    if (trial_ != Trial::damage) fault(line);

  const STATE state = game().state.state;
  const bool isAtRest = state == STATE::MYPAGE || game().state.isMap();
  // Holds only what is true right now, with the time it may last.
  std::map<std::string, double> limits;  // in seconds
  std::istringstream locks(App::locks());
  // A group may be switched off for good, and a battle may lie over what is locked.
  for (std::string lock; std::getline(locks, lock);)
    if (!lock.ends_with("does not answer") && (state != STATE::BATTLE || lock.ends_with("call runs")))
      limits[lock] = 240;
  if (AppManager::getInstance().isActiveSceneLogin() && !isAtRest) limits["neither home nor map"] = 600;
  const std::size_t before = std::exchange(shown_, hashOfPicture());
  if (shown_ == before) limits["nothing changes"] = 90;
  const std::vector<std::string> odd = oddities(isAtRest);
  for (const std::string& oddity : odd) limits[oddity] = 3;

  // What has ended loses its start, so if it comes back its time runs from zero.
  std::erase_if(since_, [&limits](const auto& one) { return !limits.contains(one.first); });
  standstill_ = 0;
  for (const auto& [what, limit] : limits) {
    // try_emplace keeps the first moment. If nothing has changed since second 100, with a limit of
    // 90, held is 1 at second 190 and 2 at 280.
    const double held = (now - since_.try_emplace(what, now).first->second) / limit;
    const bool isOdd = std::ranges::count(odd, what) > 0;
    // Oddities are faults as soon as their limit is over. The rest get twice the time, in which
    // the player can still try to go back.
    if (held > (isOdd ? 1 : 2)) fault(what);
    if (!isOdd) standstill_ = std::max(standstill_, held);
  }
  if (trial_ != Trial::damage) compare(isAtRest);
}

// After each rest in which nothing is under way, the server is asked for the player. He must be the game's.
void Witness::compare(bool isAtRest) {
  // Called at every look, it goes on where it stopped: one call sends the request, later ones wait
  // for the reply, the last compares.
  if (!isAtRest || game().state.isForceEvent() || calls_.underWay > 0) return;
  if (!load_) {
    // If nothing was sent since the last comparison, there is nothing new to check.
    if (calls_.sent == compared_ || !AppManager::getInstance().isActiveSceneLogin()) return;
    // The one more is the request itself. After 41 calls 42 are expected; if 43 were sent by the
    // time of the reply, it is dropped and asked for again.
    compared_ = calls_.sent + 1;
    load_ = Net::Api::send<Net::Api::LoadUser>(nullptr);
    return;
  }
  if (load_->isProcessing()) return;
  const auto load = std::exchange(load_, nullptr);
  if (!load->GetResponse().success || calls_.sent != compared_) return;  // another call came between
  const bool withTeams = trial_ == Trial::time;
  const auto own = game().user;
  const auto before = belongings(withTeams);
  // The reply is parsed into whatever user the game holds, so a copy takes the player's place
  // until its belongings are read.
  game().user = std::make_shared<UserGameInfo>(*own);
  game().ResponseParse(load->GetResponse());
  auto kept = belongings(withTeams);
  game().user = own;
  std::string differences;
  // The exchange also enters names that the server lacks, with an empty value. A purse of 500 here
  // and 450 there reads "500 for 450".
  for (const auto& [name, value] : before)
    if (const std::string other = std::exchange(kept[name], value); other != value)
      differences += fmt::format(" {}: {} for {};", name, value, other);
  // What is left are names that only the server knows.
  for (const auto& [name, value] : kept)
    if (!before.contains(name)) differences += fmt::format(" {}: nothing for {};", name, value);
  if (!differences.empty()) fault("the game's player is not the server's:" + differences);
}
