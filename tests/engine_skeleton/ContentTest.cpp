/*
 * Checks the built content against what the game expects of it: animations, bones, slots and
 * attachments that are looked up by name. Skeleton files are parsed directly from the build folder
 * with empty sprites, so these checks need no pictures. One test instead takes the longer way
 * through mounted bundles and templates into a running World. The content must therefore be built
 * before these tests run.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>

#include "engine/draw/Image.h"
#include "engine/object/World.h"
#include "engine/platform/Resources.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/template/Template.h"

// The skeletons made by the content build, read in the same way as in the game.

using namespace engine;
namespace fs = std::filesystem;

namespace {

const fs::path data = fs::path(BUILD_DIR) / "data";

std::shared_ptr<const SkeletonData> read(const fs::path& file) {
  std::ifstream stream(file, std::ios::binary);
  // Without this a missing file would be parsed as empty text, and the failure would not name the
  // file.
  if (!stream) throw std::runtime_error("missing " + file.string());
  // The function that should supply sprites returns empty ones, as names, bones and sizes are all
  // that is checked.
  return SkeletonData::parse(std::string(std::istreambuf_iterator<char>(stream), {}), file.filename(),
                             [](const std::string&) { return Sprite(); });
}

// Takes the names as one text separated by spaces and reports each missing one, not just the
// first.
void expectAnimations(const SkeletonData& figure, const std::string& names) {
  std::istringstream words(names);
  for (std::string name; words >> name;)
    EXPECT_TRUE(figure.findAnimation(name)) << figure.name << " has no animation " << name;
}

TEST(SkeletonContentTest, EveryMonsterOfTheTableHasItsFigure) {
  std::ifstream table(fs::path(SOURCE_DIR) / "content/tables/monster_object.tsv");
  std::string line;
  // Skips the line with the column names.
  std::getline(table, line);
  int count = 0;
  for (; std::getline(table, line); ++count) {
    // Only the first four columns are read; bundle and asset together give the path of the
    // figure's files.
    std::istringstream fields(line);
    std::string id, name, bundle, asset;
    std::getline(fields, id, '\t');
    std::getline(fields, name, '\t');
    std::getline(fields, bundle, '\t');
    std::getline(fields, asset, '\t');
    // A missing template ends the test here and prints the whole row.
    ASSERT_TRUE(fs::exists(data / "bundles" / bundle / (asset + ".xml"))) << line;
    const auto figure = read(data / "bundles" / bundle / (asset + ".skel"));
    expectAnimations(*figure, "st_stand st_walk st_attack st_damage st_dead st_start st_stand_Emerge");
    // findBone gives an index, and 0 is a valid one, so a bone is missing only if the result is
    // negative.
    for (const char* bone : {"root", "head", "p_center"})
      EXPECT_GE(figure->findBone(bone), 0) << asset << " has no bone " << bone;
    EXPECT_GT(figure->size.y, 80) << asset;
  }
  // A table that cannot be opened gives no rows, and the loop would pass without checking
  // anything.
  EXPECT_GE(count, 60);
}

TEST(SkeletonContentTest, MonsterComesOutOfItsBundle) {
  World world;
  std::vector<std::string> faults;
  world.onFault = [&](const std::string& text) { faults.push_back(text); };
  for (const auto& file : fs::directory_iterator(data / "assets/Android/monster")) {
    const std::string name = file.path().filename();
    if (name.starts_with("kitsumofu_") || name.starts_with("thumbnail_"))
      resources().mountBundle("monster/" + name.substr(0, name.rfind('_')), file.path());
  }
  Skeleton& fox = Template("bundle:monster/kitsumofu/kitsumofu").instantiate<Skeleton>();
  // One frame has to pass before the animation and the bones are asked for.
  world.step(0.1f);
  EXPECT_EQ(fox.current(), "st_stand");
  EXPECT_EQ(fox.object().size(), fox.data().size);
  // The bone p_center should lie about halfway up the figure, give or take 20.
  EXPECT_NEAR(static_cast<double>(fox.boneWorld("p_center")->y), static_cast<double>(fox.data().size.y / 2),
              20);

  const Image& small = Template("bundle:monster/thumbnail/kitsumofus").instantiate<Image>();
  EXPECT_EQ(small.sprite.size(), (Vec2{128, 128}));
  // faults.front() is evaluated only if the check fails, and then the list is not empty.
  EXPECT_TRUE(faults.empty()) << faults.front();
}

TEST(SkeletonContentTest, ProductionsHaveTheNamesThatTheGameAsksFor) {
  // Pairs of a skeleton's file name and the animations it must have. Where a list runs over
  // several literals, the space at the end of each keeps the names apart.
  const std::pair<const char*, const char*> figures[] = {
      {"btn_login", "btn_login btn_wait"},
      {"op_load", "startload_01 startload_02"},
      {"common_load", "load_000"},
      {"op_char_eff", "st_portalwait_eff"},
      {"eff_MapEmerge", "eff_Emerge"},
      {"eff_MapVanish", "zako_encount"},
      {"EffMonsterRare", "animation"},
      {"EffMonsterRareF", "animation"},
      {"SpanwEventRare", "eff_Emerge_character"},
      {"SpanwEventNest", "eff_Emerge_character"},
      {"StageLevelOpen", "animation"},
      {"sorane",
       "st_stand st_welcome st_trouble_start st_trouble st_description st_wink st_guts st_wow_start st_wow "
       "item_ruzarovode_start item_ruzarovode_loop st_stand_talk st_um_start st_um st_um_talk st_titlewait "
       "st_portalwait"},
  };
  // The skeleton that read() returns lives until the end of the whole call, so passing a reference
  // to it is enough.
  for (const auto& [name, animations] : figures)
    expectAnimations(*read(data / "game/Skeletons" / (std::string(name) + ".skel")), animations);

  const auto portal = read(data / "bundles/portals/portal/portal.skel");
  expectAnimations(*portal, "portal_sign");
  // Pairs of a slot and an attachment it must offer. A slot with several attachments, such as
  // portal_plate, appears once for each.
  const std::pair<const char*, const char*> slots[] = {
      {"portal_plate", "portal_icon_001"},
      {"portal_plate", "portal_icon_002"},
      {"portal_plate", "portal_icon_003"},
      {"icon", "non"},
      {"icon", "icon_shrine"},
      {"number_1", "9_1"},
      {"number_10", "off"},
      {"number_01", "0_1"},
      {"label", "label"},
      {"event", "event"},
      {"light", "light"},
      {"sign1", "sign1"},
      {"sign2", "off"},
      {"portal_icon_choice1", "portal_icon_choice1"},
      {"portal_icon_choice2", "off"},
      {"portal_icon_choice3", "portal_icon_choice3"},
  };
  for (const auto& [slot, attachment] : slots) {
    const int index = portal->findSlot(slot);
    // Must stop the test, since a negative index would become a huge one in the cast below.
    ASSERT_GE(index, 0) << slot;
    EXPECT_GE(portal->slots[static_cast<std::size_t>(index)].find(attachment), 0)
        << slot << ' ' << attachment;
  }
  expectAnimations(*read(data / "bundles/portals/nest/nest.skel"), "portal_popup portal_001");
}

}  // namespace
