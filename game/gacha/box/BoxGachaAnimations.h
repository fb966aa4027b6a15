#pragma once
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"
#include "game/data/player/UserData.h"

// The production of a box gacha: a chest opens and the prizes jump out of it, the better ones with a halo.
class BoxGachaAnimations : public Component, public BackListener {
 public:
  enum TAP_STATE { START, SKIP, END, NOTHING };  // what the next tap does
  using Prize = Orvane::Net::Api::UserData::UserItems;

  // Plays the whole production, between two curtains, and ends while the second curtain opens. When its
  // template is missing, there is only the first curtain. Hides the connecting indicator as soon as the
  // screen is covered.
  static Step<> create(std::vector<Prize> prizes);
  // The number of a prize's halo: 1 to 3, any other number for no halo.
  static int tierOf(const Prize& prize);

  Ref<Skeleton> m_boxGachaBg, m_boxGachaBox, m_boxGachaEffect, m_tap;
  FIELDS(m_boxGachaBg, m_boxGachaBox, m_boxGachaEffect, m_tap)

  void init(std::vector<Prize> prizes);
  // Hold the three skeletons, and let them go on.
  void pause() { setTimeScale(0); }
  void start() { setTimeScale(1); }
  TAP_STATE tapState() const { return tapState_; }
  bool backPressed() override;

 protected:
  void frame() override;

 private:
  void setTimeScale(float scale) {
    for (Skeleton* layer : {m_boxGachaBg.get(), m_boxGachaBox.get(), m_boxGachaEffect.get()})
      layer->timeScale = scale;
  }
  void tapped();
  void setTargetPoint();
  void startPullAnimations();
  void showAll();
  void playEffect(const std::string& animation, bool loops);
  void await(TAP_STATE tap);
  float finalScale(std::size_t icon) const;
  std::string count() const { return std::to_string(items_.size()); }

  TAP_STATE tapState_ = NOTHING;
  std::vector<Prize> items_;  // 1 to 10
  std::vector<Ref<Object>> places_;
  std::size_t appeared_ = 0;  // how many icons have appeared
  bool closed_ = false;
};
