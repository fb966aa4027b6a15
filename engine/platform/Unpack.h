#pragma once
#include <string>
#include <string_view>

namespace engine {

enum class Packing { gzip, deflate };  // deflate: the bare data, without a zlib header

// The bytes that were packed; throws std::runtime_error when they are damaged or cut off.
std::string unpack(std::string_view packed, Packing packing);

}  // namespace engine
