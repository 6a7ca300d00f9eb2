#pragma once
#include "engine/data/Bytes.h"

#include <optional>

namespace Engine {

Buffer Gzip(Bytes);
/// None when the bytes are broken, or hold more than `most` bytes. No more than that is ever taken.
std::optional<Buffer> Gunzip(Bytes, size_t most);

}  // namespace Engine
