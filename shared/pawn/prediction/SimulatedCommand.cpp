#include "shared/pawn/prediction/SimulatedCommand.h"

#include "base/utils/Utils.h"
#include "shared/netcode/codec/Quantize.h"
#include "shared/netcode/messages/pawn/ControlInputMessageData.h"

namespace Zanter {
namespace {

/// The server rounds the number that it has received once more, which may turn a tiny one into zero.
void Round(float& value, const CompressorFloat& range) { value = Quantize(Quantize(value, range), range); }
void Round(Vec2& v, const CompressorFloat& range) {
  Round(v.x, range);
  Round(v.y, range);
}
void Round(Vec3& v, const CompressorFloat& range) {
  Round(v.x, range);
  Round(v.y, range);
  Round(v.z, range);
}

/// Rounds a unit vector and normalizes it again. Vectors of another length are only rounded.
void RoundDirection(Vec3& direction) {
  constexpr CompressorFloat range = MessageCompressors::Float_NormalizedVector;
  Round(direction, range);
  if (Abs(direction.SquaredLength() - 1) < 4 * range.Epsilon()) direction = direction.Normalized();
}

}  // namespace

ControlInputClass GetSimulatedCommand(const ControlInputClass& command) {
  ControlInputClass simulated = command;
  Round(simulated.m_RawInput, SwipeMessageData::SwipePadPointCompressor);
  Round(simulated.m_SwipeStartPoint, SwipeMessageData::SwipePadPointCompressor);
  Round(simulated.m_SwipeEndPoint, SwipeMessageData::SwipePadPointCompressor);
  Round(simulated.m_CameraOffset, ControlInputMessageData::CameraOffsetCompressor);
  RoundDirection(simulated.m_CameraForward);
  RoundDirection(simulated.m_CameraUp);
  simulated.m_MoveInput = Utils::CamRelativeStickDirection(simulated.m_RawInput, simulated.m_CameraForward,
                                                           Cross(simulated.m_CameraUp, simulated.m_CameraForward));
  return simulated;
}

}  // namespace Zanter
