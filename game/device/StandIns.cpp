#include <algorithm>
#include <map>

#include "engine/fields/Json.h"
#include "engine/input/Input.h"
#include "game/base/Engine.h"
#include "game/base/Util.h"
#include "game/device/Plugin.h"

namespace Orvane {
namespace {

using Value = Plugin::Value;

void answer(const std::string& objectName, const char* operation, std::string text) {
  if (Object* receiver = world().find(objectName))
    after(*receiver, 0, [=] { world().sendMessage(objectName, operation, text); });
}

// A computer has no advertising identifier.
class AdvertisingId final : public Plugin {
  Value call(std::string_view method, const Arguments&) override {
    if (method == "getTRID") answer("GameController", "onCallbackTRID", "");
    return {};
  }
};

// Somebody who is up and about from seven to ten in the evening, and walks further on some days than on
// others.
class Steps final : public Plugin {
  Value call(std::string_view method, const Arguments& arguments) override {
    if (method == "IsStepCountingAvailable") return true;
    if (method == "SetListenerGameObject") listener_ = std::get<std::string>(arguments.at(0));
    if (method != "GetStepCountJsonData") return {};
    const std::int64_t now = std::stoll(std::get<std::string>(arguments.at(0)));
    engine::Json week;
    for (std::int64_t back = 6; back >= 0; --back) {
      const DateTime day = std::chrono::floor<std::chrono::days>(Util::UTtoDT(now - back * 86400));
      const std::int64_t begin = Util::DTtoUT(day);
      const std::int64_t wholeDay = 4000 + begin / 3600 * 7919 % 5000;
      const std::int64_t awake = std::clamp<std::int64_t>(now - begin - 7 * 3600, 0, 15 * 3600);
      const std::string count = "steps:" + std::to_string(wholeDay * awake / (15 * 3600));
      week.set(formatDate(day, "yyyyMMdd"), engine::Json::List{count});
    }
    answer(listener_, "getTotalStepCountJsonData", week.dump());
    return true;
  }
  std::string listener_;
};

// Takes every notification; this machine shows none.
class Notifications final : public Plugin {
  Value call(std::string_view method, const Arguments&) override {
    return method == "getNextEncountInfo" ? Value("{}") : Value();
  }
};

// A window without system bars.
class Activity final : public Plugin {
  Value call(std::string_view method, const Arguments& arguments) override {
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
  if (maker) return maker(className);
  static const std::map<std::string, std::unique_ptr<Plugin> (*)()> standIns = {
      {"jp.wexa.orvane.orvane.tridplugin.AdvertisingIdClientInfo", make<AdvertisingId>},
      {"jp.wexa.orvane.orvane.StepApiPlugin", make<Steps>},
      {"jp.wexa.orvane.orvane.LocalNotification", make<Notifications>},
      {currentActivity, make<Activity>},
  };
  const auto found = standIns.find(className);
  return found == standIns.end() ? nullptr : found->second();
}

}  // namespace Orvane
