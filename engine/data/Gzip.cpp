#include "engine/data/Gzip.h"

#include <zlib.h>
#include <algorithm>
#include <climits>
#include <memory>
#include <stdexcept>

namespace Engine {

namespace {

constexpr int WithGzipHeader = 16 + MAX_WBITS;
constexpr size_t InitialSize = 4096, MaxChunk = INT_MAX;  // zlib's sizes have 32 bits

void SetInput(z_stream& stream, Bytes& from) {
  const size_t size = std::min(from.size(), MaxChunk);
  stream.next_in = const_cast<uint8_t*>(from.data());  // zlib doesn't modify it
  stream.avail_in = uInt(size);
  from = from.subspan(size);
}

}  // namespace

Buffer Gzip(Bytes bytes) {
  z_stream stream{};
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, WithGzipHeader, 8, Z_DEFAULT_STRATEGY) != Z_OK) {
    throw std::bad_alloc();
  }
  const std::unique_ptr<z_stream, decltype(&deflateEnd)> end(&stream, deflateEnd);
  Buffer packed(deflateBound(&stream, bytes.size()));
  size_t size = 0;
  for (int result = Z_OK; result != Z_STREAM_END;) {
    if (!stream.avail_in) SetInput(stream, bytes);
    const size_t capacity = std::min(packed.size() - size, MaxChunk);
    stream.next_out = packed.data() + size;
    stream.avail_out = uInt(capacity);
    result = deflate(&stream, bytes.empty() ? Z_FINISH : Z_NO_FLUSH);
    size += capacity - stream.avail_out;
  }
  packed.resize(size);
  return packed;
}

std::optional<Buffer> Gunzip(Bytes bytes, size_t maxSize) {
  z_stream stream{};
  if (inflateInit2(&stream, WithGzipHeader) != Z_OK) throw std::bad_alloc();
  const std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, inflateEnd);
  Buffer plain;
  size_t size = 0;
  while (true) {
    if (!stream.avail_in) SetInput(stream, bytes);
    if (size == plain.size()) plain.resize(std::min(std::max(2 * size, InitialSize), maxSize));
    // If the maximum size is reached, one more byte shows whether the data ends there.
    uint8_t beyond;
    const size_t capacity = std::min(plain.size() - size, MaxChunk);
    stream.next_out = capacity ? plain.data() + size : &beyond;
    stream.avail_out = capacity ? uInt(capacity) : 1;
    const int result = inflate(&stream, Z_NO_FLUSH);
    if (!capacity && !stream.avail_out) return {};
    if (capacity) size += capacity - stream.avail_out;
    if (result == Z_STREAM_END) {
      if (!stream.avail_in && bytes.empty()) break;
      if (inflateReset(&stream) != Z_OK) return {};  // a file can contain several members
    } else if (result != Z_OK) {
      return {};  // damaged or incomplete
    }
  }
  plain.resize(size);
  return plain;
}

}  // namespace Engine
