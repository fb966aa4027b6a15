#pragma once
#include <string>

#include "engine/fields/Fields.h"

namespace Orvane {

struct MasterSoundBGM {
  int soundID = 0;
  std::string soundName;
  std::string bundleName, bundlePass, localPassName;  // without a bundle the clip is built in
  bool confLoop = false, confLoadAsync = false, confChangeFade = false;
  FIELDS(soundID, soundName, bundleName, bundlePass, localPassName, confLoop, confLoadAsync, confChangeFade)
};

// A sound effect, and the groups of effects with which it is loaded.
struct MasterSoundSE {
  std::string soundID;
  std::string soundName;
  std::string bundleName, bundlePass, localPassName;
  bool confLoop = false, confFastLoad = false, confCheckBundle = false;
  bool battleLoad = false, portalLoad = false, MonsterLoad = false, FieldLoad = false, ScoutLoad = false;
  FIELDS(soundID, soundName, bundleName, bundlePass, localPassName, confLoop, confFastLoad, confCheckBundle,
         battleLoad, portalLoad, MonsterLoad, FieldLoad, ScoutLoad)
};

// A sound and its file. The game does not use it: its sounds come from the two tables above.
struct SoundInfo {
  int soundID = -1;
  int soundType = 0;
  std::string fileName;
  bool initSound = false;
  FIELDS(soundID, soundType, fileName, initSound)
};

// The visual effect of a skill slot.
struct MasterEffectObjectInfo {
  int id = 0;
  std::string name;
  std::string assetBundleName, assetName, pathName;
  int type = 0, posType = 0;
  FIELDS(id, name, assetBundleName, assetName, pathName, type, posType)
};

// A battle background.
struct BGObjectInfo {
  int m_id = 0;
  int m_type = 0;
  std::string m_assetBundle;
  std::string m_name;
  int m_width = 0, m_height = 0;
  float m_scale = 1;
  FIELDS(m_id, m_type, m_assetBundle, m_name, m_width, m_height, m_scale)
};

}  // namespace Orvane
