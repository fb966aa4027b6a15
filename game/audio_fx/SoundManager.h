#pragma once
#include <array>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/audio/Audio.h"
#include "engine/fields/OrderedMap.h"
#include "game/base/Engine.h"
#include "game/data/master/SoundMasters.h"

// The two volumes that the player has set.
struct SoundVolume {
  float BGM = 0.5f, SE = 0.5f;
  void Init() { *this = {}; }
};

// Plays all music and sound effects of the game. The GameController makes the one instance at the start, and it is
// there until the end. Music has numbers and effects have names; the master tables assign the
// files. A few sounds are built in and can be played before the download.
class SoundManager : public Component {
 public:
  enum SoundNameList {
    M_2FIELD = 1,
    M_7BOSS2_FO,
    M_5RAID_BOSS_FO,
    M_9BOSS4_FO,
    M_6NAMING_FO,
    M_4BOSS,
    M_1OP4_FO,
    M_8MyPage1_0,
    M_9Thinking,
  };
  enum SoundEffectList {
    GENERIC_BUTTON,
    BOSS_POP,
    ENEMY_ENCOUNTER,
    USE_CURRENCY,
    BOSSENEMY_ENCOUNTER,
    TAP_OK,
    TAP_CANCEL,
    TEXT_TYPE,
    TEXT_RETURN,
  };
  enum class Mode { Battle, MonsterBox, Portal, Fiald, Scout, SoundID };
  using Call = std::function<void()>;

  static Ref<SoundManager> Instance();
  void GetMaster() {}  // does nothing: the tables are read when they are needed

  // Built-in music: the files, and the number of each. Built-in effects by name.
  std::vector<std::string> _FastBGMList;
  std::vector<int> _FastBGMIDList;
  std::vector<std::string> _FastSESList;
  FIELDS(_FastBGMList, _FastBGMIDList, _FastSESList)

  // Volumes. Setting one applies it and stores it in the player's options.
  SoundVolume volume;
  float BgmVolume() const { return volume.BGM; }
  void BgmVolume(float v);
  float SEVolume() const { return volume.SE; }
  void SEVolume(float v);
  void VolumeSet();  // from the options
  void Mute(bool flag);
  bool isMute() const;            // music and all effects
  void BgmVolumeEffect(float v);  // another volume until BgmVolumeEffectEnd
  void BgmVolumeEffectEnd();
  void pichChange();

  // Music.
  void BGMLoad(int bgmID, Call callback = {}, bool play = true);
  void BGMFileNameLoad(const std::string& name, Call callback = {}, bool play = true);
  void PlayBGM(int id);
  void FadePlayBGM(int id);
  void StopBGM();
  int GetNowBGMName() const { return asked_; }
  int playing() const { return music_.clip() ? now_ : -1; }  // the music that is playing
  bool isBGM(int id) const { return tracks_.contains(id); }

  // Effects. Each plays on a free one of eight channels. When none is free, it is not played.
  void PlaySE(const std::string& name);
  void PlaySE(SoundEffectList seType);
  int PlayEditableSE(const std::string& name, bool loop);  // the channel, or -1
  AudioSource* editableSEsource(int num);
  void InitEditableSE(int num, bool ALL);
  void StopSE();

  // Loads temporary effects for a screen. `action` runs when all are loaded. seTempRelease releases them.
  void LoadSE(Mode mode, Call action = {}, bool first = false);
  void LoadSE(const std::string& name, Call action);
  void LoadSE(std::vector<std::string> nameList, Call action);
  void seTempRelease() { borrowed_.clear(); }

 protected:
  void created() override;
  void frame() override;

 private:
  using Clips = OrderedMap<std::string, std::shared_ptr<AudioClip>>;
  std::shared_ptr<AudioClip> clip(const std::string& name) const;
  void start(int id);
  void endFade();
  Step<> loadMusic(int bgmID, Call callback, bool play);
  Step<> loadEffects(std::vector<std::string> names, bool resident, Call action);

  AudioSource music_;
  std::array<AudioSource, 8> effects_;
  std::array<AudioSource, 3> editable_;
  OrderedMap<int, std::shared_ptr<AudioClip>> tracks_;
  Clips resident_, borrowed_;
  int asked_ = -1;         // the music asked for last
  unsigned requests_ = 0;  // counts plays and stops; music that loads late plays only if none came since
  int now_ = -1;           // the music started last
  int next_ = -1;          // waits until the running music has faded
  bool volumeEffect_ = false;
};

// Play an effect.
void playSE(const std::string& name);
void playSE(SoundManager::SoundEffectList effect);
inline constexpr const char* tapSound = "SE-29BUTTON_TAP2";
inline constexpr const char* cancelSound = "SE-31CANCEL";
