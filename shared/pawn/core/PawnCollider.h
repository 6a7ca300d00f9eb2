#pragma once
#include "engine/object/Component.h"

namespace Zanter {

class PawnProto;

/// Stands on what can be hit of a pawn and tells whose that is:
/// `hit.m_collider->GetNode().Find<PawnCollider>(In::Parents)`.
class PawnCollider : public Engine::Component {
public:
  /// None as long as nobody plays the pawn.
  Zanter::PawnProto* PawnProto() const { return m_PawnProto; }
  void SetPawnProto(Zanter::PawnProto* pawn) { m_PawnProto = pawn; }

private:
  Zanter::PawnProto* m_PawnProto = nullptr;
};

}  // namespace Zanter
