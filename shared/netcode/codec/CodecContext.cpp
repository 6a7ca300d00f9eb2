#include "shared/netcode/codec/CodecContext.h"

#include "base/logging/Logs.h"
#include "shared/netcode/codec/Quantize.h"

namespace Zanter {
namespace {

std::string TextOf(Vec3 v) { return Format("{0:F1}, {1:F1}, {2:F1}", v.x, v.y, v.z); }

}  // namespace

PositionRanges::PositionRanges(const Bounds& playable)
    : Float_Position_X({playable.m_min.x, playable.m_max.x, 0.01f}),
      Float_Position_Y({playable.m_min.y, playable.m_max.y, 0.01f}),
      Float_Position_Z({playable.m_min.z, playable.m_max.z, 0.01f}) {}

PositionRanges PositionRanges::OfArena(std::string_view friendlyName, const std::optional<Bounds>& playable) {
  if (!playable) {
    Logs::LogWarning(Logs::Cat::NETWORK, "Arena({0}) loaded without any bandwidth optimizations for position.",
                     friendlyName);
    return {};
  }
  Logs::LogInfo(Logs::Cat::NETWORK, "Arena({0}) loaded with bandwidth position optimizations [min({1}), max({2})].",
                friendlyName, TextOf(playable->m_min), TextOf(playable->m_max));
  return PositionRanges(*playable);
}

Vec3 PositionRanges::Quantize(Vec3 position) const {
  constexpr CompressorFloat common = MessageCompressors::DefaultFloatCompressor;
  return {Zanter::Quantize(position.x, Float_Position_X.value_or(common)),
          Zanter::Quantize(position.y, Float_Position_Y.value_or(common)),
          Zanter::Quantize(position.z, Float_Position_Z.value_or(common))};
}

}  // namespace Zanter
