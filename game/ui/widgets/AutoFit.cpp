// Small components that only templates use.
#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Layout.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Engine.h"

namespace {

// Sets its object's height to what the text needs at its width, or the width to that of the text.
class TextAutoFit : public Layout {
 public:
  bool _FitIsHeight = true;
  FIELDS(_FitIsHeight)

  void arrange() override {
    const Text& text = object().get<Text>();
    const Vec2 now = object().size();
    const Vec2 fitted =
        _FitIsHeight ? Vec2{now.x, text.preferredHeight()} : Vec2{text.preferredWidth(), now.y};
    if (fitted != now) object().setSize(fitted);
  }
};

// Pictures and texts in two columns: the first half of the cells at the left, the rest at the right. The
// table is as high as its longer column, and the cells of the other one are spread over that height.
class TableAutoFit : public Component {
 public:
  float _WidthSize = 500;
  int _WidthCellCount = 2;
  std::vector<Ref<Object>> _CellObjects;  // each with an Image or a Text, or empty
  FIELDS(_WidthSize, _WidthCellCount, _CellObjects)

 private:
  using Column = std::vector<Ref<Object>>;

  void started() override {
    const float width = _WidthSize / static_cast<float>(_WidthCellCount);
    const std::size_t leftCells = _CellObjects.size() / static_cast<std::size_t>(_WidthCellCount);
    Column columns[2];
    for (std::size_t i = 0; i < _CellObjects.size(); ++i)
      if (fit(*_CellObjects[i], width)) columns[i < leftCells ? 0 : 1].push_back(_CellObjects[i]);
    const float height = std::max(heightOf(columns[0]), heightOf(columns[1]));
    object().setSize({_WidthSize, height});
    stack(columns[0], -width / 2, height);
    stack(columns[1], width / 2, height);
  }

  // Returns false for an empty cell.
  static bool fit(Object& cell, float width) {
    if (Image* image = cell.find<Image>()) {
      image->setNativeSize();
      cell.setSize(cell.size() * std::min(1.f, width / std::max(cell.size().x, 1.f)));
      return true;
    }
    cell.setSize({width, 0});
    const Text* text = cell.find<Text>();
    if (text) cell.setSize({width, text->preferredHeight()});
    return text != nullptr;
  }

  static float heightOf(const Column& column) {
    float height = 0;
    for (const Ref<Object>& cell : column) height += cell->size().y;
    return height;
  }

  static void stack(const Column& column, float x, float height) {
    const float gap = (height - heightOf(column)) / static_cast<float>(column.size() + 1);
    float down = gap;
    for (const Ref<Object>& cell : column) {
      cell->setAnchors({0.5f, 1}, {0.5f, 1});
      cell->setPivot({0.5f, 1});
      cell->setAnchoredPosition({x, -down});
      down += cell->size().y + gap;
    }
  }
};

// Lets a button set the focus to an input field, which opens the keyboard.
class InputFieldActivate : public Component {
 public:
  Ref<InputField> m_target;
  FIELDS(m_target)

  void FocusInputField() {
    playSE(SoundManager::TAP_OK);
    m_target->focus();
  }
  void operations(Operations& list) override { OPERATION(FocusInputField) }
};

// Destroys its object after a while.
class Sworddes : public Component {
 public:
  float setDethTimer = 1;
  FIELDS(setDethTimer)

 private:
  void started() override { object().destroyAfter(setDethTimer); }
};

}  // namespace

COMPONENT(TextAutoFit)
COMPONENT(TableAutoFit)
COMPONENT(InputFieldActivate)
COMPONENT(Sworddes)
