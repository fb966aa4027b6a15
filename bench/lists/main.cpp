/*
 * Opens the sale screen nine times over a full box, turns its pages, sorts, picks and closes it,
 * then previews one strengthening with growing amounts of food. Each kind of step has its own
 * Times, which gathers samples over all rounds and separates the first round when printed. The box
 * is filled once, after the local content is loaded, because its monsters come from the master
 * data.
 */
#include <fmt/format.h>

#include <algorithm>

#include "bench/Drawing.h"
#include "bench/Measure.h"
#include "game/core/GameManager.h"
#include "game/scenes/App.h"
#include "game/scenes/LocalContent.h"
#include "game/strengthen/UIStrengthening.h"
#include "game/strengthen/sale/UIMonsterSell.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIController.h"

// Measures a box of 500 monsters on the sale screen, and the preview of a strengthening, in processor time of
// the frame thread.

using namespace Orvane;

namespace {

constexpr int rounds = 9;  // the first round also makes glyphs and textures

// Expects equally many samples from each round, in order, since only their position tells the
// round.
struct Times {
  std::vector<double> all;

  template <class Run>
  void add(Run run) {
    const double start = threadMilliseconds();
    run();
    all.push_back(threadMilliseconds() - start);
  }
  void print(const char* what) {
    // The first ninth of the samples is the first round: of 90 frames of fade-in, 10. The previews
    // have no rounds, so there it is simply the first 22 of 199.
    const auto later = all.begin() + std::ssize(all) / rounds;
    const double first = *std::max_element(all.begin(), later);
    // Removes the first round for good, so print can be called only once for each object.
    all.erase(all.begin(), later);
    std::ranges::sort(all);
    fmt::print("{:<30} first round: most {:6.2f}   later: median {:6.2f}  most {:6.2f}\n", what, first,
               all[all.size() / 2], all.back());
  }
};

void fillBox(UserGameInfo& user) {
  user.setTutorialStep(3);
  UserMonsterInfo& box = user.userMonsterInfo;
  // Goes through all kinds again and again until the box is full, so most kinds occur several
  // times if there are few.
  while (box.count() < 500)
    for (const auto& [id, kind] : *game().master.dicMonster) {
      if (box.count() == 500) break;
      MonsterInfo& monster = *box.getMonsterInfo(box.addNewMonster(id));
      // Spreads the levels from 1 to the kind's maximum: the tenth monster with a maximum of 30
      // gets 1 + 70 % 30 = 11.
      monster.level = 1 + box.count() * 7 % kind.levelMax;
      monster.activeSkillLevel = 1;
    }
}

template <class T>
T& open(const char* path) {
  return Template(path).instantiate<T>(LayerSet::getParentCanvasPoint("UIPoint"));
}

}  // namespace

// With any argument, nothing is drawn.
int main(int arguments, char**) {
  App::Options options;
  options.data = BUILD_DIR "/data";
  options.scene = "Stage";
  options.virtualTime = true;
  App app(options);
  Screen screen({.title = "bench", .visible = false, .vsync = false});
  const auto frame = [&] {
    app.frame();
    // The program's name counts as one argument, so 1 means that none was given.
    if (arguments == 1) draw(screen);
  };
  const auto play = [&](int count, Times& times) {
    for (int i = 0; i < count; ++i) times.add(frame);
  };
  // The samples in settling are not printed; they only take frames that would disturb the others.
  Times settling, opening, fadeIn, turns, sorting, resorts, gathering, picks, closing, previews;
  play(5, settling);
  loadLocalContent(options.data);
  fillBox(*game().user);

  for (int round = 0; round < rounds; ++round) {
    Ref<UIMonsterSell> sale;
    // Includes the first frame, in which the new screen does its first work, and not just its
    // creation.
    opening.add([&] {
      sale = open<UIMonsterSell>("Prefabs/Monster/Sell/UIMonsterSell");
      frame();
    });
    play(10, fadeIn);
    for (int page = 0; page < 5; ++page) {
      sale->pages->MonsterScrollStart(true);
      play(7, turns);
    }
    for (const SortState key : {SortState::HP, SortState::Rarity, SortState::Level}) {
      // The frame that starts a new order and the three after it share one list, so the median
      // mostly describes the later ones and the maximum shows the worst.
      resorts.add([&] {
        sale->SortStart(static_cast<int>(key));
        frame();
      });
      play(3, resorts);
      // Times the sort alone, without a frame around it.
      sorting.add([&] { game().GetSortObject()->SortStart(sale->_DicMonster); });
    }
    picks.add([&] { sale->CreateMonsterInfo(*sale->_DicCharcterBox.begin()->second); });
    // The result is dropped, since only the time of gathering and adding up matters.
    gathering.add([] { getCoinAndMedal(SaleFilter{{true, true, true}, false}.gather()); });
    // Started outside the measurement; the nine frames that follow are what closing costs.
    sale->object().get<UIController>().startFadeOut();
    play(9, closing);
  }

  auto& feeding = open<UIStrengthening>("Prefabs/Monster/Strengthening/UIStrengthening");
  feeding.MonsterSet(*game().user->userMonsterInfo.monsterDic.begin()->second);
  play(2, settling);
  // Sets amounts from 1 to 199 without frames between them, so a sample holds only the change of
  // the list and the new text.
  for (int count = 1; count < 200; ++count)
    previews.add([&] {
      feeding.feeding().Add_ItemInUseList(*game().master.getItemInfo("301"), count);
      feeding.SetItemExpText();
    });

  fmt::print("milliseconds of the frame thread\n");
  opening.print("the box opens");
  fadeIn.print("a frame of its fade-in");
  turns.print("a frame of a page turn");
  sorting.print("SortObject::SortStart");
  resorts.print("a frame of sorting anew");
  closing.print("a frame of closing");
  picks.print("a pick");
  gathering.print("gathering for a sale in bulk");
  previews.print("a preview");
}
