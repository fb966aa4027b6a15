#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/fields/OrderedMap.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/net/api/OrvApiBase.h"
#include "game/ui/widgets/GachaTabBlackEffect.h"

// Base of screens with two lists from the server: tabs for a left and a right list, the return button,
// loading with common error handling, and removal of elements.
class ListView : public Component {
 public:
  using onComplete = std::function<void()>;
  using OrvApiBase = Orvane::Net::Api::OrvApiBase;
  using Response = OrvApiBase::APIResponseBase;
  using Elements = OrderedMap<std::int64_t, Ref<Object>>;
  enum class FooterType { Map, Portal, Monster, Gacha, Friend, Menu, Non };

  Ref<Text> TitleText;
  Ref<Object> LeftFrame, RightFrame;
  Ref<Button> LeftButtonView, RightButtonView;
  Ref<GachaTabBlackEffect> LeftButtonShadow, RightButtonShadow;
  Ref<Object> LeftElementParent, RightElementParent;
  FIELDS(TitleText, LeftFrame, RightFrame, LeftButtonView, RightButtonView, LeftButtonShadow,
         RightButtonShadow, LeftElementParent, RightElementParent)

  FooterType ParentMenu = FooterType::Map;  // where the return button leads
  Template PrefLeftElement, PrefRightElement;
  Elements DicLeftObject, DicRightObject;  // the elements by their keys

  virtual void OnBackButtonClick();
  virtual void OnViewChange(bool value);  // true: the left list

  virtual void DeleteLeftElement(std::int64_t key, onComplete callback = {});
  virtual Step<> DeleteLefAlltElement(onComplete callback = {});
  virtual void DeleteRightElement(std::int64_t key, onComplete callback = {});
  virtual Step<> DeleteRightAllElement(onComplete callback = {});
  // Without `onlyOk`, the dialog also has a cancel button.
  void ShowDialog(const std::string& title, const std::string& message, bool onlyOk,
                  std::function<void()> callback = {});

 protected:
  void started() override { run(start()); }

  // Loads and builds the lists:
  //   const auto call = std::make_shared<GetFriends>(keepReply());
  //   co_await RequestAndWait(call);
  //   if (!CheckResponse()) co_return;
  virtual Step<> Initialize() = 0;
  Step<> RequestAndWait(std::shared_ptr<OrvApiBase> api);
  template <class R>
  void onCommonResponse(const R& response) {
    tmpResponse = std::make_shared<R>(response);
  }
  auto keepReply() {
    return whileAlive([this](const auto& response) { onCommonResponse(response); });
  }
  // Returns whether the last request was successful. If not, shows an error and then closes the screen.
  bool CheckResponse();
  virtual void ShowErrorDialog(const std::string& title, const std::string& message, bool okonly);

  std::shared_ptr<const Response> tmpResponse;  // reply of the last request

 private:
  Step<> start();
};

// Adds `Instance`, the screen that was opened last, so that the elements of its lists can find it.
template <class T>
class UIListViewBase : public ListView {
 public:
  static inline Ref<T> Instance;

 protected:
  void created() override { Instance = static_cast<T*>(this); }
};
