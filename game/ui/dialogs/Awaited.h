#pragma once
#include "game/net/api/OrvApiBase.h"
#include "game/ui/dialogs/UIDialog.h"

// Helpers for step routines that lead the player through several dialogs.

// Waits until the dialog closes and returns whether the player pressed its OK button. A null dialog counts as
// refused.
//
//   const Ref<UIDialog> question = Dialog().text("…").yes({}).no().open();
//   const bool agreed = co_await answerTo(question);
Step<bool> answerTo(Ref<UIDialog> dialog);

// Shows the shared dialog for a failed call and waits until the player has closed it. Never returns when the
// failure leads to another scene, for example because of maintenance.
Step<> failureShown(const Orvane::Net::Api::OrvApiBase::APIResponseBase* reply, const char* addText = "");

// Like failureShown(), for a call that can be repeated. Returns true to repeat it. From the second failure
// on, the player may also choose to give up; `otherwise` is the text that tells what happens then.
Step<bool> triesAgain(const Orvane::Net::Api::OrvApiBase::APIResponseBase* reply, int failures,
                      const char* otherwise, const char* addText = "");

// True when it is unknown whether the server has carried out the call. Any other failure is the server's
// refusal.
bool isUnanswered(const Orvane::Net::Api::OrvApiBase::APIResponseBase& reply);

// Loads a template from a downloaded bundle; returns an empty one when that fails.
Step<Template> bundleAsset(const char* bundle, const char* asset);
