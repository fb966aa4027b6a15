#pragma once
#include "engine/skeleton/Skeleton.h"
#include "game/net/api/OrvApiBase.h"
#include "game/ui/dialogs/UIDialog.h"

// For step routines that lead the player through one thing after the other.

// Waits until the dialog closes, on whatever way, and tells whether that was by its OK button. A dialog that did
// not open counts as refused.
//
//   const Ref<UIDialog> question = Dialog().text("…").yes({}).no().open();
//   const bool agreed = co_await answerTo(question);
Step<bool> answerTo(Ref<UIDialog> dialog);

// The shared dialog of a failed call, until the player has closed it. It never ends when the failure leads out
// of the scene, as maintenance does.
Step<> failureShown(const Orvane::Net::Api::OrvApiBase::APIResponseBase* reply, const char* addText = "");

// The same for a call that is made again afterwards. From its second failure on the player may also give it up:
// false then. `otherwise` tells him what follows.
Step<bool> triesAgain(const Orvane::Net::Api::OrvApiBase::APIResponseBase* reply, int failures,
                      const char* otherwise, const char* addText = "");

// Nobody knows what has become of a call that ended so. Any other failure is the server's decision.
bool isUnanswered(const Orvane::Net::Api::OrvApiBase::APIResponseBase& reply);

// A template of a downloaded bundle; an empty one when it can't be had.
Step<Template> bundleAsset(const char* bundle, const char* asset);

// Until the animation that plays has played out.
Step<> endOfAnimation(Ref<Skeleton> skeleton);
