#include <dlfcn.h>
#include <malloc.h>

// How the C library deals with freed memory, set before anything else runs. Left to itself it learns from the
// first decoded picture to keep buffers of that size for ever, and gives every worker a heap that only that
// worker's successors fill again. So pictures go straight back to the system, and all threads share one heap,
// which keeps the small things that drawing takes and frees in every frame.
[[maybe_unused]] static const bool set =
    mallopt(M_MMAP_THRESHOLD, 256 << 10) && mallopt(M_TRIM_THRESHOLD, 16 << 20) && mallopt(M_ARENA_MAX, 1);

#ifdef __SANITIZE_ADDRESS__
// What the graphics driver keeps would count as lost once the driver is unloaded.
extern "C" int dlclose(void*) noexcept { return 0; }
#endif
