#pragma once
#include "client/ui/flow/screens/Panels.h"
#include "shared/ui_toolkit/data/ScreenType.h"

#include <any>

namespace Engine {
class Camera;
}

namespace Zanter {

struct ScreenSoundSet;

/// Base of every screen and popup. The screen manager makes one from its template and calls, in this order: Initialize,
/// OnOpen, and some time later OnClose. The screen reports the end of each transition with OnTransitionComplete; after
/// the closing one it is destroyed. docs/screens.md tells how to add one.
class BaseScreen : public UIBehaviour {
public:
  static constexpr int MaxCanvasPerLayer = 25;

  /// Overrides call the base first, and then read `info`, whose type is the screen's own affair.
  virtual void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera);
  virtual void OnOpen();
  virtual void OnClose();
  virtual void OnTransitionComplete(bool isTransitionIn);
  /// False passes the focus on to the layers below.
  virtual bool SelectFirstSelectable();
  /// Whether it takes the input away from the layers below.
  virtual bool IsFocus() const { return true; }

  /// Asks the screen manager to close this screen's type.
  void Close();
  /// What the back input does on this screen, and every button that leads back. False passes the input on to the layers
  /// below.
  bool Back();

  ScreenType Type() const { return m_type; }
  void SetType(ScreenType type) { m_type = type; }
  bool IsClosing() const { return m_isClosing; }
  Ref<Widget> FirstSelectableSelected() const { return m_FirstSelectableSelected; }
  void SetFirstSelectableSelected(Ref<Widget> selectable) { m_FirstSelectableSelected = selectable; }
  Ref<ScreenSoundSet> AudioPreset() const { return m_ScreenSoundSet; }
  UIPanelManager& PanelManager() { return m_panelManager; }

  /// Overrides call these, too.
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override { UnregisterEvents(); }

  static void Describe(Schema<BaseScreen>& schema);

protected:
  /// False leaves the way to the BackAction in front among the screen's elements, if there is one.
  virtual bool BackInternal() = 0;
  /// Gives the canvases the orders of the screen's layer.
  virtual void SetupCanvas(Ref<Camera> uiCamera);
  virtual void RegisterEvents() {}
  virtual void UnregisterEvents() {}

  /// For screens that keep the focus without selecting anything: gives true.
  bool ClearSelection();

private:
  void PlayTransition(bool isTransitionIn);

  Ref<Widget> m_FirstSelectableSelected;
  Ref<ScreenSoundSet> m_ScreenSoundSet;
  ScreenType m_type = ScreenType::None;
  UIPanelManager m_panelManager;
  bool m_isClosing = false;
};

}  // namespace Zanter
