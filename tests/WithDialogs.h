#pragma once
#include "game/ui/dialogs/UIDialog.h"
#include "tests/HomeTest.h"

// Reads and answers dialogs, on top of a scene's fixture.
template <class Scene>
class WithDialogs : public Scene {
 protected:
  using Scene::player;

  // Waits until the front-most dialog accepts taps, and returns it.
  UIDialog& dialog() {
    UIDialog* front = nullptr;
    player.waitFor("a dialog", [&front] {
      for (const char* point : {"FrontPoint", "FadePoint"})
        for (const auto& child : Orvane::LayerSet::getParentCanvasPoint(point)->children())
          if (auto* one = child->template find<UIDialog>())
            front = child->template get<Orvane::UIController>().state() == Orvane::UIController::WAIT
                        ? one
                        : nullptr;
      return front != nullptr;
    });
    player.wait(2);
    return *front;
  }
  static std::string textsOf(const Object& object) {
    std::string all;
    for (const Text* text : object.allInChildren<Text>()) all += text->text + "|";
    return all;
  }
  // Waits for a dialog, checks that it contains these words, and answers it.
  void answer(const std::string& words, bool yes = true, const std::string& picture = {}) {
    const Ref<UIDialog> shown = dialog();
    EXPECT_NE(textsOf(shown->object()).find(words), std::string::npos) << textsOf(shown->object());
    if (!picture.empty()) this->shot(pictures + picture);
    player.tapAt(ScriptedPlayer::reach((yes ? shown->okButton() : shown->cancelButton()).object()));
    player.waitFor("the dialog's end", [shown] { return !shown; });
    player.wait(2);
  }

  std::string pictures;  // the folder for its pictures, with a slash at the end
};
