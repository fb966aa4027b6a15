#pragma once
#include <functional>

#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Control.h"
#include "game/battle_view/result/ResultPage.h"

namespace Orvane {

class UIFade;

// The result screen after every battle. It shows the pages for the kind of battle, one after the other. A tap
// or the back key skips a page's animation, the Next button leaves the page.
class NewBattleResultView : public Component, public BackListener {
 public:
  using ViewState = ResultViewState;
  using Call = std::function<void()>;

  // Covers the screen at once, so that the caller can remove the battle. `complete` runs exactly once, behind
  // the curtain, when the player leaves the screen, or when the screen cannot be loaded.
  static void create(ViewState viewState, Call complete);

  Ref<ResultPage> m_deckResView, m_mapBattleRes, m_nestBattleRes, m_portalBattleRes, m_helperResView;
  Ref<Button> m_btNext;
  Ref<Image> m_resultBg;
  Sprite m_monsterNestBg;
  // m_rehearsal holds pictures that are drawn once behind the curtain, so that no page stutters when
  // it first needs them.
  Ref<Object> m_mapBattleTitle, m_nestBattleTitle, m_rehearsal;
  Ref<Text> m_nestLevelInfo;
  Ref<Skeleton> m_nushiClear;
  FIELDS(m_deckResView, m_mapBattleRes, m_nestBattleRes, m_portalBattleRes, m_helperResView, m_btNext,
         m_resultBg, m_monsterNestBg, m_mapBattleTitle, m_nestBattleTitle, m_nestLevelInfo, m_nushiClear,
         m_rehearsal)

  bool backPressed() override;

 protected:
  void frame() override;

 private:
  std::vector<Ref<ResultPage>> pages() const;
  Step<> present();
  Step<> showTitle();
  Step<> showPage(Ref<ResultPage> page);
  Tween popNext(float from, float to);
  void pressNext();
  void skip();

  ViewState viewState_;
  Call onComplete_;
  Ref<UIFade> uiFade_;
  Ref<ResultPage> showing_;  // the page whose animation is running
  double showBegan_ = 0;
  bool awaitsNext_ = false;
};

}  // namespace Orvane
