#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>
#include <string>
#include <vector>

#include "bench/Measure.h"
#include "engine/draw/DrawOrder.h"
#include "engine/platform/Resources.h"
#include "engine/template/Template.h"
#include "engine/ui/Ui.h"

// Measures what objects cost without drawing: a frame of an idle scene, computing the draw order (needed for
// drawing and for every moving finger), and opening and closing a screen from its template. It takes the time
// of this thread only, which does not depend on other programs.

namespace {

using namespace engine;

double median(int runs, const std::function<void()>& run) {
  std::vector<double> times;
  for (int i = 0; i < runs; ++i) {
    const double start = threadMilliseconds();
    run();
    times.push_back(threadMilliseconds() - start);
  }
  std::nth_element(times.begin(), times.begin() + runs / 2, times.end());
  return times[static_cast<std::size_t>(runs / 2)];
}

// The XML of a screen with rows of five objects: a box with an icon, two texts and a button.
std::string screen(int rows) {
  std::string xml = "<Object name='Screen' size='540 960'><CanvasGroup/>";
  for (int i = 1; i < rows; ++i)
    xml += "<Object name='Row' y='" + std::to_string(480 - i * 20) +
           "' size='500 18'><Image color='#406080'/>"
           "<Object name='Icon' x='-200' size='16 16'><Image/></Object>"
           "<Object name='Name' x='20' y='4' size='300 10'><Text text='なまえ' size='10'/></Object>"
           "<Object name='Line' x='20' y='-4' size='300 8'><Text text='せつめい' size='8'/></Object>"
           "<Object name='Buy' x='200' size='60 16'><Image color='#ffcc00'/><Button/></Object></Object>";
  return xml + "</Object>";
}

}  // namespace

int main() {
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "bench-objects";
  std::filesystem::create_directories(folder);
  std::ofstream(folder / "Screen200.xml") << screen(40);
  std::ofstream(folder / "Screen1000.xml") << screen(200);
  resources().addFolder(folder);

  Input input;
  World world;
  Ui ui(world);
  Object& canvas = world.create("Canvas");
  canvas.add<Canvas>();
  const auto openAndClose = [&] {
    Object& opened = Template("Screen200").instantiate(&canvas);
    world.step(1 / 30.f);
    opened.destroy();
  };
  fmt::print("a screen of 200 objects for the first time: {:.2f} ms\n", median(1, openAndClose));
  fmt::print("again: {:.2f} ms\n", median(50, openAndClose));

  Template("Screen1000").instantiate(&canvas);
  world.step(1 / 30.f);
  fmt::print("a frame of 1,000 idle objects: {:.3f} ms\n", median(500, [&] { world.step(1 / 30.f); }));
  Template("Screen1000").instantiate(&canvas);
  world.step(1 / 30.f);
  fmt::print("the draw order of 2,000 objects: {:.3f} ms\n", median(500, [&] { drawOrder(world); }));
  std::filesystem::remove_all(folder);
}
