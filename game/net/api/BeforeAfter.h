#pragma once
#include "engine/fields/Fields.h"

namespace Orvane::Net::Api {

// A counter that a call has changed, and by how much.
struct BeforeAfter {
  int get = 0, before = 0, after = 0;
  FIELDS(get, before, after)
};

}  // namespace Orvane::Net::Api
