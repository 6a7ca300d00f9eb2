#pragma once
#include "client/netcode/ContentTables.h"
#include "client/netcode/INetworkedState.h"
#include "engine/object/Node.h"

namespace Zanter::Server {

/// What a game server needs of an arena: how far skaters can get, and the states of its zones. It reads the scene that
/// the client plays in, but never wakes it.
class ArenaPlan {
public:
  /// An arena that the content doesn't have is an empty one.
  ArenaPlan(const ContentTables& tables, std::string_view arena);

  /// Asleep. None for an arena that the content doesn't have.
  const Node* Scene() const { return m_scene.get(); }
  const PositionRanges& Positions() const { return m_positions; }
  /// By rising id, as snapshots need them.
  std::span<INetworkedState* const> NetworkedStates() const { return m_states; }
  std::vector<uint32_t> NetworkIds() const;

private:
  std::unique_ptr<Node> m_scene;
  PositionRanges m_positions;
  std::vector<INetworkedState*> m_states;
};

}  // namespace Zanter::Server
