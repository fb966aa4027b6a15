#pragma once
#include <functional>
#include <string>
#include <vector>
#include "engine/draw/Image.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

// Presents a new coupon, which comes out of a letter; a tap closes the view. Of several coupons, only the
// first is shown. Set coupons and action in the frame of creation; the action runs in any case when the view
// closes.
class CouponGetView : public Component, public BackListener {
 public:
  Ref<Button> m_nextButton;
  Ref<Object> m_ProductionPoint, m_characterPoint, m_couponPoint, m_couponWindow;
  Ref<Image> m_couponImage;
  Ref<Text> m_couponName, m_couponDesc, m_couponDate;
  FIELDS(m_nextButton, m_ProductionPoint, m_characterPoint, m_couponPoint, m_couponWindow, m_couponImage,
         m_couponName, m_couponDesc, m_couponDate)

  void setCouponData(std::vector<std::string> coupons) { couponIds_ = std::move(coupons); }
  void setButtonEvent(std::function<void()> action) {
    if (action) action_ = std::move(action);
  }
  bool backPressed() override;

 protected:
  void started() override { run(present()); }

 private:
  Step<> present();
  Step<> startProductionsInit();
  Step<> play(int part);
  void keyEvents(const std::string& event);

  std::vector<std::string> couponIds_;
  std::function<void()> action_;
  Ref<Skeleton> productionBack_, productionCharacter_;
  bool tapped_ = false;
};
