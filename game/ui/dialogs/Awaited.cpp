/*
 * Turns dialogs and loading callbacks into steps that a routine can wait for. Each helper hands
 * out a callback that records the result, then waits for that record or for the dialog to close.
 * triesAgain() builds on the other two dialog helpers: failureShown() for a plain notice,
 * answerTo() for a question.
 */
#include "game/ui/dialogs/Awaited.h"
#include "game/base/Flag.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/ui/navigation/UIController.h"

using namespace Orvane;

Step<bool> answerTo(Ref<UIDialog> dialog) {
  if (!dialog) co_return false;
  const Flag agreed;
  dialog->setOKButton(UIDialog::CALLBACK, agreed.raise());
  // A dialog that is gone or already fading out without its OK button pressed counts as refused.
  // The test for null comes first, as the dialog may be destroyed during the wait.
  co_await until(
      [dialog] { return !dialog || dialog->object().get<UIController>().state() >= UIController::FADEOUT; });
  co_return agreed.isRaised();
}

Step<> failureShown(const Net::Api::OrvApiBase::APIResponseBase* reply, const char* addText) {
  const Flag closed;
  AppManager::getInstance().checkError(closed.raise(), addText, reply);
  co_await closed.raised();
}

Step<bool> triesAgain(const Net::Api::OrvApiBase::APIResponseBase* reply, int failures, const char* otherwise,
                      const char* addText) {
  using Events = CommonEventInfo;
  const bool leadsAway = game().commonEventInfo.checkFlag(
      Events::fMaintenance | Events::fNewApp | Events::fNewAssetBundle | Events::fNewMasterUpdateWithReboot);
  // The first failure is only shown and then repeated; from failures = 2 on the player is asked. A
  // failure that leads away is never put as a question.
  if (failures < 2 || leadsAway) {
    co_await failureShown(reply, addText);
    co_return true;
  }
  const std::string text = "通信に失敗しました[" + std::to_string(static_cast<int>(reply->errorcode)) +
                           "]\nもういちどためしますか？\n" + otherwise;
  const Ref<UIDialog> question = Dialog().head("通信エラー").text(text).yes({}).no().open();
  co_return co_await answerTo(question);
}

bool isUnanswered(const Net::Api::OrvApiBase::APIResponseBase& reply) {
  using enum Net::Api::OrvApiConst::ErrorCode;
  // Relies on the order of the error codes: whatever lies between these two, both included, counts
  // as unanswered.
  return reply.errorcode == UNKOWN ||
         (reply.errorcode >= HTTP_ERROR_CONNECTION && reply.errorcode <= HTTP_ERROR_UNKOWN);
}

Step<Template> bundleAsset(const char* bundle, const char* asset) {
  // The optional tells "no reply yet" from "replied with an empty template". The callback shares
  // ownership, so it can still write if this routine has ended early.
  const auto answer = std::make_shared<std::optional<Template>>();
  LoadManager::loadAsync(bundle, asset, "", AssetType::Prefab,
                         [answer](LoadState& load) { *answer = load.m_prefab; });
  co_await until([&answer] { return answer->has_value(); });
  co_return **answer;
}
