#pragma once
#include "client/ui/flow/screens/Panels.h"

#include <any>

namespace Engine {
class Camera;
}

namespace Zanter {

struct ScreenSoundSet;
enum class ScreenType : int32_t;

/// Base class of all screens and popups. The screen manager creates a screen from its template, calls Initialize and
/// OnOpen, and later OnClose. The screen calls OnTransitionComplete at the end of its opening and of its closing
/// animation, and is destroyed after the latter. docs/screens.md describes how to add a screen.
class BaseScreen : public UIBehaviour {
public:
  static constexpr int MaxCanvasPerLayer = 25;

  /// Overrides must call the base class first and can then read `info`. Each screen defines the type of `info` that it
  /// expects.
  virtual void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera);
  virtual void OnOpen();
  virtual void OnClose();
  virtual void OnTransitionComplete(bool isTransitionIn);
  /// Returns false if the screen has nothing to select. The focus then passes to the layers below.
  virtual bool SelectFirstSelectable();
  /// Returns whether this screen takes the input focus from the layers below.
  virtual bool IsFocus() const { return true; }

  /// Asks the screen manager to close this screen's type.
  void Close();
  /// Runs the screen's reaction to the back input. Back buttons call it too. Returns false if the input should pass to
  /// the layers below.
  bool Back();
  /// Calls Back for the back input or the hint `back`, and plays the screen's MenuSound if the input was handled.
  /// Buttons that go back have a sound of their own.
  bool BackWithSound();

  ScreenType Type() const { return m_type; }
  void SetType(ScreenType type) { m_type = type; }
  bool IsClosing() const { return m_isClosing; }
  Ref<Widget> FirstSelectableSelected() const { return m_FirstSelectableSelected; }
  void SetFirstSelectableSelected(Ref<Widget> selectable) { m_FirstSelectableSelected = selectable; }
  Ref<ScreenSoundSet> AudioPreset() const { return m_ScreenSoundSet; }
  UIPanelManager& PanelManager() { return m_panelManager; }

  /// Overrides of these two must call the base class.
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override { UnregisterEvents(); }

  static void Describe(Schema<BaseScreen>& schema);

protected:
  /// Returns false if the screen doesn't handle the back input itself. Back() then uses the frontmost BackAction among
  /// its elements, if there is one.
  virtual bool BackInternal() = 0;
  void PlayBackSound() const;
  /// Sets the sorting orders of the screen's canvases to those of its layer.
  virtual void SetupCanvas(Ref<Camera> uiCamera);
  virtual void RegisterEvents() {}
  virtual void UnregisterEvents() {}

  /// Makes the screen take no input for a moment. For screens that replace a running match: a gamepad's dodge button
  /// also confirms, and touch controls are where buttons appear, so a press for the skater would close the screen
  /// unread.
  void IgnoreInputOfTheMatch();
  /// Clears the selection and returns true. Screens that need the focus but have nothing to select return this from
  /// SelectFirstSelectable.
  bool ClearSelection();

private:
  void PlayTransition(bool isTransitionIn);

  Ref<Widget> m_FirstSelectableSelected;
  Ref<ScreenSoundSet> m_ScreenSoundSet;
  ScreenType m_type{};
  UIPanelManager m_panelManager;
  bool m_isClosing = false;
};

}  // namespace Zanter
