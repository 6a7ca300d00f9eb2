#pragma once
#include "shared/netcode/replication/INetworkedState.h"

#include <map>

namespace Zanter {

/// All networked states of a match. A snapshot holds their values one after the other, by rising id and without any
/// further mark: so client and server must have the same ones, and after `Commit` there come no more.
class NetworkObjectManager {
public:
  /// The state must outlive this. One without an id, a second one with the same id, and one that comes too late are
  /// logged and left out.
  void Add(INetworkedState& state);
  void Commit();
  void Shutdown();

  void ReadMessageData(ZanterPacketReader& packet, int32_t serverTick);
  /// Brings the interpolated states to that moment.
  void Interpolate(const GameTime& time);

  /// By its place among the ids. Throws beyond the last.
  INetworkedStateSerializer& Item(size_t position) const;
  /// In rising order.
  std::vector<uint32_t> Ids() const;

private:
  using Id = TypeSafeID<INetworkedState>;

  std::map<Id, std::unique_ptr<INetworkedStateSerializer>> m_NetworkObjects;
  std::vector<IInterpolatedNetworkedStateSerializer*> m_InterpolatedStates;
  bool m_IsCommitted = false;
};

}  // namespace Zanter
