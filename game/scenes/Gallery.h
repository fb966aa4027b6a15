#pragma once
#include <string>
#include <vector>

#include "engine/draw/Image.h"
#include "engine/particles/Particles.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/web/PageView.h"
#include "game/base/Engine.h"

namespace Orvane {

class GalleryRow;

// Sorane's garden: a small game of its own that uses every widget of the engine once. It shows how a screen
// is put together, and a test plays it through.
class Gallery : public Component {
 public:
  static constexpr int things = 500;  // rows in the book

  void show(int page);
  void sample(int number);  // shows one sample of the game's own templates
  void greet();
  void train();
  void volume();
  void sky(int time);
  void fall();
  void sort();
  void forget();

  std::vector<Ref<Object>> pages, tabLights, samples;
  std::vector<Ref<Button>> sampleButtons;
  Ref<Skeleton> figure;
  Ref<Particles> sparks, petals;
  Ref<Image> dusk;
  Ref<Text> speech, hearts, found;
  Ref<Slider> friendship, music, effects;
  Ref<Object> rows;
  Ref<Dropdown> order, pose;
  Ref<InputField> player;
  Ref<PageView> page;
  FIELDS(pages, tabLights, samples, sampleButtons, figure, sparks, petals, dusk, speech, hearts, found,
         friendship, music, effects, rows, order, pose, player, page)
  void operations(Operations& list) override;

 protected:
  void started() override;

 private:
  struct Row {
    Ref<GalleryRow> shown;
    std::string name;
    int chosen = 0;  // rank in the order of choosing; 0: not chosen
  };
  Step<> fillBook();
  void addRow(int number);
  void choose(std::size_t row);
  void say(const std::string& text);
  void perform(const std::string& animation);
  void gain(int points);

  std::vector<Row> book_;
  int points_ = 0, choices_ = 0;
};

}  // namespace Orvane
