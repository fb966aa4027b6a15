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

// The player's two volumes as they are set.
struct SoundVolume {
  float BGM = 0.5f, SE = 0.5f;
  void Init() { *this = {}; }
};

// All music and effects of the game. The first one that a scene brings survives all others. Music goes by a
// number, effects by name; what both mean stands in the master tables. A few sounds come with the template
// and are there before anything was downloaded.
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

  static SoundManager* Instance();  // null, with a log line, when no scene has brought one
  void GetMaster() {}               // the tables are read where they are needed

  // Built-in music by file and number, side by side, and built-in effects by name.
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
  bool isMute() const { return music_.mute(); }
  void BgmVolumeEffect(float v);  // for a while
  void BgmVolumeEffectEnd();
  void pichChange();

  // Music.
  void BGMLoad(int bgmID, Call callback = {}, bool play = true);
  void BGMFileNameLoad(const std::string& name, Call callback = {}, bool play = true);
  void PlayBGM(int id);
  void FadePlayBGM(int id);
  void StopBGM();
  int GetNowBGMName() const { return asked_; }
  int playing() const { return music_.clip() ? now_ : -1; }  // the music on the channel
  bool isBGM(int id) const { return tracks_.contains(id); }

  // Effects: on the first of eight channels that is free, else not at all.
  void PlaySE(const std::string& name);
  void PlaySE(SoundEffectList seType);
  int PlayEditableSE(const std::string& name, bool loop);  // the channel, or -1
  AudioSource* editableSEsource(int num);
  void InitEditableSE(int num, bool ALL);
  void StopSE();

  // Loads effects that screens need for a while; `action` runs when all are there.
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
  unsigned requests_ = 0;  // to play or to stop: what took long to load plays only if nothing came after it
  int now_ = -1;           // the music started last
  int next_ = -1;          // waits until the running music has faded
  bool volumeEffect_ = false;
};

// An effect through the game's sound player; nothing without one.
void playSE(const std::string& name);
void playSE(SoundManager::SoundEffectList effect);
inline constexpr const char* tapSound = "SE-29BUTTON_TAP2";
inline constexpr const char* cancelSound = "SE-31CANCEL";
