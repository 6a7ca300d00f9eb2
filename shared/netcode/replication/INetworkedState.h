#pragma once
#include "base/core/TypeSafeID.h"
#include "shared/netcode/codec/ZanterMessageData.h"
#include "shared/netcode/ticks/GameTime.h"

#include <memory>

namespace Zanter {

/// Reads the values of one networked state from snapshots, and raises events for its changes.
class INetworkedStateSerializer {
public:
  virtual ~INetworkedStateSerializer() = default;
  /// Reads the next value, which is valid for `serverTick`. Leaves the state unchanged if the packet is invalid.
  virtual void Serialize(ZanterPacketReader& packet, int32_t serverTick) = 0;
};

/// For states that are interpolated between two received values.
class IInterpolatedNetworkedStateSerializer : public INetworkedStateSerializer {
public:
  /// Updates the state to this time. Called in every frame.
  virtual void Interpolate(const GameTime& time) = 0;
};

/// The replicated state of an object in the match, such as a control zone or a projectile. Client and server create the
/// same states with the same ids, and a snapshot contains the values of all of them, sorted by id. The server changes
/// the states directly; the client updates them through their serializers.
class INetworkedState : public ZanterMessageData {
public:
  TypeSafeID<INetworkedState> m_NetworkId;
  bool m_IsActive = false;  // whether the object exists on the server

  virtual std::unique_ptr<INetworkedStateSerializer> CreateStateSerializer() = 0;
};

}  // namespace Zanter
