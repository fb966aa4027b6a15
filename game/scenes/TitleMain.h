#pragma once
#include <functional>
#include <string>

#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/core/AppManager.h"
#include "game/net/api/GetServers.h"
#include "game/scenes/SignupMain.h"

class DataMigrationInput;

// The title screen, where every start and every return after a failure passes through. The start button leads
// to login or sign-up, and on to the download.
class TitleMain : public Component {
 public:
  Ref<Button> StartButton, TwitterButton, CacheButton, DataMigrationButton;
  Ref<SignupMain> signup;
  std::string nextSceneName = "Download";
  FIELDS(StartButton, TwitterButton, CacheButton, DataMigrationButton, signup, nextSceneName)

  void ButtonsEnable(bool enable);

 protected:
  void created() override;
  void started() override;

 private:
  using Response = Orvane::AppManager::Response;

  void setTap();
  void OnStartButtonClick();
  void OnTwitterButtonClick();
  void EventTap(Object& button, std::function<void()> then);
  Step<> connectTwitter();
  Step<> Initialize();
  Step<Orvane::Net::Api::GetServers::Response> RequestServerAddress();
  Step<> RequestCommonFlagAsync();
  Step<> login();
  Step<> AsyncNextScene();
  static bool LoadUserData();
  void startOver();  // after the account has moved to another device

  void askForTerms();
  void askForPrivacy();
  void openSignup();
  void OnCacheButtonClick();
  void completeCacheOkAction();
  void OnDataMigrationButtonClick();
  void completeDataMigrationOkAction();
  void endDataMigration(bool success);

  // Back to the idle title, with the reason in a dialog.
  void ViewErrorDialog(const std::string& reason, const Response* response = nullptr);

  bool linksTwitter_ = false;  // signed in to Twitter on this screen; linked after the login
  Ref<UIDialog> transfer_;     // the open dialog of the account transfer
};
