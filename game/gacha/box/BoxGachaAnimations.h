#pragma once
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"
#include "game/data/player/UserData.h"

// A chest opens and the drawn prizes jump out of it, the better ones with a halo.
class BoxGachaAnimations : public Component, public BackListener {
 public:
  enum TAP_STATE { START, SKIP, END, NOTHING };  // what the next tap does
  using Prize = Orvane::Net::Api::UserData::UserItems;

  // The whole production between its two curtains; ends while the second one opens. Without its template it
  // is the first curtain alone. Hides the connecting indicator once the screen is covered.
  static Step<> create(std::vector<Prize> prizes);
  // The halo that a prize deserves: 1 to 3, anything else for none.
  static int tierOf(const Prize& prize);

  Ref<Skeleton> m_boxGachaBg, m_boxGachaBox, m_boxGachaEffect, m_tap;
  FIELDS(m_boxGachaBg, m_boxGachaBox, m_boxGachaEffect, m_tap)

  void init(std::vector<Prize> prizes);
  TAP_STATE tapState() const { return m_tapState; }
  bool backPressed() override;

 protected:
  void frame() override;

 private:
  void tapped();
  void setTargetPoint();
  void startPullAnimations();
  void showAll();
  void playEffect(const std::string& animation, bool loops);
  void await(TAP_STATE tap);
  float finalScale(std::size_t icon) const;
  std::string count() const { return std::to_string(m_items.size()); }

  TAP_STATE m_tapState = NOTHING;
  std::vector<Prize> m_items;  // 1 to 10
  std::vector<Ref<Object>> m_gachaRes;
  std::size_t m_arrCount = 0;  // of the icons that are out
  bool closed_ = false;
};
