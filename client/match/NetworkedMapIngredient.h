#pragma once
#include "client/foundation/core/ZanterBehaviour.h"
#include "client/netcode/NetworkObjectManager.h"

namespace Zanter {

/// A part of an arena whose state the server tells, such as a control zone.
class BaseNetworkedMapIngredient : public ZanterBehaviour {
public:
  virtual TypeSafeID<INetworkedState> NetworkId() const = 0;
  virtual void RegisterNetworkedState(NetworkObjectManager& registry) = 0;

protected:
  /// Both ends find the same id: it is made of the node's name and place and of the class, as in
  /// "Zone_A(12.0, 0.5, -3.3)ControlZone".
  TypeSafeID<INetworkedState> MakeNetworkId() const;
};

/// T is the state: `class ControlZone : public NetworkedMapIngredient<ControlZoneMessageData>`.
template <class T> class NetworkedMapIngredient : public BaseNetworkedMapIngredient {
public:
  const T& NetworkedProperties() const { return m_NetworkedProperties; }
  T& NetworkedProperties() { return m_NetworkedProperties; }
  TypeSafeID<INetworkedState> NetworkId() const override { return m_NetworkedProperties.m_NetworkId; }
  void RegisterNetworkedState(NetworkObjectManager& registry) override { registry.Add(m_NetworkedProperties); }

  void OnAwake(ZanterBehaviourRegister& rbr) override {
    m_NetworkedProperties.m_NetworkId = MakeNetworkId();
    rbr.Set(this);
  }
  void OnDestroying() override {}

private:
  T m_NetworkedProperties;
};

}  // namespace Zanter
