#pragma once
#include <string>

#include "engine/fields/Fields.h"

namespace Orvane {

struct MasterNestInfo;

std::string debugInfo(void* record, const engine::Type& type);

// A record in one line, for a log: "-> 501 : HEAL : 30 : ". The game logs none at present.
template <class Record>
std::string debugInfo(const Record& record) {
  return debugInfo(const_cast<Record*>(&record), *engine::typeOf<Record>());
}
std::string NestInfoLog(const MasterNestInfo& stage);

}  // namespace Orvane
