#include <string>

#include "engine/draw/Image.h"
#include "game/base/Engine.h"

// A shadow: a dark copy of the object's picture, slightly to the side, on a sorting layer of its own.
class IconShadow : public Component {
 public:
  bool updateEnabled = true;  // keep copying the picture
  std::string sortingLayerName = "Icon";
  int sortingOrder = 0;
  Color shadowColor{0, 0, 0, 0.5f};
  FIELDS(updateEnabled, sortingLayerName, sortingOrder, shadowColor)
  void UpdateShadow();

 protected:
  void started() override;
  void lateFrame() override {
    if (updateEnabled) UpdateShadow();
  }

 private:
  Ref<Image> shadow_;
};

COMPONENT(IconShadow)

void IconShadow::started() {
  Object& made = object().addChild("Shadow");
  made.tag = "Shadow";
  made.setAnchoredPosition({10, 0});
  shadow_ = made.add<Image>();
  shadow_->raycastTarget = false;
  shadow_->color = shadowColor;
  shadow_->setSorting(sortingLayerName, sortingOrder);
  UpdateShadow();
}

void IconShadow::UpdateShadow() {
  shadow_->sprite = object().get<Image>().sprite;
  shadow_->object().setSize(object().size());
}
