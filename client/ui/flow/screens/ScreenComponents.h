#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/events/Handlers.h"
#include "engine/world/Routine.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Engine {
class Animator;
struct AnimationState;
}  // namespace Engine

// Small components that the templates of screens and panels carry.
namespace Zanter {

class ZanterButton;

/// Opens and closes its screen or panel by the flag "Open" of the animator beside it, and switches the node off once
/// that has reached the state "Closed". It opens as soon as it exists.
class ScreenTransitionManager : public UIBehaviour {
public:
  void OpenPanel();
  void CloseCurrent();
  /// Does one of the two. False when the node has no transitions.
  static bool Play(const Node& node, bool isTransitionIn);

  static Node* FindFirstEnabledSelectable(const Node& node);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  Routine DisablePanelDelayed(Ref<Animator> animator);
  /// The object hears of its selection, but nothing stays selected: focus is the screen manager's to give.
  void SetSelected(Node* node);

  Ref<Animator> m_Open;
  Ref<Node> m_PreviouslySelected;
};

/// Tells the screen or panel beside it that a transition is over when the animator leaves a state.
class ScreenTransitionBehaviour : public Component {
public:
  static void Describe(Schema<ScreenTransitionBehaviour>& schema);

private:
  void WhenWoken() override;
  void OnStateExit(const AnimationState& state);

  std::string m_State;
  bool m_IsTransitionIn = false;
};

/// The button beside it leads to another screen of the menu flow.
class GoToScreenOnClick : public Component {
public:
  /// Unless the flow refuses that screen.
  void Go();
  static void Describe(Schema<GoToScreenOnClick>& schema);

private:
  void WhenWoken() override;

  ScreenType m_screen = ScreenType::MainMenu;
};

/// A click on its element goes back from the screen, exactly as the back input does. Where the screen's class doesn't
/// know the way, `back` does: BaseScreen::Back asks it.
class BackAction : public Component, public IPress {
public:
  /// False where it knows no way, or takes no input at present.
  bool Lead();
  static void Describe(Schema<BackAction>& schema);

private:
  void WhenClicked(const PointerEvent&) override;

  Event<> m_back;
};

/// Its button goes back in the menu flow.
class ScreenComponentBackButton : public UIBehaviour {
public:
  void OnBackButtonPressed();
  static void Describe(Schema<ScreenComponentBackButton>& schema);

private:
  void WhenEnabled() override;
  void WhenDisabled() override;

  Ref<ZanterButton> m_backButton;
};

/// Two buttons that set and clear an animator's flag "FreeLook".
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

/// Opens a screen when it wakes.
class ScreenOpener : public UIBehaviour {
public:
  static void Describe(Schema<ScreenOpener>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  ScreenType m_Screen = ScreenType::None;
};

/// The button beside it opens a web page, whose address is a line of the localized texts.
class OpenHyperlink : public UIBehaviour {
public:
  void OpenLink();
  /// The address with "UID=" and the percent-encoded id as its last parameter.
  static std::string WithUid(std::string address, std::string_view profileId);
  static void Describe(Schema<OpenHyperlink>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnStart() override;

  int32_t m_TevraId = -1;
  bool m_AppendUid = false;  // left out while nobody is signed in
};

}  // namespace Zanter
