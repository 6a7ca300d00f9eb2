#pragma once
#include "engine/data/Bytes.h"

#include <optional>

namespace Engine {

Buffer Gzip(Bytes);
/// Returns nullopt if the data is damaged or contains more than `maxSize` bytes. It never allocates more than that.
std::optional<Buffer> Gunzip(Bytes, size_t maxSize);

}  // namespace Engine
