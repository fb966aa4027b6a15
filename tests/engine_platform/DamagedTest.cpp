/*
 * Feeds damaged templates, pictures, sheets, skeletons, sounds, bundles and fonts to the engine
 * and checks that each is reported in exactly one log line while the world keeps stepping. The
 * fixture sends the default spdlog logger into a string stream. One table holds for each case the
 * file, its bytes, the code that uses it and the text that the log must contain.
 */
#include <gtest/gtest.h>
#include <spdlog/sinks/ostream_sink.h>
#include <spdlog/spdlog.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/audio/Audio.h"
#include "engine/draw/Image.h"
#include "engine/draw/Sheets.h"
#include "engine/platform/Resources.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/template/Template.h"
#include "engine/text/Glyphs.h"
#include "engine/text/Text.h"

namespace {
using namespace engine;
namespace fs = std::filesystem;

// Damages every kind of file that the game reads. Each must give one log line with the file, place and
// reason, and the frames must go on.
class Damaged : public testing::Test {
 protected:
  Damaged() {
    // The folder is not removed after a test, so remains of an earlier run go first. Links inside
    // it are removed without touching what they point to.
    fs::remove_all(folder);
    fs::create_directories(folder);
    const auto sink = std::make_shared<spdlog::sinks::ostream_sink_mt>(log);
    // Prints the bare message, without time or level, so that a log line is just the text.
    sink->set_pattern("%v");
    spdlog::set_default_logger(std::make_shared<spdlog::logger>("test", sink));
  }
  // The sink writes into the member log, so the logger must be replaced before log is gone.
  ~Damaged() override { spdlog::set_default_logger(before); }

  std::string write(const std::string& name, const std::string& bytes) {
    std::ofstream(folder / name, std::ios::binary) << bytes;
    return folder / name;
  }

  const fs::path folder = fs::path(testing::TempDir()) / "damaged";
  std::ostringstream log;
  // Set before the constructor's body runs, and so still the logger from before the test.
  std::shared_ptr<spdlog::logger> before = spdlog::default_logger();
  World world;
};

TEST_F(Damaged, FilesGiveOneLineAndTheGameGoesOn) {
  const std::string picture = [] {
    const auto bytes = Texture::standIn(64, 64)->encodePng();
    return std::string(bytes.begin(), bytes.end());
  }();
  Object& object = world.create("Shown");
  object.setSize({10, 10});
  Image& image = object.add<Image>();
  // The guard turns an exception into a log line that begins with the object's name and the given
  // word, as in "Shown, open: ".
  const auto open = [&](const char* name) {
    world.guard(&object, "open", [&] { Template(name).instantiate(); });
  };
  const auto mount = [&](const char* name) {
    world.guard(&object, "bundle",
                [&] { resources().mountBundle(name, folder / (std::string(name) + ".bundle")); });
  };
  // This page is intact, so what the sheet cases report comes from the sheets themselves.
  write("Page.png", picture);
  // Expected lines that end in a colon leave the wording of the reason open. Far.sheet fails
  // because 60 + 9 = 69 goes beyond the page width of 64, and short.bundle because its list
  // promises 500 bytes and 3 follow.
  const struct {
    std::string file, bytes;
    std::function<void()> use;
    std::string line;
  } cases[] = {
      {"Torn.xml", "<Object>\n<Object", [&] { open("Torn"); }, "Shown, open: Torn.xml:2: "},
      {"Typo.xml", "<Object>\n<Imago/></Object>", [&] { open("Typo"); },
       "Shown, open: Typo.xml:2: unknown component Imago"},
      {"Empty.xml", "", [&] { open("Empty"); }, "Shown, open: Empty.xml:1: "},
      {"Cut.png", picture.substr(0, picture.size() / 2), [&] { image.sprite = sprite("Cut"); },
       "damaged picture Cut"},
      {"Noise.png", "no picture", [&] { EXPECT_FALSE(loadPicture("Noise")); }, "damaged picture Noise"},
      {"Bad.sheet", "page\tPage\t64\t64\nsprite\ta\t1\n", [&] { image.sprite = sprite("Bad:a"); },
       "Bad.sheet:2: neither a page nor a sprite"},
      {"Far.sheet", "page\tPage\t64\t64\nsprite\ta\t60\t5\t9\t9\t1\t0\t0\t0\t0\n", [&] { sheet("Far"); },
       "Far.sheet:2: a lies outside its page"},
      {"Bones.skel", "skeleton\nnonsense 1 2 3\n",
       [&] {
         TextForm<SkeletonFile> form;
         SkeletonFile file;
         // Called without a guard: a damaged skeleton does not throw here but is logged and leaves
         // data empty.
         form.parse(file, "Bones");
         EXPECT_FALSE(file.data);
       },
       "game, skeleton: Bones.skel:"},
      {"Hiss.ogg", "OggS and then nothing", [&] { EXPECT_FALSE(AudioClip::load("Hiss")); },
       "not an Ogg sound: Hiss"},
      {"other.bundle", "PK", [&] { mount("other"); }, "Shown, bundle: no asset bundle: other"},
      {"short.bundle", "ORVBUNDLE 1\na.png\t500\n\nabc", [&] { mount("short"); },
       "Shown, bundle: asset bundle cut off: short"},
      {"list.bundle", "ORVBUNDLE 1\na.png five\n\n", [&] { mount("list"); },
       "Shown, bundle: damaged list in asset bundle list"},
      {"face/vlgothic/VL-Gothic-Regular.ttf", "no font",
       [&] {
         // The other font is intact, so texts are still drawn with it.
         setFontFolder(folder / "face");
         // Created after the folder was changed, so that it meets the damaged font. The folder is
         // put back afterwards for whatever draws text later.
         Glyphs glyphs;
         EXPECT_GT(glyphs.advance(U'あ'), 0);
         setFontFolder("/usr/share/fonts/truetype");
       },
       "VL-Gothic-Regular.ttf is missing or damaged"},
  };
  // write() does not create folders, so this one must exist before the font case is written.
  fs::create_directories(folder / "face/vlgothic");
  fs::create_directory_symlink("/usr/share/fonts/truetype/motoya-l-maruberi",
                               folder / "face/motoya-l-maruberi");
  for (const auto& one : cases) write(one.file, one.bytes);
  resources().addFolder(folder);
  for (const auto& one : cases) {
    // Empties the log, so that each case is judged by its own output.
    log.str("");
    one.use();
    // Gives failures that show up only in a frame the chance to be logged, and a repeated message
    // the chance to be noticed.
    world.step(1 / 30.f);
    const std::string said = log.str();
    EXPECT_NE(said.find(one.line), std::string::npos) << one.file << " said: " << said;
    EXPECT_EQ(std::count(said.begin(), said.end(), '\n'), 1) << one.file << " said: " << said;
  }
  EXPECT_TRUE(image.sprite) << "a visible stand-in";
  // Only "Shown" is left: the failed templates have left no half built objects behind.
  EXPECT_EQ(world.roots().size(), 1u);
}

}  // namespace
