#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/Drawable.h"
#include "game/base/Engine.h"

namespace Orvane {

struct MasterActiveSkillInfo;

// Shows the particle effects of skills on the enemy or on a member, and calls back when the
// particles are gone. Each effect is loaded once per battle. An effect that is missing or has no
// particles calls back at once.
class SkillEffectGenerator : public Component {
 public:
  using onCompleteCallback = std::function<void()>;
  using onCreateCallback = std::function<void(Object* effect, int slot, int deckIndex)>;

  static SkillEffectGenerator* create(Object& parent);  // null when its template is missing

  void setEffectToEnemy(Object& parent, int effectobjid, float delay = 0, onCompleteCallback callback = {});
  void setEffectToDeck(Object& parent, int effectobjid, float delay = 0, onCompleteCallback callback = {});

  // The functions below take a skill and a slot instead of an effect's id. The game does not use them at
  // present. On an enemy the effect is drawn just in front of the figure.
  void setEffectToEnemy(Object& enemy, const MasterActiveSkillInfo& skill, int slot, float delay = 0,
                        onCompleteCallback callback = {});
  void setEffectToDeck(Object& parent, const MasterActiveSkillInfo& skill, int slot, float delay = 0,
                       onCompleteCallback callback = {});
  void loadEffect(int skillID, onCompleteCallback callback);  // loads all effects of a skill in advance
  // Creates an effect that stands still until its particles are played. The callback gets null when the
  // effect is missing.
  void createEffect(const MasterActiveSkillInfo& skill, int slot, int deckIndex, onCreateCallback callback);

  // The effects loaded so far, by asset name. An entry is null when nobody has asked for the effect, and holds
  // nothing while it is loading.
  const std::optional<Template>* getEffectCache(const std::string& assetName) const;
  bool isEffectCache(const std::string& assetName) const;  // false also while it is loading
  Template getEffectCacheObject(const std::string& assetName) const;

 private:
  struct Where {
    Ref<Object> parent;
    std::optional<Sorting> sorting;  // none: as the template has it
    float scale;
  };
  Step<> show(Where where, int effectobjid, float delay, onCompleteCallback callback);
  Step<> load(std::vector<int> effects, onCompleteCallback callback);
  Step<> make(int effectobjid, int slot, int deckIndex, onCreateCallback callback);
  Step<Template> effect(int effectobjid);

  std::map<std::string, std::optional<Template>> prefabs_;  // by asset name; nothing while loading
};

}  // namespace Orvane
