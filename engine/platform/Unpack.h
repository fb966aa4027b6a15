#pragma once
#include <string>
#include <string_view>

namespace engine {

enum class Packing { gzip, deflate };  // deflate: raw data without a zlib header

// Decompresses the bytes. Throws std::runtime_error when they are damaged or incomplete.
std::string unpack(std::string_view packed, Packing packing);

}  // namespace engine
