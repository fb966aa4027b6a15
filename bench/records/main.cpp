// Loads the game's master tables and a sample player, prints the team with its passive bonuses, stores and
// reads the options, and measures what the records cost.
#include <fmt/format.h>

#include <filesystem>

#include "bench/Measure.h"
#include "engine/platform/Resources.h"
#include "game/base/TSVReader.h"
#include "game/core/GameManager.h"
#include "game/data/master/MasterConvertManager2.h"
#include "game/data/player/UserGameInfoSerialize.h"

namespace {
using namespace Orvane;

// value() throws when the resource is absent, so a missing table ends the program here instead of
// passing as an empty text.
std::string table(const std::string& name) {
  return engine::resources().read("tables/" + name, ".tsv").value();
}

// The &= still calls its right side after a failure, so one bad table makes the result false but
// does not keep the others from being loaded.
bool loadTables() {
  bool whole = MasterConvertManager2::LoadMasterSettingFromResource() > 0;
  for (const std::string& path : engine::resources().below("tables", ".tsv")) {
    const std::string name = std::filesystem::path(path).filename().string();
    whole &= MasterConvertManager2::SetByMasterName(name, table(name));
  }
  return whole;
}

// Makes a player with a box of 500 monsters, a complete monster book, and the first five monsters as a team.
void makePlayer() {
  game().initGame();
  UserGameInfo& user = *game().user;
  // Goes over the monster table until the box is full: with 200 kinds that is two whole passes and
  // 100 of a third. The break leaves only the inner loop, and the same count then ends the outer
  // one. The table needs at least one row.
  while (user.userMonsterInfo.count() < 500)
    for (const auto& [id, monster] : *game().master.dicMonster) {
      user.userMonsterInfo.addNewMonster(id);
      user.userMonsterBookInfo.updateBook({.monsterID = id, .getMonster = true, .highestLevel = 30});
      if (user.userMonsterInfo.count() == 500) break;
    }
  user.userDeckInfo.addDeck();
  std::size_t place = 0;
  for (const auto& [key, monster] : user.userMonsterInfo.monsterDic)
    if (place < 5) user.userDeckInfo.getDeckInfo(0)->member[place++].initMember(*monster);
  user.userPassiveSkillInfo.reflectionPassiveSkill();
  user.userPassiveSkillInfo.StateIDSet();
}

// The bonuses are applied to a copy, so the box keeps its plain values. The second copy must be
// made before calcPassiveSkill(), or both printed numbers would be the same.
void printTeam() {
  const UserGameInfo& user = *game().user;
  for (const DeckMember& member : user.userDeckInfo.getSelectDeck()->member) {
    MonsterInfo monster = *user.userMonsterInfo.getMonsterInfo(member.m_monsterKey);
    const MonsterInfo plain = monster;
    user.userPassiveSkillInfo.calcPassiveSkill(monster);
    fmt::print("  {}  life {} -> {}  attack {} -> {}  defence {} -> {}  seconds an attack {:.2f} -> {:.2f}\n",
               monster.name, plain.hp, monster.hp, plain.attack, monster.attack, plain.defence,
               monster.defence, plain.speed, monster.speed);
  }
}

// Saves 0.25 and then sets 1 in memory, so that a load which brings nothing back is noticed. A
// float holds 0.25 without rounding, which allows the exact comparison.
bool optionsComeBack() {
  UserOptionInfo& options = game().userOptionInfo;
  options.BGMvolume(0.25f);
  UserGameInfoSerialize::saveOptionInfo();
  options.BGMvolume(1);
  return UserGameInfoSerialize::loadOptionInfo() && options.BGMvolume() == 0.25f;
}

// The monster table, which is the widest one, extended to this many rows.
std::string manyMonsters(int rows) {
  const std::string source = table("monster");
  const std::size_t header = source.find('\n') + 1;
  std::string text = source.substr(0, header);
  // The id counts on over repeated passes, so copies of one row stay distinct: the third row
  // written begins with 3, whatever its id was. A line without a tab would make substr() throw.
  for (int id = 1; rows > 0;) {
    // The view is cut from source itself, as a substr() of the string would be a temporary that is
    // gone after this statement.
    std::string_view rest = std::string_view(source).substr(header), line;
    while (rows > 0 && TSVReader::takeLine(rest, line)) {
      text += std::to_string(id++);
      text += line.substr(line.find('\t'));
      text += '\n';
      --rows;
    }
  }
  return text;
}

void measure() {
  const MasterGameInfo& master = game().master;
  std::vector<std::string> ids;
  for (const auto& [id, monster] : *master.dicMonster) ids.push_back(id);
  std::int64_t sum = 0;
  const int lookups = 1000000;
  const double lookup = milliseconds(5, [&] {
    for (int i = 0; i < lookups; ++i)
      sum += master.getMonsterInfo(ids[static_cast<std::size_t>(i) % ids.size()])->hp;
  });
  const double totals = milliseconds(20, [] {
    UserGameInfo& user = *game().user;
    user.userPassiveSkillInfo = {};
    user.userPassiveSkillInfo.reflectionPassiveSkill();
    for (const auto& [key, monster] : user.userMonsterInfo.monsterDic) {
      const PassiveSkillState state = user.userPassiveSkillInfo.getPassiveSkillState(*monster);
      if (state.attackRate < 0) std::abort();
    }
  });
  // The text is built outside the measured work. This reading comes last, because it loads
  // dicMonster, which the look-ups use.
  const std::string many = manyMonsters(20000);
  const double reading = milliseconds(5, [&] { MasterConvertManager2::SetByDicName("dicMonster", many); });
  fmt::print("20,000 rows: {:.0f} ms (at most 150)\n", reading);
  // 40 ms for the million look-ups are 40 ns each. Using sum here keeps the loop from being
  // dropped as useless.
  fmt::print("a look-up: {:.0f} ns (at most 50)\n", lookup * 1e6 / lookups + (sum == 0));
  fmt::print("passive totals of a box of 500: {:.2f} ms (at most 1)\n", totals);
}

}  // namespace

int main() {
  engine::resources().addFolder(SOURCE_DIR "/content");
  if (!loadTables()) return 1;
  makePlayer();
  fmt::print("team:\n");
  printTeam();
  // Only lost options or unread tables make the exit code 1; the limits printed by measure() do
  // not change it.
  const bool options = optionsComeBack();
  fmt::print("options {}\n", options ? "came back" : "WERE LOST");
  measure();
  return options ? 0 : 1;
}
