/*
 * Answers the step counter's calls by method name and turns walked metres into steps. Once the
 * service is created, a repeating task counts the new distance and adds it to the current day's
 * preference. A query counts once more, then sends the week's totals to the listener as a message.
 * The listener must therefore be named before the other two calls.
 */
#include "game/device/WalkedSteps.h"

#include "engine/fields/Json.h"
#include "engine/platform/Location.h"
#include "engine/platform/Preferences.h"
#include "game/base/Engine.h"
#include "game/base/Util.h"

namespace Orvane {
namespace {

constexpr double stepsAMetre = 1.3;
constexpr std::int64_t day = 86400, week = 7;
constexpr std::int64_t flushEvery = 30;  // seconds

// The name of the day at `time`. The server's days begin at midnight in Japan, wherever the player is.
std::string nameOf(std::int64_t time) { return formatDate(Util::inJapan(time), "yyyyMMdd"); }

// The preference that stores a day's steps, as "day:steps". There are seven, which are reused every week.
std::string placeOf(std::int64_t time) { return "STEPS_" + std::to_string((time + 9 * 3600) / day % week); }

// A slot still holding the day of a week ago has another name in front and gives 0.
std::int64_t stepsOn(std::int64_t time) {
  const std::string kept = Preferences::current().text(placeOf(time)), head = nameOf(time) + ':';
  return kept.starts_with(head) ? std::strtoll(kept.c_str() + head.size(), nullptr, 10) : 0;
}

}  // namespace

Plugin::Value WalkedSteps::call(std::string_view method, const Arguments& arguments) {
  if (method == "IsStepCountingAvailable") return true;
  if (method == "SetListenerGameObject") listener_ = std::get<std::string>(arguments.at(0));
  if (method == "CreateService") {
    // Distance walked before the service starts is not counted.
    counted_ = Location::instance().metresWalked();
    every(*world().find(listener_), 1, [this](std::int64_t tick) {
      count();
      if (tick % flushEvery == 0) Preferences::current().flush();
    });
  }
  if (method != "GetStepCountJsonData") return {};

  count();
  const std::int64_t now = std::stoll(std::get<std::string>(arguments.at(0)));
  Json days;
  // Seven entries, oldest first: from six days before `now` up to `now` itself.
  for (std::int64_t time = now - (week - 1) * day; time <= now; time += day)
    days.set(nameOf(time), Json::List{"steps:" + std::to_string(stepsOn(time))});
  after(*world().find(listener_), 0,
        [to = listener_, text = days.dump()] { world().sendMessage(to, "getTotalStepCountJsonData", text); });
  return true;
}

void WalkedSteps::count() {
  const auto steps =
      static_cast<std::int64_t>((Location::instance().metresWalked() - counted_) * stepsAMetre);
  if (steps <= 0) return;
  // Advances by whole steps only, so the rest is kept. 5 metres give 6.5, thus 6 steps; about 4.6
  // metres are marked as counted and 0.4 wait for the next call.
  counted_ += static_cast<double>(steps) / stepsAMetre;
  const std::int64_t now = Util::UnixNow();
  Preferences::current().set(placeOf(now), nameOf(now) + ':' + std::to_string(stepsOn(now) + steps));
}

}  // namespace Orvane
