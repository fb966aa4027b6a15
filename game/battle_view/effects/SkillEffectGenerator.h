#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "game/base/Engine.h"

namespace Orvane {

// Shows the particles of a skill on the enemy or on a member, and tells when they have died. Each effect is
// loaded once a battle. One that is missing or has no particles is over at once: nobody waits for ever.
class SkillEffectGenerator : public Component {
 public:
  using onCompleteCallback = std::function<void()>;

  static SkillEffectGenerator* create(Object& parent);  // null when its template is missing

  void setEffectToEnemy(Object& parent, int effectobjid, onCompleteCallback callback = {});
  void setEffectToDeck(Object& parent, int effectobjid, onCompleteCallback callback = {});

 private:
  struct Where {
    Ref<Object> parent;
    int order;
    float scale;
  };
  Step<> show(Where where, int effectobjid, onCompleteCallback callback);
  Step<Template> effect(int effectobjid);

  std::map<std::string, std::optional<Template>> m_dicEffectPrefab;  // by asset; nothing while it loads
};

}  // namespace Orvane
