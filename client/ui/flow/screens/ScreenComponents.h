#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/events/Handlers.h"
#include "engine/world/Routine.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Engine {
class Animator;
struct AnimationState;
}  // namespace Engine

// Small components for the templates of screens and panels.
namespace Zanter {

class ZanterButton;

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
  /// Notifies the node that it is selected, but doesn't keep it selected: only the screen manager sets the focus.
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

/// Makes the button on the same node open another screen of the menu flow.
class GoToScreenOnClick : public Component {
public:
  /// Opens the screen if the menu flow allows it.
  void Go();
  static void Describe(Schema<GoToScreenOnClick>& schema);

private:
  void WhenWoken() override;

  ScreenType m_screen = ScreenType::MainMenu;
};

/// Makes a click on its element go back from the screen, exactly like the back input. `back` defines where it leads if
/// the screen's class doesn't handle the back input; BaseScreen::Back then calls Lead.
class BackAction : public Component, public IPress {
public:
  /// Returns false if `back` isn't set, or if the element takes no input at present.
  bool Lead();
  static void Describe(Schema<BackAction>& schema);

private:
  void WhenClicked(const PointerEvent&) override;

  Event<> m_back;
};

/// Makes the button on the same node go back in the menu flow.
class ScreenComponentBackButton : public UIBehaviour {
public:
  void OnBackButtonPressed();
  static void Describe(Schema<ScreenComponentBackButton>& schema);

private:
  void WhenEnabled() override;
  void WhenDisabled() override;

  Ref<ZanterButton> m_backButton;
};

/// Connects two buttons that set and clear the flag "FreeLook" of an animator.
class ScreenComponentFreeLook : public UIBehaviour {
public:
  void SetState(bool freeLookActive);
  static void Describe(Schema<ScreenComponentFreeLook>& schema);

private:
  void WhenEnabled() override;
  void WhenDisabled() override;

  Ref<Animator> m_animator;
  Ref<ZanterButton> FreeLookOnButton, FreeLookOffButton;
};

/// Opens a screen when the component wakes.
class ScreenOpener : public UIBehaviour {
public:
  static void Describe(Schema<ScreenOpener>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  ScreenType m_Screen{};
};

/// Makes the button on the same node open a web page. The address is a localized line.
class OpenHyperlink : public UIBehaviour {
public:
  void OpenLink();
  /// Returns the address with "UID=" and the percent-encoded id appended as its last parameter.
  static std::string WithUid(std::string address, std::string_view profileId);
  static void Describe(Schema<OpenHyperlink>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnStart() override;

  int32_t m_TevraId = -1;
  bool m_AppendUid = false;  // has no effect while the player isn't signed in
};

}  // namespace Zanter
