#pragma once
#include "base/core/TypeSafeID.h"
#include "shared/netcode/codec/ZanterMessageData.h"
#include "shared/netcode/ticks/GameTime.h"

#include <memory>

namespace Zanter {

/// Takes the values of one networked state out of the snapshots, and tells its owner what has changed.
class INetworkedStateSerializer {
public:
  virtual ~INetworkedStateSerializer() = default;
  /// Reads the next value, which holds for that tick. Nothing happens when the packet turns out to be broken.
  virtual void Serialize(ZanterPacketReader& packet, int32_t serverTick) = 0;
};

/// For states that are shown between two received values.
class IInterpolatedNetworkedStateSerializer : public INetworkedStateSerializer {
public:
  /// Brings the state to that moment. Called in every frame.
  virtual void Interpolate(const GameTime& time) = 0;
};

/// What the server tells of one object of the match, such as a control zone or a projectile. Both ends make the same
/// states with the same ids; a snapshot holds the values of all of them, ordered by id. Server code writes the states
/// themselves, the client reads them through their serializers.
class INetworkedState : public ZanterMessageData {
public:
  TypeSafeID<INetworkedState> m_NetworkId;
  bool m_IsActive = false;  // the object exists on the server

  virtual std::unique_ptr<INetworkedStateSerializer> CreateStateSerializer() = 0;
};

}  // namespace Zanter
