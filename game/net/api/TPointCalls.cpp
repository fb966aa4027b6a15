/*
 * Converts the exchange states and the history, which the server sends as text, into the game's
 * enum and containers.
 */
#include "game/net/api/TPointCalls.h"

namespace Orvane::Net::Api {

// Two texts differ from the enum's names: "PROCESSING" becomes processed and "EXCHANGED" becomes
// completed.
std::optional<TPointData::TPointExchangeProcess> TPointData::TPointExchangeProcessTag(std::string_view text) {
  using enum TPointExchangeProcess;
  if (text == "REQUESTED") return requested;
  if (text == "REGISTORED") return registored;
  if (text == "PROCESSING") return processed;
  if (text == "EXCHANGED") return completed;
  return {};
}

void TPointHistory::readHistory(const Json& data) {
  // Sets an empty list first, so a history that was read but has no entries differs from nullopt.
  exchangelog.emplace();
  for (const Json& sent : data["exchange_logs"].list()) {
    auto log = engine::fromJson<TPointData::TPointExchangeLog>(sent);
    // An unknown text keeps the default state here, while the summary below skips it.
    log.process = TPointData::TPointExchangeProcessTag(log.process_tmp).value_or(log.process);
    exchangelog->push_back(log);
  }
  for (const auto& [text, count] : data["summary"].object())
    if (const auto process = TPointData::TPointExchangeProcessTag(text))
      summary[*process] = static_cast<int>(count.whole());
}

}  // namespace Orvane::Net::Api
