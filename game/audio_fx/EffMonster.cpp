/*
 * Adds bubble effects to an actor view and sorts them around its figure. create returns at once,
 * while the pieces load in the background and arrive independently. On arrival a piece is attached
 * and sorted, so isCreate() can still be false just after create.
 */
#include "game/audio_fx/EffMonster.h"

#include "game/actor/ActorDetector.h"
#include "game/audio_fx/EffectManager.h"
#include "game/core/LoadManager.h"

namespace Orvane {
namespace {

bool known(const std::string& id, const std::string& side) {
  // Builds the accepted ids one by one: side "front" and element 3 give "front_3001".
  for (int element = 1; element <= 5; ++element)
    if (id == side + '_' + std::to_string(element) + "001") return true;
  return false;
}

}  // namespace

EffMonster& EffMonster::create(ActorDetector& ad, const std::string& frontID, const std::string& backID) {
  EffMonster& bubbles = ad.object().add<EffMonster>();
  if (known(frontID, "front")) bubbles.load("Eff_bubble_front", &EffMonster::front_);
  if (known(backID, "back")) bubbles.load("Eff_bubble_back", &EffMonster::back_);
  return bubbles;
}

void EffMonster::load(const char* asset, Ref<Object> EffMonster::*piece) {
  LoadManager::loadAsyncWithInstantiate(
      "effects/monster", asset, {}, [self = Ref(this), piece](LoadState& got) {
        if (!got.m_object) return;
        // The component went away during the load, so nobody would own the new object.
        if (!self) return got.m_object->destroy();
        const ActorDetector& view = self->object().get<ActorDetector>();
        got.m_object->setParent(view.actorObject() ? view.actorObject() : &view.object());
        (*self).*piece = got.m_object;
        // Needed here because an earlier setLayer call skipped the piece while it was missing.
        self->setLayer(view.sorting().layer, view.sorting().order);
      });
}

// A monster at order 10 gets its front bubbles at 11 and its back bubbles at 9. Call this again
// when the monster's sorting changes.
void EffMonster::setLayer(SortingLayer layer, int order) {
  if (front_) setEffectSorting(*front_, {layer, order + 1});
  if (back_) setEffectSorting(*back_, {layer, order - 1});
}

}  // namespace Orvane
