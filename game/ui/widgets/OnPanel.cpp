#include <string>

#include "game/base/Engine.h"
#include "game/ui/navigation/LayerSet.h"

namespace Orvane {

// Moves its object to a canvas of the scene, behind everything at the points of this canvas. So a scene's
// file can group objects by topic instead of by canvas.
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
