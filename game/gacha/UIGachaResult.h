#pragma once
#include <optional>

#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/gacha/GachaButton.h"
#include "game/gacha/GachaLayoutData.h"
#include "game/net/api/DrawGacha.h"

class GachaResultFadeEffect;

// The result screen of a draw. It waits behind the curtain while the production plays. Then it introduces new
// monsters, tells which ones were composed or sold, shows the bonus items, and offers to draw again.
class UIGachaResult : public Component {
 public:
  using Response = Orvane::Net::Api::DrawGacha::Response;
  using UserMonster = Orvane::Net::Api::UserData::UserMonster;

  Ref<Object> m_cells;                      // holds the rows
  std::vector<Ref<Object>> m_contentFrame;  // rows of three
  Ref<GachaButton> m_oneMoreButton;
  Ref<Image> m_costIcon;
  Ref<Text> m_haveCostNum;  // shares a plate with the icon
  Ref<Object> m_presentObject;
  FIELDS(m_cells, m_contentFrame, m_oneMoreButton, m_costIcon, m_haveCostNum, m_presentObject)

  // Call it before the screen's first frame, after the player's data has been updated.
  void SetDraw(const Response& reply, const GachaLayoutData& page, int sceneCount);
  void SetFadeEffect(Ref<GachaResultFadeEffect> curtain) { effect_ = curtain; }
  void FadeIn();  // call it when the production is over

 protected:
  void started() override;
  void destroyed() override;

 private:
  void addCell(Object& row, const UserMonster& monster);
  void showDetail(const UserMonster& monster);
  void slide(bool visible);
  Step<> present();
  Step<> drawAgain();
  void ReturnGachaTop();

  Response response_;
  std::optional<GachaLayoutData> gachaData_;
  int sceneCount_ = 0;
  Ref<GachaResultFadeEffect> effect_;
  CanvasGroup::Lock presenting_, away_;
  Tween slide_;
};
