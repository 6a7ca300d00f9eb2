#pragma once
#include "shared/match/arena/BaseMapIngredient.h"
#include "shared/netcode/replication/NetworkObjectManager.h"

namespace Zanter {

/// Additional interface of an IGameModeItem whose state the server replicates.
class INetworkedGameModeItem {
public:
  virtual ~INetworkedGameModeItem() = default;
  virtual void RegisterNetworkedState(NetworkObjectManager& registry) = 0;
};

/// A part of an arena whose state the server replicates, such as a control zone.
class BaseNetworkedMapIngredient : public BaseMapIngredient, public INetworkedGameModeItem {
public:
  virtual TypeSafeID<INetworkedState> NetworkId() const = 0;
  /// Assigns the network id to the state. Called when the node wakes up, and by the server, which doesn't wake the
  /// arena.
  virtual INetworkedState& Identify() = 0;

protected:
  /// Returns the same id on client and server. It consists of the node's name and position and the name of the class,
  /// as in "Zone_A(12.0, 0.5, -3.3)ControlZone".
  TypeSafeID<INetworkedState> MakeNetworkId() const;
};

/// T is the type of the replicated state: `class ControlZone : public NetworkedMapIngredient<ControlZoneMessageData>`.
template <class T> class NetworkedMapIngredient : public BaseNetworkedMapIngredient {
public:
  const T& NetworkedProperties() const { return m_NetworkedProperties; }
  T& NetworkedProperties() { return m_NetworkedProperties; }
  TypeSafeID<INetworkedState> NetworkId() const override { return m_NetworkedProperties.m_NetworkId; }
  void RegisterNetworkedState(NetworkObjectManager& registry) override { registry.Add(m_NetworkedProperties); }

  INetworkedState& Identify() override {
    m_NetworkedProperties.m_NetworkId = MakeNetworkId();
    return m_NetworkedProperties;
  }

protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override {
    Identify();
    BaseMapIngredient::OnAwake(rbr);
  }

private:
  T m_NetworkedProperties;
};

}  // namespace Zanter
