#include "engine/platform/Memory.h"

#include <dlfcn.h>
#include <malloc.h>

// How the C library deals with freed memory, set before anything else runs. Left to itself it learns from the
// first decoded picture to keep buffers of that size for ever. Large ones go straight back to the system; the
// small ones that drawing takes and frees in every frame are kept, as getting them anew costs a tenth of a
// frame.
[[maybe_unused]] static const bool set =
    mallopt(M_MMAP_THRESHOLD, 2 << 20) && mallopt(M_TRIM_THRESHOLD, 16 << 20);

void engine::returnFreedMemory() { malloc_trim(0); }

#ifdef __SANITIZE_ADDRESS__
// What the graphics driver keeps would count as lost once the driver is unloaded.
extern "C" int dlclose(void*) noexcept { return 0; }
#endif
