#pragma once
#include "engine/object/Component.h"

namespace Zanter {

class PawnProto;

/// Component of a pawn's colliders that identifies the pawn after a hit:
/// `hit.m_collider->GetNode().Find<PawnCollider>(In::Parents)`.
class PawnCollider : public Engine::Component {
public:
  /// Null while no PawnProto uses the node.
  Zanter::PawnProto* PawnProto() const { return m_PawnProto; }
  void SetPawnProto(Zanter::PawnProto* pawn) { m_PawnProto = pawn; }

private:
  Zanter::PawnProto* m_PawnProto = nullptr;
};

}  // namespace Zanter
