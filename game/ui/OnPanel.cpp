/*
 * Moves its object under the chosen canvas panel on creation, as first child.
 */
#include "game/ui/OnPanel.h"

#include "game/ui/LayerSet.h"

namespace Orvane {

COMPONENT(OnPanel)

void OnPanel::created() {
  LayerSet::setParentCanvasPanel(object(), panel);
  object().toFirst();
}

}  // namespace Orvane
