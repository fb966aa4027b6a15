/*
 * Supplies simple replacements for the device's services and the factory that selects one by class
 * name. Plugin::create() asks the test hook first and otherwise looks the name up in a table of
 * maker functions. Calls return their value directly; a result that the device would report later
 * goes through answer() as a message to a scene object.
 */
#include <map>

#include "engine/input/Input.h"
#include "game/base/Engine.h"
#include "game/device/Plugin.h"
#include "game/device/WalkedSteps.h"

namespace Orvane {
namespace {

using Value = Plugin::Value;

void answer(const std::string& objectName, const char* operation, std::string text) {
  // The message is scheduled instead of being sent from inside the caller's call(). Without a
  // receiver the text is dropped.
  if (Object* receiver = world().find(objectName))
    after(*receiver, 0, [=] { world().sendMessage(objectName, operation, text); });
}

// Reports an empty identifier, as a computer has none.
class AdvertisingId final : public Plugin {
  Value call(std::string_view method, const Arguments&) override {
    if (method == "getTRID") answer("GameController", "onCallbackTRID", "");
    return {};
  }
};

// Accepts all notifications and shows none.
class Notifications final : public Plugin {
  Value call(std::string_view method, const Arguments&) override {
    // The literal is an empty JSON object; under C++20's rules it becomes the variant's string,
    // not its bool.
    return method == "getNextEncountInfo" ? Value("{}") : Value();
  }
};

// Handles the clipboard; a desktop window has no system bars.
class Activity final : public Plugin {
  Value call(std::string_view method, const Arguments& arguments) override {
    // The text to copy is the second argument. Without a clipboard function the call does nothing.
    if (method == "setPrimaryClip" && engine::input().writeClipboard)
      engine::input().writeClipboard(std::get<std::string>(arguments.at(1)));
    return {};
  }
};

template <class T>
std::unique_ptr<Plugin> make() {
  return std::make_unique<T>();
}

}  // namespace

std::unique_ptr<Plugin> Plugin::create(const std::string& className) {
  // Once set, the hook decides for all names, and a null from it is final.
  if (maker) return maker(className);
  static const std::map<std::string, std::unique_ptr<Plugin> (*)()> standIns = {
      {"jp.wexa.orvane.orvane.tridplugin.AdvertisingIdClientInfo", make<AdvertisingId>},
      {"jp.wexa.orvane.orvane.StepApiPlugin", make<WalkedSteps>},
      {"jp.wexa.orvane.orvane.LocalNotification", make<Notifications>},
      {currentActivity, make<Activity>},
  };
  const auto found = standIns.find(className);
  return found == standIns.end() ? nullptr : found->second();
}

}  // namespace Orvane
