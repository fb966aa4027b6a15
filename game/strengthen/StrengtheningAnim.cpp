/*
 * SetInit places the item icons and the monster on bones of the skeletons and starts the
 * animations together. From then on the events of MagicBG drive the rest: the icons grow and
 * shrink, the figure of light appears and the monster flashes. The `done` callback runs at the end
 * of flash(), so the animation has to raise "monster_shine" for the production to finish. Without
 * items, `done` runs at once and nothing is played.
 */
#include "game/strengthen/StrengtheningAnim.h"

#include <fmt/format.h>

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/ui/icons/ItemIcon.h"

using namespace Orvane;

COMPONENT(StrengtheningAnim)

namespace {

float getMonsterScale(int rare) { return rare <= 2 ? 0.8f : 0.7f; }

// Plays `once` a single time, then repeats `loop`. step(0) applies the first pose now instead of
// at the next update.
void playInto(Skeleton& skeleton, const std::string& once, const char* loop) {
  skeleton.play(once, false);
  skeleton.queue(loop, true);
  skeleton.step(0);
}

}  // namespace

void StrengtheningAnim::SetInit(const std::vector<StrengthenItemData>& useItemList, const MonsterInfo& mInfo,
                                std::function<void()> done) {
  done_ = std::move(done);
  if (useItemList.empty()) return done_();
  placeItems(useItemList);

  // The bone depends on the rarity: rarity 3 uses starpoint_3. If there is no such bone, the
  // default Vec2 is used.
  monsterPoint->setLocalPosition(
      MagicBG->boneSetup(fmt::format("starpoint_{}", mInfo.rare)).value_or(Vec2()));
  figure_ = game().createMonsterActorObject(
      monsterPoint.get(), mInfo, 0, 0, MONSTERTYPE::UI,
      [scale = getMonsterScale(mInfo.rare)](Object* figure) {
        if (figure) figure->setScale(scale);
      },
      MOTION::IDLE);

  // placeItems() must have run, because it cuts the list to the icons in use. 7 items with 5
  // places play powerup_5.
  const std::string powerup = fmt::format("powerup_{}", _ItemIconList.size());
  MagicBG->on(Skeleton::Moment::event,
              [this](const Skeleton::Signal& signal) { MagicBGEvent(signal.event); });
  playInto(*BG, "bg", "bg_loop");
  playInto(*MagicBG, powerup + "_bg", "powerup_bg_loop");
  Item->play(powerup, false);
  Item->step(0);
  playSE("SE-1REINFORCEMENT");
}

void StrengtheningAnim::placeItems(const std::vector<StrengthenItemData>& items) {
  const std::size_t n = std::min(items.size(), _ItemIconList.size());
  // Images past the n-th leave the list, so scaleItems() never makes them grow.
  _ItemIconList.resize(n);
  for (std::size_t k = 0; k < n; ++k) {
    Image& icon = *_ItemIconList[k];
    ItemIcon::IconLoad(items[k].info.filePath, &icon);
    // One item uses maru_1; three use maru3_1 to maru3_3. Unlike the monster's bone, these have no
    // fallback position.
    const std::string bone = n == 1 ? "maru_1" : fmt::format("maru{}_{}", n, k + 1);
    icon.object().setLocalPosition(Item->boneSetup("character").value() + Item->boneSetup(bone).value());
  }
}

void StrengtheningAnim::MagicBGEvent(const std::string& event) {
  if (event == "item_come") scaleItems(1, 0.1f);
  if (event == "item_out") scaleItems(0, 0.3f);
  if (event == "monster_shine") run(flash());
  if (event == "character_come") {
    PowerUpChar->setEnabled(true);
    playInto(*PowerUpChar, "powerup_character", "powerup_character_loop");
  }
}

void StrengtheningAnim::scaleItems(float scale, float seconds) {
  for (const Ref<Image>& icon : _ItemIconList) scaleTo(icon->object(), scale, seconds);
}

// Waits for fixed times instead of the figure, so that the production also ends when the figure is missing.
Step<> StrengtheningAnim::flash() {
  static constexpr float each = 0.3f, greyThenWhite[] = {0.5f, 1};
  playSE("SE-17REINFORCEMENT_DONE");
  Shine->setEnabled(true);
  Shine->play("monster_shine", false);
  Shine->step(0);
  // Half grey after 0.3 seconds and white after another 0.3, so done_ runs 0.6 seconds after the
  // flash began.
  for (const float light : greyThenWhite) {
    figure_->fadeOverlay({light, light, light, 1}, each);
    co_await seconds(each);
  }
  done_();
}
