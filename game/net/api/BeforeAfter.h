#pragma once
#include "engine/fields/Fields.h"

namespace Orvane::Net::Api {

// A value that a call has changed: the difference, the old value and the new one.
struct BeforeAfter {
  int get = 0, before = 0, after = 0;
  FIELDS(get, before, after)
};

}  // namespace Orvane::Net::Api
