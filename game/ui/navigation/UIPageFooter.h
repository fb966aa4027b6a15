#pragma once
#include <functional>
#include <string>

#include "engine/draw/Image.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

// The bar at the bottom of a full screen: a return button, which the back key presses too, and two extra
// buttons.
class UIPageFooter : public Component, public BackListener {
 public:
  using onClickEvent = std::function<void()>;
  enum UI_FOOTER_LABEL {
    BACK,
    YES,
    NO,
    ENTER,
    CANCEL,
    DETAIL,
    CLOSE,
    EVOLUTION_CONFIRMATION,
    USE,
    NEXT,
    POSSESSION,
    AGREE,
    DISAGREE,
    SALE,
    HISTORY,
    OBSERVATION,
    BONUS_CONFITMATION,
    EDIT,
    SEND,
  };

  Ref<Button> m_backButton, m_extraButton1, m_extraButton2;
  Ref<Image> m_backLabel, m_extraLabel1, m_extraLabel2;
  FIELDS(m_backButton, m_extraButton1, m_extraButton2, m_backLabel, m_extraLabel1, m_extraLabel2)

  static UIPageFooter* Create(Object& parent);

  void SetReturnEvent(onClickEvent callback);
  void SetExtraEvent1(onClickEvent callback);
  void SetExtraEvent2(onClickEvent callback);
  void SetReturnLabel(UI_FOOTER_LABEL label) { setLabel(*m_backLabel, label); }
  void SetExtraLabel1(UI_FOOTER_LABEL label) { setLabel(*m_extraLabel1, label); }
  void SetExtraLabel2(UI_FOOTER_LABEL label) { setLabel(*m_extraLabel2, label); }
  void SetReturnSE(std::string name) { back_.sound = std::move(name); }
  void SetExtra1SE(std::string name) { extra1_.sound = std::move(name); }
  void SetExtra2SE(std::string name) { extra2_.sound = std::move(name); }
  void SetVisbleReturnButton(bool visible) { m_backButton->object().setActive(visible); }
  void SetEnableReturnButton(bool interactable) { m_backButton->interactable = interactable; }
  void SetEnableExtraButton1(bool interactable) { m_extraButton1->interactable = interactable; }
  void SetEnableExtraButton2(bool interactable) { m_extraButton2->interactable = interactable; }

  bool backPressed() override { return InvokeBackButton(); }
  bool InvokeBackButton();  // presses the return button; false when the footer can't take the key now

  // Shows the picture of a label on a button, in its original size.
  static void setLabel(Image& image, UI_FOOTER_LABEL label);

 protected:
  void started() override;

 private:
  struct Tap {
    onClickEvent callback;
    std::string sound;
    void operator()() const;
  };
  Tap back_{{}, "SE-5FIELD_TAP"}, extra1_{{}, "SE-29BUTTON_TAP2"}, extra2_{{}, "SE-29BUTTON_TAP2"};
};
