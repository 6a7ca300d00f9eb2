#pragma once
#include "engine/object/Node.h"

#include <cstdint>
#include <optional>
#include <string>

namespace Zanter {
using namespace Engine;

/// The lasting facts about a skater that its handlers share. A server's pawn has no visual.
class ProtoBlackboard {
public:
  Ref<Node> m_Character;  // the pawn's root, which moves and is hit
  Ref<Node> m_CurrentProtoVisual;

  uint8_t m_TeamId = 0;
  int32_t m_PlayerIdInTeam = 0;
  std::string m_SelectedSkin;
  bool m_IsLocalPlayer = false;  // simulated here, by its own commands

  /// Moves the root and what is seen of it. Without a rotation they keep theirs.
  void PlaceBodies(Vec3 position, std::optional<Quat> rotation) const {
    for (const Ref<Node>& body : {m_CurrentProtoVisual, m_Character}) {
      if (!body) continue;
      body->SetPosition(position);
      if (rotation) body->SetRotation(*rotation);
    }
  }
};

}  // namespace Zanter
