#pragma once
#include "game/base/Engine.h"
#include "game/data/master/CampaignMasters.h"

// The page of one campaign, in the layout that its id stands for. Whoever opens it sets it up in the same frame.
class EventDetailObject : public Component {
 public:
  // Where the way back leads.
  enum class TransitionType : int { BoxGacha, MyPage, Portal, Banner, Notify, None };
  enum EventType { DIRARIZAZIZ = 1, DEVUVAZE, ZIV };

  Ref<Object> _CenterPoint;
  Template ViewPref_RAZEDIRADI, ViewPref_Devuvaze, ViewPref_ZIV;  // plain; with coupons; with badges, too
  FIELDS(_CenterPoint, ViewPref_RAZEDIRADI, ViewPref_Devuvaze, ViewPref_ZIV)

  // The way back from the screens that the page leads to.
  static void open(int campaignId, TransitionType back);

  void SetNextTransition(TransitionType type) { _TransitionType = type; }
  void SetInit(int campaignId);  // also one that is over; the page stays empty for an unknown one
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
  TransitionType _TransitionType = TransitionType::None;
  bool _ExternalInflag = false;  // it was not opened from the list of campaigns
};
