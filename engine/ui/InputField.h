#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Control.h"

namespace engine {

// A text that players type, also with a Japanese input method. A tap gives it the focus; Enter, the back key
// and a touch elsewhere end the editing.
class InputField : public Control, public TextTaker {
 public:
  Ref<Text> label;          // shows the text
  Ref<Object> placeholder;  // shown while there is none
  int limit = 0;            // in 16-bit units, as names are counted everywhere; 0: none
  bool password = false;
  bool multiline = false;  // Enter begins a new line
  Action changed, ended;
  FIELDS_OF_AS(Control, "text, label, placeholder, limit, password, multiline, changed, ended", text_, label,
               placeholder, limit, password, multiline, changed, ended)

  Event<> onBegan{this};                      // it has the focus now
  Event<const std::string&> onChanged{this};  // when the text has really changed, also by code
  Event<const std::string&> onEnded{this};    // not when the field itself goes out of sight

  // Asked for every 16-bit unit that is typed, with the text before it and the place for it in units: the
  // unit that goes in, or 0. A character of two units goes in when neither is refused.
  std::function<char16_t(const std::string& text, int at, char16_t unit)> filter;

  std::string text() const { return text_; }
  void setText(std::string text);
  void setSilently(std::string text);
  void focus();  // brings up the keyboard
  void endEditing();
  bool focused() const { return focused_; }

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
  // The lower end of the caret before each character that the label shows and after the last, from the label's
  // pivot.
  std::vector<Vec2> carets() const;

  std::string text_;
  std::u32string characters_;           // the same, for editing
  std::u32string composing_;            // stands at the caret until it is typed
  std::size_t caret_ = 0, anchor_ = 0;  // what lies between them is selected
  std::size_t composingCaret_ = 0;
  std::size_t first_ = 0;  // of a single line longer than the label: the first character shown
  bool focused_ = false;
  double touched_ = 0;  // when the caret last moved, for its blinking
};

// How many 16-bit units a text has.
int units16(std::string_view utf8);

}  // namespace engine
