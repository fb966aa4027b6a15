#pragma once
#include "game/ui/dialogs/UIDialog.h"
#include "tests/HomeTest.h"

// Reading and answering dialogs, on top of the fixture of a scene.
template <class Scene>
class WithDialogs : public Scene {
 protected:
  using Scene::player;

  // The dialog in front, once it takes taps.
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
  static bool shows(const char* path) { return world().find(path) && world().find(path)->active(); }
  static std::string textsOf(const Object& object) {
    std::string all;
    for (const Text* text : object.allInChildren<Text>()) all += text->text + "|";
    return all;
  }
  // Reads a dialog that has to hold these words, and answers it.
  void answer(const std::string& words, bool yes = true, const std::string& picture = {}) {
    const Ref<UIDialog> shown = dialog();
    EXPECT_NE(textsOf(shown->object()).find(words), std::string::npos) << textsOf(shown->object());
    if (!picture.empty()) this->shot(pictures + picture);
    player.tapAt(ScriptedPlayer::reach((yes ? shown->okButton() : shown->cancelButton()).object()));
    player.waitFor("the dialog's end", [shown] { return !shown; });
    player.wait(2);
  }

  std::string pictures;  // their folder, with its slash
};
