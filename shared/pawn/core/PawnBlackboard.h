#pragma once
#include "engine/object/Node.h"
#include "shared/pawn/core/PawnBase.h"

namespace Engine {
class Animator;
}

namespace Zanter {

class ForceBundle;

/// The lasting references that the parts of any pawn share.
class PawnBlackboard {
public:
  virtual ~PawnBlackboard() = default;

  /// The pawn outlives its blackboard.
  void Initialize(Node& owner, PawnBase& pawn, const Ref<ForceBundle>& forceBundle = {}) {
    m_Character = &owner;
    m_ControlInput = &pawn.m_ControlInput;
    m_ForceBundle = forceBundle;
  }

  Ref<Node> m_Character;  // the root
  ControlInputClass* m_ControlInput = nullptr;
  Ref<Animator> m_AnimController;  // of the visual in use
  Ref<ForceBundle> m_ForceBundle;  // none for skaters
};

}  // namespace Zanter
