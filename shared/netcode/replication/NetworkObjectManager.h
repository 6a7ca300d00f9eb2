#pragma once
#include "shared/netcode/replication/INetworkedState.h"

#include <map>

namespace Zanter {

/// All networked states of a match. A snapshot contains only their values, sorted by id and without separators. Client
/// and server must therefore have exactly the same states, and none can be added after `Commit`.
class NetworkObjectManager {
public:
  /// The state must outlive this object. Logs an error and ignores the state if it has no id, if its id is already
  /// used, or if `Commit` was already called.
  void Add(INetworkedState& state);
  void Commit();
  void Shutdown();

  void ReadMessageData(ZanterPacketReader& packet, int32_t serverTick);
  /// Updates all interpolated states to this time.
  void Interpolate(const GameTime& time);

  /// Returns the state at this position in the order of ids. Throws std::out_of_range if there is none.
  INetworkedStateSerializer& Item(size_t position) const;
  /// Returns all ids in ascending order.
  std::vector<uint32_t> Ids() const;

private:
  using Id = TypeSafeID<INetworkedState>;

  std::map<Id, std::unique_ptr<INetworkedStateSerializer>> m_NetworkObjects;
  std::vector<IInterpolatedNetworkedStateSerializer*> m_InterpolatedStates;
  bool m_IsCommitted = false;
};

}  // namespace Zanter
