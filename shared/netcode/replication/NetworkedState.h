#pragma once
#include "engine/event/Event.h"
#include "shared/netcode/replication/INetworkedState.h"

namespace Zanter {

/// Base class for a state whose received values apply immediately, without interpolation. T is the derived class and
/// lists its fields in `OnSerialize`. They are sent only while the state is active:
///
///     struct DoorMessageData final : NetworkedState<DoorMessageData> {
///       bool m_isOpen = false;
///       template <class Packet> void OnSerialize(Packet& packet) { packet.SerializeBool(m_isOpen); }
///     };
template <class T> class NetworkedState : public Message<T, INetworkedState> {
public:
  Event<const T&> m_StateActivatedEvent;
  Event<> m_StateDeactivatedEvent;
  Event<const T&> m_StateReceivedEvent;  // raised for every received value, including the one that activates the state

  std::unique_ptr<INetworkedStateSerializer> CreateStateSerializer() override;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeBool(this->m_IsActive);
    if (this->m_IsActive) static_cast<T*>(this)->OnSerialize(packet);
  }
};

template <class T> class NetworkedStateSerializer final : public INetworkedStateSerializer {
public:
  explicit NetworkedStateSerializer(T& state) : m_CurrentStateRef(state), m_TempState(state) {}

  void Serialize(ZanterPacketReader& packet, int32_t /*serverTick*/) override {
    m_TempState = m_CurrentStateRef;
    m_TempState.SerializeInternal(packet);
    if (packet.HasOverrun()) return;
    const bool wasActive = m_CurrentStateRef.m_IsActive;
    m_CurrentStateRef = m_TempState;
    if (m_CurrentStateRef.m_IsActive) {
      if (!wasActive) m_CurrentStateRef.m_StateActivatedEvent.Raise(m_CurrentStateRef);
      m_CurrentStateRef.m_StateReceivedEvent.Raise(m_CurrentStateRef);
    } else if (wasActive) {
      m_CurrentStateRef.m_StateDeactivatedEvent.Raise();
    }
  }

private:
  T& m_CurrentStateRef;
  T m_TempState;
};

template <class T> std::unique_ptr<INetworkedStateSerializer> NetworkedState<T>::CreateStateSerializer() {
  return std::make_unique<NetworkedStateSerializer<T>>(static_cast<T&>(*this));
}

}  // namespace Zanter
