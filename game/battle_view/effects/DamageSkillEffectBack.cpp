#include "engine/draw/Image.h"
#include "game/base/Engine.h"

namespace Orvane {

// The burst behind a skill's damage number. It grows, fades out and removes itself.
class DamageSkillEffectBack : public Component {
 public:
  float m_startSize = 0.2f, m_endSize = 5;  // relative to the template, and relative to the start size
  FIELDS(m_startSize, m_endSize)

 protected:
  void created() override {
    Init();
    Play();
  }

 private:
  void Init() { object().setScale(object().scale() * m_startSize); }

  void Play() {
    const Vec2 small = object().scale();
    tween(object(), 1, m_endSize, 0.5f, [this, small](float size) { object().setScale(small * size); })
        .ease(Ease::outCubic)
        .then([this] { Dead(0.2f); });
    Image& picture = object().get<Image>();
    tween(object(), picture.color.a, 0, 0.8f, [&picture](float alpha) { picture.color.a = alpha; })
        .ease(Ease::outCubic)
        .delay(0.2f);
  }

  void Dead(float delay) {
    after(object(), delay, [this] { object().destroy(); });
  }
};

COMPONENT(DamageSkillEffectBack)

}  // namespace Orvane
