#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/world/Routine.h"

namespace Engine {
class Animator;
struct AnimationState;
}  // namespace Engine

namespace Zanter {

/// Plays the opening and closing animation of its screen or panel, by setting the flag "Open" of the animator on the
/// same node. Deactivates the node once the animator has reached the state "Closed". Opens as soon as it is created.
class ScreenTransitionManager : public UIBehaviour {
public:
  void OpenPanel();
  void CloseCurrent();
  /// Starts the opening or the closing animation. Returns false if the node has no transitions.
  static bool Play(const Node& node, bool isTransitionIn);

  static Node* FindFirstEnabledSelectable(const Node& node);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  Routine DisablePanelDelayed(Ref<Animator> animator);
  /// Selects the node for a moment, which notifies its handlers, and then nothing. The screen manager alone decides
  /// what stays selected.
  void SetSelected(Node* node);

  Ref<Animator> m_Open;
  Ref<Node> m_PreviouslySelected;
};

/// Notifies the screen or panel on the same node that a transition has ended when the animator leaves a state.
class ScreenTransitionBehaviour : public Component {
public:
  static void Describe(Schema<ScreenTransitionBehaviour>& schema);

private:
  void WhenWoken() override;
  void OnStateExit(const AnimationState& state);

  std::string m_State;
  bool m_IsTransitionIn = false;
};

}  // namespace Zanter
