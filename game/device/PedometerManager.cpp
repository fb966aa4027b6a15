/*
 * Fetches the player's step counts from a device plugin, passes them to the server, and schedules
 * local notifications. A request returns at once; the device answers later with a message to this
 * component's object, and the handlers listed in operations() fill the public fields.
 * IsCompleteWalkCounts links the two halves: a request clears it, an answer or an error sets it,
 * and waiting code polls it. Init() has to run before SendRuzarovodeWalkCounts() can get past its
 * first wait.
 */
#include "game/device/PedometerManager.h"

#include <spdlog/spdlog.h>

#include "engine/fields/Json.h"
#include "engine/fields/WholeNumber.h"
#include "engine/platform/Resources.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/Util.h"
#include "game/core/GameManager.h"
#include "game/data/master/MasterConverter.h"
#include "game/device/NativePluginManager.h"
#include "game/net/api/RuzarovodeSendWalkCounts.h"

using namespace Orvane;

COMPONENT(PedometerManager)

namespace {

constexpr const char* objectName = "PedometerManager";

// The number in a text such as "a:120"; nullopt for any other form.
std::optional<int> countIn(const Json& entry) {
  if (!entry.isText()) return {};
  const std::string& text = entry.text();
  // In "a:120" the colon is at 1 and there is no second one, so the length passed to substr is
  // huge and the text is cut at its end: "120". In "a:120:b" the second colon is at 5, and 5 - 1 -
  // 1 = 3 characters give "120" again.
  const std::size_t colon = text.find(':');
  if (colon == text.npos) return {};
  return wholeNumber<int>(text.substr(colon + 1, text.find(':', colon + 1) - colon - 1));
}

}  // namespace

bool PedometerManager::createPedometerManager() {
  // The object outlives scene changes, so a second call must not create another one under the same
  // name.
  if (world().find(objectName)) return false;
  Object& object = world().create(objectName);
  object.add<PedometerManager>();
  world().keepAcrossScenes(object);
  return true;
}

PedometerManager* PedometerManager::getInstance() {
  Object* object = world().find(objectName);
  return object ? object->find<PedometerManager>() : nullptr;
}

void PedometerManager::created() {
  plugin_ = Plugin::create("jp.wexa.orvane.orvane.StepApiPlugin");
  if (!plugin_) return;
  // The plugin addresses its answers to an object by name, so it learns the name before its
  // service is created.
  plugin_->call("SetListenerGameObject", {object().name});
  plugin_->call("CreateService", {});
}

void PedometerManager::Init() {
  run(registerLocalNotificationInfo());
  // Tells that Init() has run, not that the table's notifications are scheduled: that routine
  // first waits a frame.
  finishedStart_ = true;
  NativePluginManager::SetNotificationSetting(game().userOptionInfo.pushNotification);
}

bool PedometerManager::IsStepCountingAvailable() { return NativePluginManager::IsStepCountingAvailable(); }

Step<> PedometerManager::registerLocalNotificationInfo() {
  // A table that can't be read counts as empty text. Rows whose notifyType is neither 1 nor 2 are
  // passed over.
  const std::string text = resources().read("Text/localnotification_info", ".tsv").value_or("");
  co_await nextFrame();
  TSVReader reader;
  for (const LocalNotificationInfo& one :
       MasterConverter::ConvLocatinNotificationToGM(reader.readTSV(text))) {
    if (one.notifyType == 1)
      NativePluginManager::ReserveNormalLocalNotification(one.regId, one.interval, one.message,
                                                          one.subMessage);
    if (one.notifyType == 2)
      NativePluginManager::ReserveStepCountLocalNotification(one.regId, one.stepCount, one.message,
                                                             one.subMessage);
  }
}

// --- steps

void PedometerManager::getStepCountsData(const std::string& unixTime) {
  // All results are reset before the plugin is called, so that an answer can't be wiped by the
  // reset of its own request.
  IsStepCountError = false;
  StepCountErrorMessage.clear();
  m_oneWeekWalkCounts.clear();
  IsCompleteWalkCounts = false;
  const Plugin::Value follows = plugin_ ? plugin_->call("GetStepCountJsonData", {unixTime}) : Plugin::Value();
  // Only the boolean true means that an answer will follow. Without a plugin the value is a
  // monostate, which differs from true, so the wait ends at once with no counts.
  if (follows != Plugin::Value(true)) IsCompleteWalkCounts = true;
}

Step<> PedometerManager::SendRuzarovodeWalkCounts() {
  co_await until([this] { return finishedStart_; });
  getStepCountsData(std::to_string(Util::UnixNow()));
  // An error message ends this wait too; the request then carries whatever counts the map holds.
  co_await until([this] { return IsCompleteWalkCounts; });
  const auto call = Net::Api::send<Net::Api::RuzarovodeSendWalkCounts>(nullptr, m_oneWeekWalkCounts, false);
  co_await *call;
}

// Sets IsCompleteWalkCounts first, so that a waiting screen continues even when the data can't be read.
void PedometerManager::getTotalStepCountJsonData(std::string stepCountsJson) {
  IsCompleteWalkCounts = true;
  try {
    const Json days = Json::parse(stepCountsJson);
    for (const auto& [day, entries] : days.object()) {
      // The first list for a day wins, also over one from an earlier message, because only a new
      // request clears the map. Entries that countIn() can't read are left out, so a day may end
      // up with an empty list.
      if (!entries.isList() || m_oneWeekWalkCounts.contains(day)) continue;
      std::vector<int>& counts = m_oneWeekWalkCounts[day];
      for (const Json& entry : entries.list())
        if (const std::optional<int> count = countIn(entry)) counts.push_back(*count);
    }
  } catch (const JsonError& error) {
    // A text that doesn't parse adds nothing to the map.
    spdlog::warn("step counts: {}", error.what());
  }
}

void PedometerManager::getStepCountErrorMessage(std::string errorMessage) {
  IsCompleteWalkCounts = true;
  IsStepCountError = true;
  StepCountErrorMessage = std::move(errorMessage);
}

void PedometerManager::operations(Operations& list) {
  OPERATION(getTotalStepCountJsonData)
  OPERATION(getStepCountErrorMessage)
  // Accepts the device's other messages, which the game does not use.
  for (const char* unused :
       {"getPedometerStepCount", "getPedometerDistance", "getPedometerStartDate", "getPedometerEndDate",
        "getPedometerFloorsAscended", "getPedometerFloorsDescended"})
    list.push_back({unused, [](std::string_view) {}});
}

// --- notifications

void PedometerManager::paused(bool paused) {
  // Leaving the app reserves the notification and coming back cancels it, since the player then
  // sees the game itself.
  const std::string& scene = world().activeScene();
  if ((scene != "MyPage" && scene != "MainGame") || !game().userOptionInfo.pushNotification) return;
  if (paused) return reserveRareEncount();
  NativePluginManager::CancelRareEncountNotification();
  NativePluginManager::CancelStaminaRecoveryNotification();
}

// Schedules a notification for the time when the next rare monster can appear.
void PedometerManager::reserveRareEncount() {
  const UserGameInfo& user = *game().user;
  const MapSpawnList& spawns = user.mapSpawnList;
  const auto minutes = static_cast<std::int64_t>(spawns.rareSpawnCoolTime);
  // Nothing is reserved while a rare monster is already there or when no cool time is set.
  if (spawns.isRareSpawn || user.getUserStep(OrvaneCommon::USERSTEP_FirstRare) < 4 || minutes <= 0) return;
  // Taking the earlier of the two times keeps the notification at most one cool time away from
  // now.
  const DateTime last = std::min(spawns.rareLastTime, Util::nowInJapan());  // a clock may have been ahead
  // The plugin gets Unix milliseconds. With a last time of 1,700,000,000 s and 30 minutes,
  // (1,700,000,000 + 1,800) * 1000 = 1,700,001,800,000, which needs the 64-bit type of minutes.
  NativePluginManager::ReserveRareEncountNotification(
      (Util::DTtoUT(Util::fromJapan(last)) + minutes * 60) * 1000, "レアモンスター出現!!",
      "アプリを起動する");
}
