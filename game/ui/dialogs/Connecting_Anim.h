#pragma once
#include <memory>

#include "game/base/Engine.h"

// Shown while the game waits for its server: an animation, and a cover that blocks all touches. Calls are not
// counted: a single hide() ends all show() calls.
class Connecting_Anim : public Component {
 public:
  static void create();
  static Connecting_Anim* getInstance();

  Ref<Object> commonLoad;  // the animation
  // The cover that blocks touches; not the curtain of UIFade.
  Ref<Object> curtain;
  Ref<Object> notice;  // says that the connection is lost
  FIELDS(commonLoad, curtain, notice)

  void show(bool curtainDraw);  // `curtainDraw`: half dark, otherwise transparent
  void hide();
  void showNoImage();  // the cover without the animation
  void hideNoImage();

 protected:
  void created() override;
  void frame() override;
  void destroyed() override;

 private:
  double idleAt_ = 0;  // the last time without anything to wait for
};

// Shows the indicator during its own lifetime, so that the indicator disappears even when a routine fails.
// End it before a dialog opens, as the cover would block its touches.
class [[nodiscard]] Connecting {
 public:
  explicit Connecting(bool curtainDraw = true);
  ~Connecting();
  Connecting(const Connecting&) = delete;
  Connecting& operator=(const Connecting&) = delete;

 private:
  const Ref<Connecting_Anim> indicator_;
};

// Waits for the server's reply behind the indicator.
//
//   const auto call = send<LoadDeck>(nullptr);
//   co_await replyTo(call);
template <class Call>
Step<> replyTo(std::shared_ptr<Call> call) {
  const Connecting busy;
  co_await *call;
}
