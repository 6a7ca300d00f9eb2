#pragma once
#include "engine/animation/AnimationState.h"
#include "engine/event/Event.h"
#include "engine/object/Component.h"

#include <string>
#include <vector>

namespace Engine {
class Animator;
}

namespace Zanter {
using namespace Engine;

/// Knows which states of the animator on its node are attacks, and raises events when one is entered or left. Any
/// thread may subscribe.
class IsAttackingStateMachineEvent : public Component {
public:
  Event<Animator&, const AnimationState&> OnStateEntered, OnStateExited;

  static void Describe(Schema<IsAttackingStateMachineEvent>& schema);

private:
  void WhenWoken() override;
  void WhenDestroyed() override;
  bool IsAttack(const AnimationState& state) const;
  void OnStateEnter(const AnimationState& state);
  void OnStateExit(const AnimationState& state);

  std::vector<std::string> m_States;
  Ref<Animator> m_Animator;
};

}  // namespace Zanter
