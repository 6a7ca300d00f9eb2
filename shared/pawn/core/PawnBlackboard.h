#pragma once
#include "engine/object/Node.h"
#include "shared/pawn/core/PawnBase.h"

namespace Engine {
class Animator;
}

namespace Zanter {

class ForceBundle;

/// References shared by the parts of a pawn, valid for its whole life.
class PawnBlackboard {
public:
  virtual ~PawnBlackboard() = default;

  /// The pawn must outlive its blackboard.
  void Initialize(Node& owner, PawnBase& pawn, const Ref<ForceBundle>& forceBundle = {}) {
    m_Character = &owner;
    m_ControlInput = &pawn.m_ControlInput;
    m_ForceBundle = forceBundle;
  }

  Ref<Node> m_Character;  // root node of the pawn
  ControlInputClass* m_ControlInput = nullptr;
  Ref<Animator> m_AnimController;  // animator of the visual that is currently shown
  Ref<ForceBundle> m_ForceBundle;  // null for skaters
};

}  // namespace Zanter
