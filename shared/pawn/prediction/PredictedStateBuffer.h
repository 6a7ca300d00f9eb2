#pragma once
#include "shared/netcode/messages/pawn/ProtoStateLocalMessageData.h"
#include "shared/netcode/ticks/ControlInputClass.h"
#include "shared/netcode/ticks/GameTime.h"

#include <utility>
#include <vector>

namespace Zanter {

/// The predicted state and the command for each tick that the server hasn't confirmed yet. The buffer grows if a slow
/// connection requires it. Beyond `MaxTicks` the oldest entries are overwritten, and count as not predicted.
class PredictedStateBuffer {
public:
  static constexpr size_t MaxTicks = 1024;  // about 17 seconds; a server that is silent for longer is considered lost

  struct PredictedState {
    ControlInputClass m_InputUsedForPrediction;
    ProtoStateLocalMessageData m_PredictedPawnState;
  };

  explicit PredictedStateBuffer(int capacity) : m_States(size_t(capacity)), m_Ticks(size_t(capacity), Empty) {}

  void SetOrAdd(int32_t tick, const ProtoStateLocalMessageData& state, const ControlInputClass& command) {
    if (m_Ticks[Slot(tick)] != Empty && m_Ticks[Slot(tick)] != tick && m_States.size() < MaxTicks) Grow();
    PredictedState& entry = m_States[Slot(tick)];
    state.CopyTo(entry.m_PredictedPawnState);
    entry.m_InputUsedForPrediction = command;
    m_Ticks[Slot(tick)] = tick;
  }
  /// Returns null if the tick isn't stored.
  const PredictedState* Find(int32_t tick) const {
    return tick != Empty && m_Ticks[Slot(tick)] == tick ? &m_States[Slot(tick)] : nullptr;
  }
  /// Removes all ticks up to and including `last`.
  void RemoveTicks(int32_t last) {
    for (int32_t& tick : m_Ticks) {
      if (tick <= last) tick = Empty;
    }
  }

private:
  static constexpr int32_t Empty = GameTime::InvalidTick;
  size_t Slot(int32_t tick) const { return uint32_t(tick) % m_States.size(); }

  /// Doubles the size. Ticks that had different slots before still have different ones afterwards.
  void Grow() {
    const size_t size = m_States.size();
    m_States.resize(2 * size);
    m_Ticks.resize(2 * size, Empty);
    for (size_t slot = 0; slot < size; ++slot) {
      if (m_Ticks[slot] == Empty || Slot(m_Ticks[slot]) == slot) continue;
      std::swap(m_States[slot], m_States[slot + size]);
      std::swap(m_Ticks[slot], m_Ticks[slot + size]);
    }
  }

  std::vector<PredictedState> m_States;
  std::vector<int32_t> m_Ticks;  // tick of each entry in m_States
};

}  // namespace Zanter
