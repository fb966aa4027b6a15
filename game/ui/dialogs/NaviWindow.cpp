/*
 * Leads the player through the pages of a scenario, each with text, a character and perhaps a
 * picture. setTextAsset() shows page 1 and fades the window in; from then on each tap goes through
 * onEventClick() to the next page. Characters and pictures load in the background, and taps are
 * ignored until they have arrived, so two loads of the same kind can't overlap through tapping.
 * After the last page the window either fades out and destroys itself or just calls complete_.
 */
#include "game/ui/dialogs/NaviWindow.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"

using Orvane::LoadManager;
using Orvane::MasterScenarioInfo;

COMPONENT(NaviWindow)

namespace {

constexpr float fadeSeconds = 0.2f;

// The character's animations: one to play once, then one to repeat.
struct Motion {
  const char *once, *then;
};
constexpr Motion motions[] = {
    {nullptr, "st_stand"},
    {nullptr, "st_stand"},
    {"st_welcome", "st_stand"},
    {"st_trouble_start", "st_trouble"},
    {"st_description", "st_stand"},
    {"st_wink", "st_stand"},
    {"st_guts", "st_stand"},
    {"st_wow_start", "st_wow"},
    {"item_ruzarovode_start", "item_ruzarovode_loop"},
};

// Moves some characters from the usual origin: 1000407, 1000411 and 1000412 give 0, 4 and 5 and
// stand at y = -70.
Vec2 placeOf(int character) {
  if (character == 9900001) return {-20, -130};
  const int other = character - 1000407;
  return {0, other == 0 || other == 4 || other == 5 ? -70.f : 0.f};
}

// Destroys what was shown before; an empty `with` only removes it.
void replace(Ref<Object>& shown, const Ref<Object>& with) {
  if (shown) shown->destroy();
  shown = with;
}

}  // namespace

NaviWindow* NaviWindow::Create() {
  const Template prefab = LoadManager::load("prefabs/Production/NaviWindow");
  return prefab ? &prefab.instantiate<NaviWindow>() : nullptr;
}

void NaviWindow::created() {
  nextButton->onClick.add(*this, [this] { onEventClick(); });
  setAlpha(0);
}

void NaviWindow::setAlpha(float alpha) {
  group->alpha = groupBG->alpha = alpha;
  // An invisible window lets touches through to what lies below it.
  group->blocksRaycasts = groupBG->blocksRaycasts = alpha > 0;
}

void NaviWindow::setActive(bool bActive) { setAlpha(bActive ? 1 : 0); }

void NaviWindow::disableView() {
  background->setActive(false);
  nextButton->object().setActive(false);
}

void NaviWindow::setTextAsset(const std::string& id) {
  ended_ = false;
  pages_ = game().master.getScenarioCount(id);
  // A scenario without pages leaves the window as it is, with no fade and no callback.
  if (pages_ == 0) return;
  scenario_ = id;
  enabled_ = true;
  show(1);
  // Taps count only once the fade is complete. A character that has loaded by then appears now; a
  // later one is enabled by its own callback, which looks at takesTaps_.
  tween(object(), 0, 1, fadeSeconds, [this](float alpha) { setAlpha(alpha); }).then([this] {
    takesTaps_ = true;
    if (character_) character_->get<Skeleton>().setEnabled(true);
  });
}

void NaviWindow::show(int page) {
  page_ = page;
  const auto* lines = game().master.getScenario(scenario_, page);
  // A page without lines keeps the previous text and pictures, but page_ has moved on, so the next
  // tap still advances.
  if (!lines || lines->empty()) return;
  const MasterScenarioInfo& first = lines->front();
  headText->text = first.headText;
  mainText->text = Orvane::textOfPage(*lines, 8);
  if (lines->size() > 8) mainText->text += '\n';
  showCharacter(first);
  showPicture(first.assetBundleName, first.assetName);
}

void NaviWindow::showCharacter(const MasterScenarioInfo& line) {
  motionBefore_ = std::exchange(motion_, line.animType);
  motionName_ = line.animName;
  const int id = line.charObjectID;
  // The same character is not loaded again but only changes its motion. If its last load failed,
  // character_ is empty and the load is tried once more.
  if (id == characterId_ && character_) return setMotion();
  characterId_ = id;
  const auto* record = game().master.getMonsterObject(id);
  if (!record) return replace(character_, {});
  characterLoads_ = true;
  LoadManager::loadAsyncWithInstantiate(
      record->assetBundleName, record->assetName, record->pathName,
      [self = Ref<NaviWindow>(this), id, scale = line.charScale](Orvane::LoadState& state) {
        // When the window has gone during the load, nobody else owns the new object, so it is
        // destroyed here.
        if (!self) {
          if (state.m_object) state.m_object->destroy();
          return;
        }
        self->characterLoads_ = false;
        replace(self->character_, state.m_object);
        if (!state.m_object) return;
        state.m_object->setParent(self->charPoint.get());
        state.m_object->setLocalPosition({});
        state.m_object->setScale(scale > 0 ? scale : 1);
        self->charPoint->setLocalPosition(placeOf(id));
        Skeleton& skeleton = state.m_object->get<Skeleton>();
        skeleton.setSorting("Navi", 1);
        // The character stays hidden until the window has faded in.
        skeleton.setEnabled(self->takesTaps_);
        // A new character has no earlier motion. Otherwise motion 1 or 8, carried over from the
        // previous character, would be taken for a repeat and not start.
        self->motionBefore_ = 0;
        self->setMotion();
      });
}

// Motions 9 and 10 play the animation named in the scenario, 9 once before standing and 10 in a
// loop. Any other number picks a row of the table: 3 plays st_trouble_start once, then repeats
// st_trouble. A number outside the table, or a name that the skeleton lacks, falls back on row 0,
// plain standing.
void NaviWindow::setMotion() {
  Skeleton& skeleton = character_->get<Skeleton>();
  const bool named = (motion_ == 9 || motion_ == 10) && skeleton.has(motionName_);
  // These two run on across pages instead of starting over at each tap.
  if ((motion_ == 1 || motion_ == 8) && motion_ == motionBefore_) return;
  skeleton.resetSlots();
  if (named && motion_ == 10) return skeleton.play(motionName_, true);
  const Motion motion = named ? Motion{motionName_.c_str(), "st_stand"}
                        : motion_ >= 0 && motion_ < static_cast<int>(std::size(motions)) ? motions[motion_]
                                                                                         : motions[0];
  if (motion.once) {
    skeleton.play(motion.once, false);
    skeleton.queue(motion.then, true);
  } else {
    skeleton.play(motion.then, true);
  }
}

void NaviWindow::showPicture(const std::string& bundle, const std::string& asset) {
  // Naming the same picture again removes it.
  const bool again = picture_ && asset == pictureName_;
  pictureName_ = asset;
  // The removal empties picture_, so naming the same picture a third time shows it again. A
  // different picture stays visible until its successor has loaded.
  if (bundle.empty() || asset.empty() || again) return replace(picture_, {});
  pictureLoads_ = true;
  LoadManager::loadAsyncWithInstantiate(bundle, asset, "",
                                        [self = Ref<NaviWindow>(this)](Orvane::LoadState& state) {
                                          if (!self) {
                                            if (state.m_object) state.m_object->destroy();
                                            return;
                                          }
                                          self->pictureLoads_ = false;
                                          replace(self->picture_, state.m_object);
                                          if (!state.m_object) return;
                                          state.m_object->setParent(self->picturePoint.get());
                                          // Raised by half its height: a picture 200 high is
                                          // placed at y = 100.
                                          state.m_object->setLocalPosition({0, state.m_object->size().y / 2});
                                        });
}

void NaviWindow::onEventClick() {
  if (!takesTaps_ || characterLoads_ || pictureLoads_ || !enabled_) return;
  if (page_ < pages_) {
    show(page_ + 1);
    playSE(tapSound);
    return;
  }
  // Cleared first, so that further taps can't finish the scenario a second time.
  enabled_ = false;
  ended_ = true;
  if (destroyAfter_)
    fadeOut(true);
  else if (complete_)
    complete_();
}

void NaviWindow::fadeOut(bool bDestory) {
  takesTaps_ = false;
  // A fade-in that is still running would work against this one and, at its end, allow taps again.
  cancelTweens(object());
  // Starts from the present alpha, so an interrupted fade-in doesn't flash. A window that is
  // practically invisible takes no time at all.
  tween(object(), group->alpha, 0, group->alpha < 0.01f ? 0 : fadeSeconds, [this](float alpha) {
    setAlpha(alpha);
  }).then([this, bDestory] {
    for (const Ref<Object>& shown : {character_, picture_})
      if (shown) shown->destroy();
    // Runs after the fade but before the window is destroyed. With destroyAfter_ unset,
    // onEventClick() has already called complete_ itself.
    if (destroyAfter_ && complete_) world().guard(this, "guide read", complete_);
    if (bDestory) object().destroy();
  });
}
