#pragma once

namespace engine {

// Gives the system what has been freed between things that live on. It takes some milliseconds; any thread.
void returnFreedMemory();

}  // namespace engine
