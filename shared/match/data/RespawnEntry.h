#pragma once
#include <cstdint>
#include <limits>
#include <memory>

namespace Zanter {

class PawnProto;

/// A dead pawn on its way back into the match.
class RespawnEntry {
public:
  enum class Status : int32_t { InProgress, RespawnAllowed, PawnSuspended };

  /// For a pool, which tells the place.
  static std::unique_ptr<RespawnEntry> Create(int /*poolIndex*/) { return std::make_unique<RespawnEntry>(); }
  /// In seconds. The time that has passed already counts.
  void Setup(const PawnProto& pawn, float delay);
  void Reset() { *this = {}; }
  void RespawnImmediate() { m_ElapsedTime = m_Delay; }
  /// Time goes on for suspended pawns, too, but they don't return.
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
