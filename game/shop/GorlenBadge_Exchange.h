#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/rewards/EventDetailObject.h"
#include "game/shop/LoyaltyLink.h"

// Badges for points of the loyalty service: links the account, asks for the exchange and shows the past ones.
// Whoever opens it sets it up in the same frame.
class GorlenBadge_Exchange : public Component {
 public:
  Ref<Button> _ExchangeButton, _CoordinationButton, _ExchangeLogsButton;
  Ref<Object> _NowGorlemBadgeObjects, _NonCoordiantionObjects;  // when linked, and when not
  Ref<Text> _NoticeText, _CoordinationText, _GorlenBadgeCounts, _GorlenBadgeCounts2;
  Template _LogsObject;
  FIELDS(_ExchangeButton, _CoordinationButton, _ExchangeLogsButton, _NowGorlemBadgeObjects,
         _NonCoordiantionObjects, _NoticeText, _CoordinationText, _GorlenBadgeCounts, _GorlenBadgeCounts2,
         _LogsObject)

  void SetTransitionType(EventDetailObject::TransitionType type) { transitionType = type; }
  void SetAPIResponce(const LoyaltyLink& reply) { _RelationResponce = reply; }  // spares the first check
  void SetInit(int campaignID) { _CampaignID = campaignID; }
  void SetNoticeText(const std::string& text) { _NoticeText->text = text; }  // while no account is linked
  void operations(Operations& list) override { OPERATION(SetInit) }          // for the link of a web page

 protected:
  void started() override { run(start()); }

 private:
  Step<> start();
  void SetObjectData();
  Step<> OpenTpointCoordination();
  Step<> PointExchangeStart();
  void CreateExchangeLogs();
  CanvasGroup& group() const { return object().get<CanvasGroup>(); }

  // A web page names no way back: it is that of the notices.
  EventDetailObject::TransitionType transitionType = EventDetailObject::TransitionType::Notify;
  int _CampaignID = 0;
  LoyaltyLink _RelationResponce;
};
