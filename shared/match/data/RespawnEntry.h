#pragma once
#include <cstdint>
#include <limits>
#include <memory>

namespace Zanter {

class PawnProto;

/// A dead pawn that waits to respawn.
class RespawnEntry {
public:
  enum class Status : int32_t { InProgress, RespawnAllowed, PawnSuspended };

  /// Factory for a pool. The index is unused.
  static std::unique_ptr<RespawnEntry> Create(int /*poolIndex*/) { return std::make_unique<RespawnEntry>(); }
  /// Sets the pawn and the delay in seconds. Time that has already passed counts towards the delay.
  void Setup(const PawnProto& pawn, float delay);
  void Reset() { *this = {}; }
  void RespawnImmediate() { m_ElapsedTime = m_Delay; }
  /// Advances the time. A suspended pawn can't respawn, but its time continues.
  Status Update(float deltaTime);

  const PawnProto* Pawn() const { return m_Pawn; }
  float Delay() const { return m_Delay; }

private:
  const PawnProto* m_Pawn = nullptr;
  float m_Delay = std::numeric_limits<float>::max();
  float m_ElapsedTime = 0;
  Status m_Status = Status::InProgress;
};

}  // namespace Zanter
