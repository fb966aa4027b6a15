#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"

namespace engine {

// A text field, which also works with a Japanese input method. A tap gives it the focus; Enter, the back key
// and a touch elsewhere end the editing.
class InputField : public Control, public TextTaker {
 public:
  Ref<Text> label;          // shows the text
  Ref<Object> placeholder;  // shown while the field is empty
  int limit = 0;            // most 16-bit units, the way names are counted everywhere; 0: no limit
  bool password = false;
  bool multiline = false;  // Enter begins a new line
  bool backDrops = false;  // the back key drops the text, for a field that is sent when its editing ends
  FIELDS_OF_AS(Control, "text, label, placeholder, limit, password, multiline, changed, ended", text_, label,
               placeholder, limit, password, multiline, onChanged, onEnded)

  Event<> onBegan{this};                      // the field got the focus
  Event<const std::string&> onChanged{this};  // when the text has changed, also when code changed it
  Event<const std::string&> onEnded{this};    // not when the field ends because it was switched off

  // Called for every 16-bit unit that is typed, with the text before it and the unit's position. Returns the
  // unit to insert, or 0 to refuse it. A character of two units is inserted when neither is refused.
  std::function<char16_t(const std::string& text, int at, char16_t unit)> filter;

  std::string text() const { return text_; }
  void setText(std::string text);
  void setSilently(std::string text);
  void focus();  // brings up the keyboard
  void endEditing();

  bool pointerDown(const PointerEvent& event) override;
  bool dragBegan(const PointerEvent& event) override;
  void dragged(const PointerEvent& event) override;
  void clicked(const PointerEvent& event) override;
  void typed(const std::string& text) override;
  void composing(const std::string& text, int caret) override;
  void keyPressed(int key) override;

 protected:
  void created() override;
  void frame() override;
  void switchedOff() override;

 private:
  friend class FieldMarks;
  void insert(std::u32string_view characters);
  void erase(std::size_t from, std::size_t to);
  void moveCaret(std::size_t to, bool select);
  void control(int key);
  void leave();
  void change(std::u32string characters);
  void refresh();
  std::size_t characterAt(Vec2 world) const;
  TextLayout layout() const;
  // The lower end of the caret in front of each visible character and behind the last one, relative to the
  // label's pivot.
  std::vector<Vec2> carets() const;

  std::string text_;
  std::u32string characters_;           // text_ as code points, for editing
  std::u32string composing_;            // shown at the caret while the input method composes it
  std::size_t caret_ = 0, anchor_ = 0;  // the characters between the two are selected
  std::size_t composingCaret_ = 0;
  std::size_t first_ = 0;  // the first visible character, when the text has more than fits
  bool focused_ = false;
  bool shortcut_ = false;  // the last key is a shortcut when Ctrl is held
  double touched_ = 0;     // when the caret last moved, for its blinking
};

// The number of 16-bit units of a text.
int units16(std::string_view utf8);

}  // namespace engine
