#pragma once
#include <functional>
#include <optional>

#include "engine/text/Text.h"
#include "engine/ui/ScrollRect.h"
#include "game/base/Engine.h"
#include "game/net/api/GachaData.h"
#include "game/ui/dialogs/OpenDialog.h"
#include "game/ui/navigation/UIPageFooter.h"

// The page with the odds of a machine: of all rarities, and of the monsters of one rarity at a time.
class UIDischargeRate : public Component, public BackListener {
 public:
  using GachaRates = Orvane::Net::Api::GachaData::GachaRates;
  // Null when the template is missing. `created` gets the screen.
  static UIDischargeRate* create(GachaRates rates, const std::string& targetTagName = "CanvasPoint",
                                 const std::string& targetObjName = "FrontPoint",
                                 const std::function<void(Object&)>& created = {});

  // Formats thousandths of a percent as "1.500%", or as "1.5%" when `allPlaces` is false.
  static std::string percent(int rate, bool allPlaces);

  std::vector<Ref<Text>> m_rare_per_text;  // by rarity, from 1; the parent of each is its plate
  Ref<Text> m_select_rare_text;
  Ref<ScrollRect> m_list;
  Ref<Object> m_emptyNote;
  Ref<Object> m_objectButtonOK;
  Ref<Text> okWords;   // on that button
  Ref<Image> okLabel;  // a picture of other words in their place
  FIELDS(m_rare_per_text, m_select_rare_text, m_list, m_emptyNote, m_objectButtonOK, okWords, okLabel)

  void prevButton() { turn(1); }  // to the next lower rarity
  void nextButton() { turn(-1); }
  void onReturnCallBackClick();

  // Options for callers other than the gacha machines.
  void setOKButton(std::function<void()> closed) { onOK_ = std::move(closed); }
  void onCloseEventClick();  // closes without the callback and without setNeedUIBGObject()
  void setOKButtonLabel(UIPageFooter::UI_FOOTER_LABEL label);
  void setNeedUIBGObject(Object& screen) { backgroundTaker_ = screen; }  // gets the dim background at the end
  void setScreenKey(const std::string& key);
  void setBGEscape() { backgroundEscapes_ = true; }  // hides the dim background at the end

  void operations(Operations& list) override {
    OPERATION(prevButton)
    OPERATION(nextButton)
    OPERATION(onReturnCallBackClick)
  }
  bool backPressed() override;

 protected:
  void created() override { open_.emplace(); }
  void started() override;
  void destroyed() override;

 private:
  void turn(int by);
  void createRarityTableList();

  GachaRates rates_;
  std::vector<int> rarities_;  // the highest first
  int index_ = 0;
  double createdAt_ = 0;
  std::function<void()> onOK_;
  Ref<Object> backgroundTaker_;
  bool backgroundEscapes_ = false;
  std::optional<OpenDialog> open_;
};
