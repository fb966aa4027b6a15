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

// Shows the particles of a skill on the enemy or on a member, and tells when they have died. Each effect is
// loaded once a battle. One that is missing or has no particles is over at once: nobody waits for ever.
class SkillEffectGenerator : public Component {
 public:
  using onCompleteCallback = std::function<void()>;
  using onCreateCallback = std::function<void(Object* effect, int slot, int deckIndex)>;

  static SkillEffectGenerator* create(Object& parent);  // null when its template is missing

  void setEffectToEnemy(Object& parent, int effectobjid, float delay = 0, onCompleteCallback callback = {});
  void setEffectToDeck(Object& parent, int effectobjid, float delay = 0, onCompleteCallback callback = {});

  // The rest shows what a skill names in one of its slots. The fight, which has these ids at hand, needs none
  // of it at present. On an enemy the effect lies just before its figure.
  void setEffectToEnemy(Object& enemy, const MasterActiveSkillInfo& skill, int slot, float delay = 0,
                        onCompleteCallback callback = {});
  void setEffectToDeck(Object& parent, const MasterActiveSkillInfo& skill, int slot, float delay = 0,
                       onCompleteCallback callback = {});
  void loadEffect(int skillID, onCompleteCallback callback);  // all effects of a skill, beforehand
  // Hands over one that stands still until somebody plays it; null when it is missing.
  void createEffect(const MasterActiveSkillInfo& skill, int slot, int deckIndex, onCreateCallback callback);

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

  std::map<std::string, std::optional<Template>> m_dicEffectPrefab;  // by asset; nothing while it loads
};

}  // namespace Orvane
