#include "game/data/Actor.h"

#include <random>

namespace Orvane {

void Actor::createGuid() {
  // Does not use the game's random numbers: a key must be unique even when a seed repeats the game.
  thread_local std::mt19937_64 source = [] {
    std::random_device device;
    std::seed_seq seed{device(), device(), device(), device()};
    return std::mt19937_64(seed);
  }();
  const std::uint64_t halves[] = {(source() & ~0xf000ull) | 0x4000ull,             // version 4
                                  (source() & ~(0xcull << 60)) | (0x8ull << 60)};  // and its variant
  actorGuid.resize(32);
  for (std::size_t i = 0; i < 32; ++i)
    actorGuid[i] = "0123456789abcdef"[halves[i / 16] >> (60 - i % 16 * 4) & 15];
}

}  // namespace Orvane
