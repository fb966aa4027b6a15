/*
 * Hands the game's requests for notifications and step counting to plugins on the device. The
 * public functions pack their arguments in a fixed order and go through call(), which asks for a
 * plugin object each time and keeps none. If there is no plugin, the answer is an empty value,
 * which becomes false or an empty map, so callers need not check for the device's abilities first.
 */
#include "game/device/NativePluginManager.h"

#include "engine/fields/Json.h"
#include "game/device/Plugin.h"

namespace {

using Orvane::Plugin;

// A reservation and its cancellation must use the same id, and the two kinds need different ids so
// that cancelling one leaves the other.
constexpr const char* staminaId = "100";
constexpr const char* rareId = "200";

Plugin::Value call(const char* plugin, const char* method, const Plugin::Arguments& arguments = {}) {
  const auto made = Plugin::create(std::string("jp.wexa.orvane.orvane.") + plugin);
  return made ? made->call(method, arguments) : Plugin::Value();
}

void notify(const char* method, const Plugin::Arguments& arguments) {
  call("LocalNotification", method, arguments);
}

}  // namespace

bool NativePluginManager::IsStepCountingAvailable() {
  const Plugin::Value answer = call("StepApiPlugin", "IsStepCountingAvailable");
  // The type is tested first, because std::get throws when the answer holds something else, such
  // as the empty value.
  return std::holds_alternative<bool>(answer) && std::get<bool>(answer);
}

void NativePluginManager::ReserveStaminaRecoveryNotification(int staminaTime, const std::string& message,
                                                             const std::string&) {
  // The cast gives the time the same 64-bit type as in the rare notification, which uses the same
  // plugin method.
  notify("sendNotification", {staminaId, std::int64_t(staminaTime), message, false});
}
void NativePluginManager::CancelStaminaRecoveryNotification() { notify("cancelNotification", {staminaId}); }

void NativePluginManager::ReserveRareEncountNotification(std::int64_t time, const std::string& message,
                                                         const std::string&) {
  notify("sendNotification", {rareId, time, message, true});
}
void NativePluginManager::CancelRareEncountNotification() { notify("cancelNotification", {rareId}); }

void NativePluginManager::ReserveNormalLocalNotification(const std::string& regid, std::int64_t time,
                                                         const std::string& message, const std::string&) {
  notify("reserveNormalLocalNotification", {regid, time, message});
}
void NativePluginManager::ReserveStepCountLocalNotification(const std::string& regid,
                                                            const std::string& count,
                                                            const std::string& message, const std::string&) {
  // The step count is passed on as text, not as a number.
  notify("reserveStepCountLocalNotification", {regid, count, message});
}

void NativePluginManager::SetIsEncountedRare(bool isEncounted) {
  notify("setIsEncountedRare", {isEncounted});
}

engine::OrderedMap<std::string, std::string> NativePluginManager::GetNextEncountInfo() {
  const Plugin::Value answer = call("LocalNotification", "getNextEncountInfo");
  const auto* text = std::get_if<std::string>(&answer);
  // Without a text there is nothing to parse, so the map is empty. A text must be a JSON object
  // that fits string pairs.
  if (!text) return {};
  return engine::fromJson<engine::OrderedMap<std::string, std::string>>(engine::Json::parse(*text));
}

void NativePluginManager::SetNotificationSetting(bool isEnable) {
  notify("setNotificationSetting", {isEnable});
}
