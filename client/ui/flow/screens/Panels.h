#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/widgets/Widget.h"

namespace Zanter {

class UIPanelBase;

/// Shows one panel of each panel group at a time. Each screen has its own panel manager.
class UIPanelManager {
public:
  /// A set of panels of which one is visible. It is a field of the screen or panel that owns it.
  struct UiPanelGroup {
    std::vector<Ref<UIPanelBase>> panels;  // panels in the screen, or templates
    Ref<UIPanelBase> currentPanel;
    UIPanelManager* panelManager = nullptr;

    static void Describe(Schema<UiPanelGroup>& schema);
  };

  /// Creates the panels that are templates as children of `container`, and shows the first panel. Throws if the group
  /// is empty or if a panel is already in another group.
  void RegisterGroupPanel(UiPanelGroup& group, Ref<Node> container = {});
  const std::vector<UiPanelGroup*>& PanelGroups() const { return m_groups; }

  /// Closes the group's current panel and then opens `panel`. Later calls replace earlier ones.
  void ChangePanel(UiPanelGroup& group, Ref<UIPanelBase> panel);
  void OpenPanel(UIPanelBase& panel) { LoadPanel(panel); }
  void ClosePanel(UIPanelBase& panel);
  void OnPanelClosed(UIPanelBase& panel);

  static Ref<UIPanelBase> GetPanelByIndex(const UiPanelGroup& group, int index) {
    return group.panels.at(size_t(index));
  }
  /// These return the panel after or before the current one, and wrap around.
  static Ref<UIPanelBase> GetNextPanelInGroup(const UiPanelGroup& group);
  static Ref<UIPanelBase> GetPreviousPanelInGroup(const UiPanelGroup& group);

private:
  static void InitializePanels(UiPanelGroup& group, Ref<Node> container);
  static void LoadPanel(UIPanelBase& panel);
  static void UnloadPanel(UIPanelBase& panel);
  void LoadNextPanel();

  Ref<UIPanelBase> m_nextPanel;  // panel to open next; shared by all groups
  std::vector<UiPanelGroup*> m_groups;
};

/// A part of a screen that opens and closes separately, such as a tab page, a slide or a bar.
class UIPanelBase : public UIBehaviour {
public:
  virtual void OnOpen() { PlayTransition(true); }
  virtual void OnClose() { PlayTransition(false); }
  virtual void OnTransitionComplete(bool isTransitionIn);
  virtual bool SelectFirstSelectable();
  virtual bool IsFocus() const { return true; }

  Ref<Widget> GetFirstSelectable() const { return m_FirstSelectableSelected; }
  /// Null, and the index is -1, until the panel's group is registered.
  UIPanelManager::UiPanelGroup* PanelGroup() const { return m_panelGroup; }
  int PanelIndex() const { return m_panelIndex; }

  static void Describe(Schema<UIPanelBase>& schema);

protected:
  /// Called when the panel wakes. Panels that need updates register for them in `rbr`.
  virtual void OnPanelAwaked(ZanterBehaviourRegister& rbr) = 0;
  virtual void OnDestroyingPanel() = 0;
  virtual void RegisterEvents() {}
  virtual void UnregisterEvents() {}

private:
  friend class UIPanelManager;
  void OnAwake(ZanterBehaviourRegister& rbr) final;
  void OnDestroying() final;
  void PlayTransition(bool isTransitionIn);

  Ref<Widget> m_FirstSelectableSelected;
  UIPanelManager::UiPanelGroup* m_panelGroup = nullptr;
  int m_panelIndex = -1;
};

/// A tab page with the title that its tab shows.
class UiPanelTabDynamic : public UIPanelBase {
public:
  int32_t m_nameLocId = -1;
  static void Describe(Schema<UiPanelTabDynamic>& schema);

protected:
  void OnPanelAwaked(ZanterBehaviourRegister&) override {}
  void OnDestroyingPanel() override {}
};

}  // namespace Zanter
