#include <dlfcn.h>
#include <malloc.h>

// Sets how the C library treats freed memory, before anything else runs. By default it would keep buffers as
// large as the first decoded picture for ever, and give every worker a heap that only later workers reuse.
// With these settings, pictures are returned to the system at once, and all threads share one heap, which
// keeps the small blocks that every frame allocates and frees.
[[maybe_unused]] static const bool set =
    mallopt(M_MMAP_THRESHOLD, 256 << 10) && mallopt(M_TRIM_THRESHOLD, 16 << 20) && mallopt(M_ARENA_MAX, 1);

#ifdef __SANITIZE_ADDRESS__
// Leak checks would report the graphics driver's memory once the driver is unloaded, so it stays loaded.
extern "C" int dlclose(void*) noexcept { return 0; }
#endif
