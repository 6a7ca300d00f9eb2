#pragma once
#include "shared/netcode/codec/CompressorFloat.h"

#include <cmath>

namespace Zanter {

/// Returns a number as the receiver of a message reads it. Packets send numbers below the precision as zero.
inline float Quantize(float value, const YrvoBandwidthOptimizer::Compression::CompressorFloat& range) {
  return std::abs(value) < range.Epsilon() ? 0 : range.Decompress(range.Compress(value));
}

}  // namespace Zanter
