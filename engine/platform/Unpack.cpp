/*
 * Inflates a complete block of memory with zlib into a growing string, and accepts the result only
 * if the stream reached its proper end.
 */
#include "engine/platform/Unpack.h"

#include <zlib.h>

#include <stdexcept>

namespace engine {

std::string unpack(std::string_view packed, Packing packing) {
  z_stream stream{};
  // Adding 16 makes zlib expect a gzip header; a negative value means no header at all.
  if (inflateInit2(&stream, packing == Packing::gzip ? 16 + MAX_WBITS : -MAX_WBITS) != Z_OK)
    throw std::runtime_error("zlib does not start");
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
  stream.avail_in = static_cast<uInt>(packed.size());
  std::string out;
  int result = Z_OK;
  while (result == Z_OK) {
    const std::size_t done = out.size();
    // 100 packed bytes get room for 656, then 1312, doubling from there.
    out.resize(std::max<std::size_t>(done * 2, packed.size() * 4 + 256));
    stream.next_out = reinterpret_cast<Bytef*>(out.data() + done);
    stream.avail_out = static_cast<uInt>(out.size() - done);
    result = inflate(&stream, Z_NO_FLUSH);
    out.resize(out.size() - stream.avail_out);
  }
  inflateEnd(&stream);
  if (result != Z_STREAM_END) throw std::runtime_error("packed data is damaged or cut off");
  return out;
}

}  // namespace engine
