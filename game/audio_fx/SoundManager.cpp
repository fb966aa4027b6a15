/*
 * Plays music on one source and effects on two groups of channels. A clip has to be loaded before
 * it can be played: music is kept in tracks_, effects in resident_ or borrowed_. Loading runs in
 * coroutines, and requests_ decides whether music that arrives late may still start. A change with
 * a fade puts the new piece in next_, and `frame` lowers the volume until that piece can begin.
 */
#include "game/audio_fx/SoundManager.h"

#include <spdlog/spdlog.h>

#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"

using Orvane::AssetType;
using Orvane::LoadManager;
using Orvane::MasterSoundSE;

COMPONENT(SoundManager)

namespace {

// From a volume of 0.5 the fade lasts 1.25 seconds.
constexpr float fadePerSecond = 0.4f;
// Indexed by SoundEffectList, so the order must match the enum: TAP_OK is 5 and picks
// SE-29BUTTON_TAP2.
constexpr const char* common[] = {
    "SE-5FIELD_TAP",    "SE-8EMERGE_BOSS", "SE-13ENCOUNT_BOSS", "SE-15EARNING",     "SE-24MAP_BOSS_ENCOUNT",
    "SE-29BUTTON_TAP2", "SE-31CANCEL",     "SE-37TEXT_TYPE",    "SE-38TEXT_RETURN",
};

Ref<SoundManager> instance;

Orvane::UserOptionInfo& options() { return game().userOptionInfo; }

}  // namespace

Ref<SoundManager> SoundManager::Instance() {
  if (!instance) instance = world().findType<SoundManager>();
  if (!instance) spdlog::error("SoundManager Instance Error");
  return instance;
}

void SoundManager::created() {
  // A second manager removes itself before it loads anything, so the first goes on undisturbed.
  if (instance && instance.get() != this) {
    object().destroy();
    return;
  }
  instance = this;
  world().keepAcrossScenes(object());
  music_.setLoop(true);
  music_.setVolume(volume.BGM);
  // The two lists belong together by position; `at` throws if there are fewer numbers than files.
  for (std::size_t i = 0; i < _FastBGMList.size(); ++i)
    tracks_[_FastBGMIDList.at(i)] = AudioClip::load("Sounds/BGM/" + _FastBGMList[i]);
  for (const std::string& name : _FastSESList) resident_[name] = AudioClip::load("Sounds/SE/" + name);
}

// --- volumes

void SoundManager::BgmVolume(float v) {
  volume.BGM = v;
  options().BGMvolume(v);
  music_.setVolume(v);
}

void SoundManager::SEVolume(float v) {
  volume.SE = v;
  options().SEvolume(v);
  for (AudioSource& source : effects_) source.setVolume(v);
}

void SoundManager::VolumeSet() {
  volume = {options().BGMvolume(), options().SEvolume()};
  music_.setVolume(volume.BGM);
  for (AudioSource& source : effects_) source.setVolume(volume.SE);
  for (AudioSource& source : editable_) source.setVolume(volume.SE);
  Mute(options().mute);
}

bool SoundManager::isMute() const {
  return music_.mute() && std::ranges::all_of(effects_, &AudioSource::mute) &&
         std::ranges::all_of(editable_, &AudioSource::mute);
}

void SoundManager::Mute(bool flag) {
  if (flag == isMute()) return;
  options().mute = flag;
  music_.setMute(flag);
  for (AudioSource& source : effects_) source.setMute(flag);
  for (AudioSource& source : editable_) source.setMute(flag);
}

void SoundManager::BgmVolumeEffect(float v) {
  volumeEffect_ = true;
  music_.setVolume(v);
}

void SoundManager::BgmVolumeEffectEnd() {
  // Without the flag, a spare call during a fade would put the volume back up and make the fade
  // start over.
  if (volumeEffect_) music_.setVolume(volume.BGM);
  volumeEffect_ = false;
}

void SoundManager::pichChange() { music_.setPitch(music_.pitch() == 1.24f ? 1 : 1.24f); }

// --- music

void SoundManager::BGMLoad(int bgmID, Call callback, bool play) {
  const auto* record = game().master.dicSoundBGM->get(bgmID);
  if (!record) return;
  // This is the number in the table; tracks_, now_ and next_ use the record's soundID.
  asked_ = bgmID;
  if (record->bundleName.empty())
    PlayBGM(record->soundID);
  else
    run(loadMusic(bgmID, std::move(callback), play));
}

void SoundManager::BGMFileNameLoad(const std::string& name, Call callback, bool play) {
  for (const auto& [id, record] : *game().master.dicSoundBGM)
    if (record.soundName == name) return BGMLoad(id, std::move(callback), play);
}

// Loads a piece of music if necessary and plays it, unless other music was started or stopped meanwhile.
Step<> SoundManager::loadMusic(int bgmID, Call callback, bool play) {
  // If this play gets number 5 and StopBGM raises requests_ to 6 during the download, the numbers
  // differ below, and the clip is kept but not started. A load without `play` takes no number, so
  // it does not cancel a pending play.
  const unsigned request = play ? ++requests_ : 0;
  const Orvane::MasterSoundBGM& record = *game().master.dicSoundBGM->get(bgmID);
  const int id = record.soundID;
  if (!tracks_.contains(id)) {
    LoadManager::loadAsync(record.bundleName, record.bundlePass, record.localPassName, AssetType::Audio,
                           [self = Ref<SoundManager>(this), id](Orvane::LoadState& state) {
                             // Two loads of the same piece may overlap. The first clip stays,
                             // because `start` recognises running music by comparing clips.
                             if (!self->tracks_.contains(id)) self->tracks_[id] = state.m_clip;
                           });
    co_await until([this, id] { return tracks_.contains(id); });
  }
  if (play && request == requests_) {
    music_.setLoop(record.confLoop);
    record.confChangeFade ? FadePlayBGM(id) : PlayBGM(id);
  }
  if (callback) callback();
}

void SoundManager::endFade() {
  if (next_ == -1) return;
  next_ = -1;
  // The fade has lowered the source's volume; without this the next piece would begin in silence.
  music_.setVolume(volume.BGM);
}

void SoundManager::PlayBGM(int id) {
  // Checked before counting, so asking for a piece that is not loaded does not cancel one that is
  // still loading.
  if (!tracks_.contains(id)) return;
  ++requests_;
  start(id);
}

void SoundManager::start(int id) {
  // Comes before the comparison, so that asking for the running piece during a fade to another one
  // stops the fade and lets it play on.
  endFade();
  const std::shared_ptr<AudioClip> track = tracks_.at(id);
  if (music_.clip() == track) return;
  music_.setClip(track);
  music_.play();
  now_ = id;
}

void SoundManager::FadePlayBGM(int id) {
  const auto* track = tracks_.get(id);
  if (!track) return;
  ++requests_;
  if (music_.clip() == *track)
    endFade();
  else
    next_ = id;
}

void SoundManager::StopBGM() {
  // Keeps music that is still loading from starting afterwards.
  ++requests_;
  endFade();
  music_.setClip(nullptr);
}

void SoundManager::frame() {
  if (next_ == -1) return;
  const float quieter = music_.volume() - world().frameSeconds() * fadePerSecond;
  music_.setVolume(quieter);
  // Calls `start` and not PlayBGM: the fade was counted when it was asked for, and counting it
  // again would cancel music requested in the meantime.
  if (quieter <= 0) start(next_);
}

// --- effects

std::shared_ptr<AudioClip> SoundManager::clip(const std::string& name) const {
  // Nothing is loaded here: a name in neither map gives null, and the sound is left out.
  if (const auto* found = resident_.get(name)) return *found;
  const auto* found = borrowed_.get(name);
  return found ? *found : nullptr;
}

void SoundManager::PlaySE(const std::string& name) {
  const auto sound = clip(name);
  if (!sound) return;
  for (AudioSource& source : effects_)
    if (!source.playing()) {
      source.setClip(sound);
      return source.play();
    }
}

void SoundManager::PlaySE(SoundEffectList seType) {
  if (seType >= 0 && static_cast<std::size_t>(seType) < std::size(common)) PlaySE(common[seType]);
}

int SoundManager::PlayEditableSE(const std::string& name, bool loop) {
  const auto sound = clip(name);
  if (!sound) return -1;
  // The index returned is the number for editableSEsource; -1 means that the clip is not loaded or
  // the three channels are busy.
  for (std::size_t i = 0; i < editable_.size(); ++i)
    if (!editable_[i].playing()) {
      editable_[i].setClip(sound);
      editable_[i].setLoop(loop);
      editable_[i].play();
      return static_cast<int>(i);
    }
  return -1;
}

AudioSource* SoundManager::editableSEsource(int num) {
  return num >= 0 && static_cast<std::size_t>(num) < editable_.size() ? &editable_[num] : nullptr;
}

void SoundManager::InitEditableSE(int num, bool ALL) {
  for (int i = 0; i < std::ssize(editable_); ++i)
    if (ALL || i == num) {
      editableSEsource(i)->pause();
      editableSEsource(i)->setLoop(false);
    }
}

void SoundManager::StopSE() {
  for (AudioSource& source : effects_) source.setClip(nullptr);
}

void SoundManager::LoadSE(Mode mode, Call action, bool first) {
  std::vector<std::string> names;
  const bool resident = mode == Mode::Fiald && first;
  for (const auto& [name, record] : *game().master.dicSoundSE) {
    // The first load for Fiald takes the confFastLoad effects, which seTempRelease leaves in
    // place. Later loads for it skip them and take the others marked FieldLoad.
    const bool wanted = resident                   ? record.confFastLoad
                        : mode == Mode::Battle     ? record.battleLoad
                        : mode == Mode::MonsterBox ? record.MonsterLoad
                        : mode == Mode::Portal     ? record.portalLoad
                        : mode == Mode::Fiald      ? record.FieldLoad && !record.confFastLoad
                        : mode == Mode::Scout      ? record.ScoutLoad
                                                   : false;
    if (wanted && !(resident ? resident_ : borrowed_).contains(name)) names.push_back(name);
  }
  // Resident effects load without a callback, and Mode::SoundID has no group of effects.
  if (resident) action = {};
  if (mode != Mode::SoundID) run(loadEffects(std::move(names), resident, std::move(action)));
}

void SoundManager::LoadSE(const std::string& name, Call action) {
  // An empty name becomes an empty list, so `action` still runs.
  LoadSE(name.empty() ? std::vector<std::string>() : std::vector{name}, std::move(action));
}

void SoundManager::LoadSE(std::vector<std::string> nameList, Call action) {
  run(loadEffects(std::move(nameList), false, std::move(action)));
}

// Loads all effects at the same time. One after the other, those of a battle would take two seconds.
Step<> SoundManager::loadEffects(std::vector<std::string> names, bool resident, Call action) {
  // Shared by this coroutine and the load handlers. Of three names with one missing from the
  // table, two are counted, and `action` runs once both handlers have brought the count back to 0.
  const auto awaited = std::make_shared<int>(0);
  for (const std::string& name : names) {
    const MasterSoundSE* record = game().master.dicSoundSE->get(name);
    if (!record) continue;
    ++*awaited;
    LoadManager::loadAsync(record->bundleName, record->bundlePass, record->localPassName, AssetType::Audio,
                           whileAlive([this, name, resident, awaited](Orvane::LoadState& state) {
                             Clips& clips = resident ? resident_ : borrowed_;
                             // A name that is listed twice or was loaded in the meantime keeps its
                             // first clip.
                             if (!clips.contains(name)) clips[name] = state.m_clip;
                             --*awaited;
                           }));
  }
  co_await until([&awaited] { return *awaited == 0; });
  if (action) action();
}

// A SoundManager has to exist when this is called.
void playSE(const std::string& name) { SoundManager::Instance()->PlaySE(name); }
void playSE(SoundManager::SoundEffectList effect) { SoundManager::Instance()->PlaySE(effect); }
