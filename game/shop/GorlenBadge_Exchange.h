#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/rewards/EventDetailObject.h"
#include "game/shop/LoyaltyLink.h"

// Exchanges badges for points of the loyalty-point service: links the account, requests the exchange and
// lists past requests. Create the screen and set it up in the same frame.
class GorlenBadge_Exchange : public Component {
 public:
  Ref<Button> _ExchangeButton, _CoordinationButton, _ExchangeLogsButton;
  Ref<Object> _NowGorlemBadgeObjects, _NonCoordiantionObjects;  // shown when linked; shown when not linked
  Ref<Text> _NoticeText, _CoordinationText, _GorlenBadgeCounts, _GorlenBadgeCounts2;
  Template _LogsObject;
  bool _ExternalInflag = false;  // on the map, the return button leads to the map
  FIELDS(_ExchangeButton, _CoordinationButton, _ExchangeLogsButton, _NowGorlemBadgeObjects,
         _NonCoordiantionObjects, _NoticeText, _CoordinationText, _GorlenBadgeCounts, _GorlenBadgeCounts2,
         _LogsObject, _ExternalInflag)

  void SetTransitionType(EventDetailObject::TransitionType type) { transitionType_ = type; }
  void SetAPIResponce(const LoyaltyLink& reply) { relationResponse_ = reply; }  // replaces the first check
  void SetInit(int campaignID) { campaignID_ = campaignID; }
  // Shown while no account is linked.
  void SetNoticeText(const std::string& text) { _NoticeText->text = text; }
  void operations(Operations& list) override { OPERATION(SetInit) }  // called from web pages

 protected:
  void started() override { run(start()); }

 private:
  Step<> start();
  void BackButtonPress() const;
  void SetObjectData();
  Step<> OpenTpointCoordination();
  Step<> PointExchangeStart();
  void CreateExchangeLogs();
  CanvasGroup& group() const { return object().get<CanvasGroup>(); }

  // The default applies when a web page has opened this screen.
  EventDetailObject::TransitionType transitionType_ = EventDetailObject::TransitionType::Notify;
  int campaignID_ = 0;
  LoyaltyLink relationResponse_;
};
