/*
 * Carries the popup dialog from its template to its destruction, together with the builder Dialog
 * that configures it in one go. build makes the object, created picks up the template's parts, and
 * most setters merely store values that started applies once. Both buttons lead to press, which
 * looks up the stored action and closes, runs a callback or does both; the back key takes the same
 * route by pressing a button. Texts, alignment and the one-button layout must therefore be set
 * before started runs.
 */
#include "game/ui/dialogs/UIDialog.h"

#include "engine/draw/Image.h"
#include "engine/draw/Sheets.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/navigation/UIBG.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/widgets/ButtonLabel.h"
#include "game/ui/widgets/LongText.h"

using Orvane::UIBG;
using Orvane::UIController;

namespace {

// Where a dialog's template has its parts.
class DialogLayout : public Component {
 public:
  Ref<Object> window, head, frame;
  Ref<Text> headText, mainText;
  Ref<Button> ok, cancel;
  FIELDS(window, head, frame, headText, mainText, ok, cancel)
};

}  // namespace

COMPONENT(DialogLayout)
COMPONENT(UIDialog)

// --- creation

UIDialog* UIDialog::build(UI_DIALOG_SIZE type, const std::string& point) {
  // Indexed by UI_DIALOG_SIZE, so the order must follow the enum: MAINTENANCE is 3 and picks the
  // last entry.
  static constexpr const char* templates[] = {
      "Prefabs/UI/Dialog/UIPopupDialog_Small", "Prefabs/UI/Dialog/UIPopupDialog_Medium",
      "Prefabs/UI/Dialog/UIPopupDialog_Large", "Prefabs/UI/Dialog/UIPopupDialog_maintenance"};
  Object* made = UIController::create(templates[type], "CanvasPoint", point);
  return made ? &made->get<UIDialog>() : nullptr;
}

UIDialog* UIDialog::create(const std::string&, const std::string&, const onComplate& callback,
                           UI_DIALOG_SIZE type) {
  UIDialog* dialog = build(type, "FrontPoint");
  // Runs before the caller can use any setter, and not at all when the template is missing.
  if (dialog && callback) callback(dialog->object());
  return dialog;
}

UIDialog* UIDialog::createFadePoint(const std::string& title, const std::string& message,
                                    onReturnCallback callback) {
  UIDialog* dialog = build(SMALL, "FadePoint");
  if (!dialog) return nullptr;
  dialog->setHeadString(title);
  dialog->setMainString(message);
  dialog->setMainStringAlignment(Align::middleCenter);
  dialog->setOnlyOK();
  dialog->setOKButton(CALLBACK, std::move(callback));  // without a callback, the button only closes
  return dialog;
}

UIDialog* UIDialog::createMaintenanceDialog(const std::string& announce_message, const std::string& title,
                                            onReturnCallback callback) {
  UIDialog* dialog = build(MAINTENANCE, "FadePoint");
  if (!dialog) return nullptr;
  dialog->setHeadString(title);
  dialog->setScreenKey("MaintenanceDialog");
  dialog->setOnlyOK();
  dialog->setOKButton(CALLBACK, std::move(callback));  // without a callback, the button only closes
  // This also switches the OK button to the cancel sound, see setOKButtonLabel.
  dialog->setOKButtonLabel(UIPageFooter::CLOSE);
  dialog->setForceUIBGFlag(true);
  const Template body("Prefabs/UI/Dialog/MaintenanceTextDialogPrefab");
  const Ref<LongText> notice = dialog->SetViewPrefab(body).get<LongText>();
  // The announcement goes into the body's own text, as SetViewPrefab hides the main text.
  notice->text->text = announce_message;
  // Hidden until the fade-in has ended; the scroll position is set after the part is active again.
  // The lambda keeps its own copy of the reference because it runs after this function has
  // returned.
  notice->scroll->object().setActive(false);
  dialog->object().get<UIController>().setFadeInEnd([notice] {
    notice->scroll->object().setActive(true);
    notice->scroll->setPosition({0, 1});
  });
  return dialog;
}

void UIDialog::created() {
  // The game counts as busy from creation on, before started has run, until destroyed resets this.
  open_.emplace();
  // Start of the half second in which backPressed does nothing.
  createdAt_ = world().realTime();
  const auto& layout = object().get<DialogLayout>();
  Window = layout.window, Head = layout.head, Frame = layout.frame;
  textHead_ = layout.headText, textMain_ = layout.mainText;
  buttonOK_ = layout.ok, buttonCancel_ = layout.cancel;
}

// --- set-up

void UIDialog::setOKButtonLabel(UIPageFooter::UI_FOOTER_LABEL labeltype) {
  UIPageFooter::setLabel(ButtonLabel::of(*buttonOK_), labeltype);
  // Replaces a sound set earlier, so setOKButtonSE has to come after the label.
  if (labeltype == UIPageFooter::CLOSE) ok_.sound = "SE-31CANCEL";
}

void UIDialog::setCancelButtonLabel(UIPageFooter::UI_FOOTER_LABEL labeltype) {
  UIPageFooter::setLabel(ButtonLabel::of(*buttonCancel_), labeltype);
}

void UIDialog::setScreenKey(std::string key) { object().get<UIController>().m_screenKey = std::move(key); }

// Changes the parts at once instead of storing a wish, so it relies on created having filled in
// Frame and textMain_.
void UIDialog::darkenFrame() {
  Frame->get<Image>().sprite = findSprite("Textures/UI/parts", "glass");
  textMain_->color = {1, 1, 1, 1};
  textMain_->size = 22;
}

void UIDialog::disableUIBG() {
  UIController& control = object().get<UIController>();
  control.m_bViewBackGround = false;
  control._UIBGIgnore = true;
}

Object& UIDialog::SetViewPrefab(const Template& pref, Vec2 position, bool hideBG) {
  Object& body = pref.instantiate(&object());
  body.setLocalPosition(position);
  body.setWorldPosition(textMain_->object().worldPosition());
  body_ = body;
  // Both flags are read in started, so a body set later would not hide the main text or the frame.
  hideMain_ = true;
  hideFrame_ = hideBG;
  return body;
}

// --- while open

void UIDialog::started() {
  Window->setScale(0.9f);
  scaleTo(*Window, 1, 0.2f).ease(Ease::outBack);
  // press reads the action at the click, so actions and callbacks can still be changed while the
  // dialog is open. The texts below are copied just this once.
  buttonOK_->onClick.add(*this, [this] { press(0); });
  buttonCancel_->onClick.add(*this, [this] { press(1); });
  textHead_->text = head_;
  textMain_->text = main_;
  textMain_->align = anchor_;
  // The main text is a child of the frame, so only the frame's image is hidden.
  if (hideFrame_) Frame->get<Image>().setEnabled(false);
  if (hideMain_) textMain_->object().setActive(false);
  if (!onlyOK_) return;
  buttonCancel_->object().setActive(false);
  // The frame grows downwards; text and body stay in its middle.
  const Vec2 middle = textMain_->object().worldPosition();
  // Text and frame grow by the same 74, which keeps the text's place within the frame.
  for (Object* grows : {Frame.get(), &textMain_->object()})
    grows->setSize(grows->size() + Vec2{0, dIALOG_DIFF_FRAME_ADD_HEIGHT});
  // Shifts the body by as much as the text's position changed: if growing moved the text 37 down,
  // the body follows by 37.
  if (body_) body_->setWorldPosition(body_->worldPosition() + textMain_->object().worldPosition() - middle);
  Object& button = buttonOK_->object();
  // Centres the remaining button and lowers it by 95, for example from -100 to -195.
  button.setLocalPosition({0, button.localPosition().y - dIALOG_DIFF_BUTTON_ADD_HEIGHT});
  Image& picture = button.get<Image>();
  picture.sprite = game().GetTextureSet().GetCloseButtonImg();
  picture.setNativeSize();
  buttonOK_->pressedSprite = sprite("Textures/UI/parts:button_paper_on");
  Image& word = ButtonLabel::of(*buttonOK_);
  // A label without an "_ink" variant keeps its present picture.
  if (const Sprite ink = findSprite("Textures/UI/uitext", word.sprite.name() + "_ink")) word.sprite = ink;
}

void UIDialog::frame() {
  // A closing dialog leaves the dim background to the other screens.
  if (!forceBackground_ || object().get<UIController>().state() >= UIController::FADEOUT) return;
  UIBG* background = UIBG::getUIBG();
  if (!background) {
    // Gives up for good rather than searching again in each frame.
    forceBackground_ = false;
  } else if (Image& image = background->object().get<Image>(); !image.enabled()) {
    // Steps in just when the image is switched off, so a colour that others gave to a visible
    // background is left alone.
    image.setEnabled(true);
    image.color = {0, 0, 0, 0.5f};
  }
}

// Always takes the key, so that it never reaches a screen behind the dialog.
bool UIDialog::backPressed() {
  const bool may = EventPermission && object().get<UIController>().state() == UIController::WAIT &&
                   buttonOK_->usable() && (onlyOK_ || buttonCancel_->usable());
  // Half a second must have passed since creation, and the key works once: a press after 0.3
  // seconds is swallowed, one after 0.6 seconds works, the next is swallowed again.
  if (may && !backUsed_ && world().realTime() - createdAt_ > 0.5) {
    backUsed_ = true;
    InvokeCancelButton();
  }
  return true;
}

void UIDialog::InvokeOKButton() {
  if (ok_.action != NONE) buttonOK_->press();
}

void UIDialog::InvokeCancelButton() {
  // A dialog with one button treats cancelling as OK, so the back key runs the OK callback there.
  if (onlyOK_)
    InvokeOKButton();
  else if (cancel_.action != NONE)
    buttonCancel_->press();
}

void UIDialog::press(int value) {
  switch (choice(value).action) {
    case CLOSE:
      return onCloseEventClick(value);
    case CALLBACK:
      return onReturnCallBackClick(value);
    case CALLBACK_AND_NOT_CLOSE:
      return onCallBackOnlyClick(value);
    case TEST_STAMINA:
      return onTest1EventClick();
    default:
      // NONE ends up here: the click has no effect and makes no sound.
      return;
  }
}

void UIDialog::onCloseEventClick(int value) {
  playSE(choice(value).sound);
  object().get<UIController>().startFadeOut(needUIBG_Object.get());
}

void UIDialog::onReturnCallBackClick(int value) {
  // The callback comes first, while the dialog is still open, and marks it as answered before
  // closing begins.
  onCallBackOnlyClick(value);
  onCloseEventClick(value);
}

// The guard keeps the dialog working when the callback fails.
void UIDialog::onCallBackOnlyClick(int value) {
  // A copy, so that the callback may give this button a new callback without destroying the
  // function that is running.
  const onReturnCallback callback = choice(value).callback;
  if (!callback) return;
  world().guard(this, "dialog callback", callback);
  // A button without a callback returns above and leaves this false, so onDestroy_ still runs when
  // the dialog goes.
  answered_ = true;
}

// Closes without a sound and without naming a screen for the background.
void UIDialog::onTest1EventClick() { object().get<UIController>().startFadeOut(); }

void UIDialog::destroyed() {
  if (backgroundEscapes_)
    if (UIBG* background = UIBG::getUIBG()) background->EscapePosition();
  if (onDestroy_ && !answered_) world().guard(this, "dialog gone", onDestroy_);
  // Comes last, so a dialog created by onDestroy_ is counted before this one is released. The
  // count goes 1, 2, 1 and the busy state does not flicker.
  open_.reset();
}

// --- Dialog

Dialog& Dialog::ok(Label label, Callback callback, bool stayOpen) {
  ok_ = {true, stayOpen, label, std::move(callback)};
  return *this;
}

Dialog& Dialog::cancel(Label label, Callback callback) {
  // Cancel has no way to stay open, hence the fixed false.
  cancel_ = {true, false, label, std::move(callback)};
  return *this;
}

UIDialog* Dialog::open() {
  UIDialog* dialog = UIDialog::create("CanvasPoint", "FrontPoint", {}, size_);
  if (!dialog) {
    // Tells the caller that no answer will come, as there is no dialog whose destruction could do
    // it.
    if (gone_) gone_();
    return nullptr;
  }
  dialog->setHeadString(head_);
  dialog->setMainString(text_);
  dialog->setMainStringAlignment(align_);
  if (dark_) dialog->darkenFrame();
  if (!key_.empty()) dialog->setScreenKey(key_);
  if (body_) openedBody_ = dialog->SetViewPrefab(body_, {}, hideFrame_);
  const auto action = [](const Choice& choice) {
    // Without a callback the button closes the dialog, even if it was asked to stay open, so the
    // user is not left with a dead button.
    return !choice.callback ? UIDialog::CLOSE
           : choice.stays   ? UIDialog::CALLBACK_AND_NOT_CLOSE
                            : UIDialog::CALLBACK;
  };
  dialog->setOKButton(action(ok_), ok_.callback);
  // If ok() was not called, the label is CLOSE and the action is plain closing.
  dialog->setOKButtonLabel(ok_.label);
  if (cancel_.wanted) {
    dialog->setCancelButton(action(cancel_), cancel_.callback);
    dialog->setCancelButtonLabel(cancel_.label);
  } else {
    dialog->setOnlyOK();
  }
  // Callbacks and texts are copied, not moved, so the same Dialog can be opened again.
  if (gone_) dialog->setDestroyCallback(gone_);
  // Stored in the dialog itself, because the builder is often a temporary that is gone after the
  // expression.
  if (group_) dialog->lock = group_->lock(head_);
  return dialog;
}
