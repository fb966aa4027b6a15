#pragma once
#include "game/base/Engine.h"
#include "game/data/master/CampaignMasters.h"

// The screen of one campaign, in the layout for its id. Create the screen and set it up in the same frame.
class EventDetailObject : public Component {
 public:
  // The place to which the return button leads.
  enum class TransitionType : int { BoxGacha, MyPage, Portal, Banner, Notify, None };
  enum EventType { DIRARIZAZIZ = 1, DEVUVAZE, ZIV };

  Ref<Object> _CenterPoint;
  // Layouts: plain; with coupons; with coupons and badges.
  Template ViewPref_RAZEDIRADI, ViewPref_Devuvaze, ViewPref_ZIV;
  FIELDS(_CenterPoint, ViewPref_RAZEDIRADI, ViewPref_Devuvaze, ViewPref_ZIV)

  // Opens a campaign's screen. Used by the screens to which it leads, for the way back.
  static void open(int campaignId, TransitionType back);

  void SetNextTransition(TransitionType type) { transitionType_ = type; }
  void SetInit(int campaignId);  // accepts campaigns that are over; an unknown one leaves the screen empty
  void SetInit(const Orvane::MasterCampaignInfo& info);
  void operations(Operations& list) override;

 protected:
  void started() override;
  void destroyed() override;

 private:
  void QRButtonPress() { run(readQRCode()); }
  Step<> readQRCode();
  void BackButtonPress() const;

  Ref<Object> reader_;
  TransitionType transitionType_ = TransitionType::None;
  bool isExternal_ = false;  // opened from somewhere else than the list of campaigns
};
