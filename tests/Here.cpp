#include <unistd.h>

#include <cstdlib>

// Before everything else, as some tests list files while they register.
[[gnu::constructor(101)]] static void goToBuildFolder() {
  if (chdir(HERE) != 0) std::abort();
}
