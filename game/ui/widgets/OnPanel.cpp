#include <string>

#include "game/base/Engine.h"
#include "game/ui/navigation/LayerSet.h"

namespace Orvane {

// Takes its object to a canvas of the scene, behind everything that is placed at the points of that canvas.
// So a scene's file can keep together what belongs together.
class OnPanel : public Component {
 public:
  std::string panel;
  FIELDS(panel)

 protected:
  void created() override;
};

COMPONENT(OnPanel)

void OnPanel::created() {
  LayerSet::setParentCanvasPanel(object(), panel);
  object().toFirst();
}

}  // namespace Orvane
