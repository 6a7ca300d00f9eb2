#pragma once
#include "shared/netcode/ticks/ControlInputClass.h"
#include "shared/netcode/ticks/TickStateDenseBuffer.h"

namespace Zanter {

/// The newest commands of the local pawn. Gaps between ticks aren't logged, as the caller that adds commands knows
/// about them.
class TickStateControlInputBuffer : private TickStateDenseBuffer<ControlInputClass> {
public:
  explicit TickStateControlInputBuffer(int capacity) : TickStateDenseBuffer(capacity, Logs::Cat::PREDICTION) {}

  using TickStateDenseBuffer::Clear;
  using TickStateDenseBuffer::FirstTick;
  using TickStateDenseBuffer::IsValidTick;
  using TickStateDenseBuffer::LastTick;
  using TickStateDenseBuffer::Set;
  using TickStateDenseBuffer::Size;

  bool TryGetValue(int32_t tick, ControlInputClass& destination) const { return TryGetValueByCopy(tick, destination); }
  void Add(const ControlInputClass& command, int32_t tick) {
    Append(tick);
    Set(command, tick);
  }
};

}  // namespace Zanter
