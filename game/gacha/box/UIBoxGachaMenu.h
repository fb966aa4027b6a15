#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/net/api/DrawGacha.h"

class BoxGachaItemCullum;

// The box gacha of a portal: what is left in the box, and prizes drawn out of it for tickets.
class UIBoxGachaMenu : public Component {
 public:
  Ref<Button> _EventDetailButton, _GachaStartButton1, _GachaStartButton2;
  Ref<Text> _GachaTicketText, _GachaSingleText, _GachaMultiText, _RemainText;
  Ref<Object> _ObjectPoint;  // holds the groups of prizes
  FIELDS(_EventDetailButton, _GachaStartButton1, _GachaStartButton2, _GachaTicketText, _GachaSingleText,
         _GachaMultiText, _RemainText, _ObjectPoint)

  void SetInit(int gachaID);

 private:
  using GachaData = Orvane::Net::Api::GachaData;
  using Draw = std::shared_ptr<const Orvane::Net::Api::DrawGacha>;

  Step<> open();
  Step<> CallAPI_GachaDataLoad();
  void showBox(const GachaData::GachaBoxInfo& box);
  void ImageLoadConnect(const std::string& name, Button& button);
  void offerEventDetail(const Orvane::GachaInfo& gacha);
  Step<> GachaStart(int pullNum);
  Step<bool> confirm(int pullNum);
  Step<> tellResult(Draw draw);

  int gachaID_ = 0, pullNum_ = 1, ticket_ = 0;
  bool firstGacha_ = false;  // a draw costs nothing
  int picturesAwaited_ = 0;
  std::vector<Ref<BoxGachaItemCullum>> columns_;
};
