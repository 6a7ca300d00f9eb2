#pragma once
#include "engine/event/Event.h"
#include "shared/netcode/replication/INetworkedState.h"
#include "shared/netcode/ticks/TickStateSparseBuffer.h"

namespace Zanter {

/// Base class for a state that is displayed with a delay, so that it can be interpolated between two received values. T
/// is the derived class. It must implement `OnSerialize`, which lists its fields, and `Interpolate(previous, next,
/// blend)`, which sets them. The fields are sent even while the state is inactive.
template <class T> class InterpolatedNetworkedState : public Message<T, INetworkedState> {
public:
  Event<const T&> m_StateActivatedEvent;
  Event<> m_StateDeactivatedEvent;
  Event<const T&> m_StateInterpolatedEvent;  // raised after each update of the displayed values

  std::unique_ptr<INetworkedStateSerializer> CreateStateSerializer() override;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeBool(this->m_IsActive);
    static_cast<T*>(this)->OnSerialize(packet);
  }
};

template <class T> class InterpolatedNetworkedStateSerializer final : public IInterpolatedNetworkedStateSerializer {
public:
  explicit InterpolatedNetworkedStateSerializer(T& state) : m_CurrentStateRef(state), m_TempState(state) {}

  void Serialize(ZanterPacketReader& packet, int32_t serverTick) override {
    m_TempState.SerializeInternal(packet);
    if (!packet.HasOverrun()) m_StateHistory.AddByCopy(serverTick, m_TempState);
  }

  void Interpolate(const GameTime& time) override {
    if (m_StateHistory.Count() == 0) return;
    typename TickStateSparseBuffer<T>::Around around;
    if (!m_StateHistory.GetStates(time.m_tick, time.TickDurationAsFraction(), around)) {
      // There is no newer value, so the object stays at its last position.
      if (!TransitionTo(m_StateHistory.Last())) return;
    } else {
      const T &lower = m_StateHistory[around.m_low], &upper = m_StateHistory[around.m_high];
      if (lower.m_IsActive != upper.m_IsActive) {
        TransitionTo(upper);
        if (!upper.m_IsActive) return;
      } else {
        if (m_CurrentStateRef.m_IsActive != lower.m_IsActive) TransitionTo(lower);
        if (!lower.m_IsActive) return;
        m_CurrentStateRef.Interpolate(lower, upper, around.m_blend);
      }
    }
    m_CurrentStateRef.m_StateInterpolatedEvent.Raise(m_CurrentStateRef);
  }

private:
  /// Sets the state to a received value. Returns true if this has activated it.
  bool TransitionTo(const T& end) {
    T& state = m_CurrentStateRef;
    const bool wasActive = state.m_IsActive;
    if (!end.m_IsActive) {
      state.m_IsActive = false;
      if (wasActive) state.m_StateDeactivatedEvent.Raise();
      return false;
    }
    state = end;
    if (wasActive) {
      state.m_StateInterpolatedEvent.Raise(state);
    } else {
      state.m_StateActivatedEvent.Raise(state);
    }
    return !wasActive;
  }

  T& m_CurrentStateRef;
  T m_TempState;
  TickStateSparseBuffer<T> m_StateHistory{32};
};

template <class T> std::unique_ptr<INetworkedStateSerializer> InterpolatedNetworkedState<T>::CreateStateSerializer() {
  return std::make_unique<InterpolatedNetworkedStateSerializer<T>>(static_cast<T&>(*this));
}

}  // namespace Zanter
