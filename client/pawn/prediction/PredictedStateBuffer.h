#pragma once
#include "client/netcode/messages/ProtoStateLocalMessageData.h"
#include "client/netcode/ticks/ControlInputClass.h"
#include "client/netcode/ticks/GameTime.h"

#include <vector>

namespace Zanter {

/// What was predicted for each tick that the server hasn't confirmed yet, and from which command. It holds a fixed
/// number of ticks in a row; an older one that is overwritten counts as never predicted.
class PredictedStateBuffer {
public:
  struct PredictedState {
    ControlInputClass m_InputUsedForPrediction;
    ProtoStateLocalMessageData m_PredictedPawnState;
  };

  explicit PredictedStateBuffer(int capacity) : m_States(size_t(capacity)), m_Ticks(size_t(capacity), Empty) {}

  void SetOrAdd(int32_t tick, const ProtoStateLocalMessageData& state, const ControlInputClass& command) {
    PredictedState& entry = m_States[Slot(tick)];
    state.CopyTo(entry.m_PredictedPawnState);
    entry.m_InputUsedForPrediction = command;
    m_Ticks[Slot(tick)] = tick;
  }
  /// None when that tick isn't stored.
  const PredictedState* Find(int32_t tick) const {
    return tick != Empty && m_Ticks[Slot(tick)] == tick ? &m_States[Slot(tick)] : nullptr;
  }
  /// All up to that one.
  void RemoveTicks(int32_t last) {
    for (int32_t& tick : m_Ticks) {
      if (tick <= last) tick = Empty;
    }
  }

private:
  static constexpr int32_t Empty = GameTime::InvalidTick;
  size_t Slot(int32_t tick) const { return uint32_t(tick) % m_States.size(); }

  std::vector<PredictedState> m_States;
  std::vector<int32_t> m_Ticks;  // of each state
};

}  // namespace Zanter
