#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/widgets/Widget.h"

namespace Zanter {

class UIPanelBase;

/// Shows one panel of each group at a time. Each screen has one.
class UIPanelManager {
public:
  /// A field of the screen or panel that owns the group.
  struct UiPanelGroup {
    std::vector<Ref<UIPanelBase>> panels;  // placed on the screen, or templates
    Ref<UIPanelBase> currentPanel;
    UIPanelManager* panelManager = nullptr;

    static void Describe(Schema<UiPanelGroup>& schema);
  };

  /// Makes the templates among its panels below the container, and shows the first panel. Throws when there is none, or
  /// when one is in another group.
  void RegisterGroupPanel(UiPanelGroup& group, Ref<Node> container = {});
  const std::vector<UiPanelGroup*>& PanelGroups() const { return m_groups; }

  /// Closes the group's current panel, and opens that one when this is done. The last wish wins.
  void ChangePanel(UiPanelGroup& group, Ref<UIPanelBase> panel);
  void OpenPanel(UIPanelBase& panel) { LoadPanel(panel); }
  void ClosePanel(UIPanelBase& panel);
  void OnPanelClosed(UIPanelBase& panel);

  static Ref<UIPanelBase> GetPanelByIndex(const UiPanelGroup& group, int index) {
    return group.panels.at(size_t(index));
  }
  /// Seen from the current panel; they wrap around.
  static Ref<UIPanelBase> GetNextPanelInGroup(const UiPanelGroup& group);
  static Ref<UIPanelBase> GetPreviousPanelInGroup(const UiPanelGroup& group);

private:
  static void InitializePanels(UiPanelGroup& group, Ref<Node> container);
  static void LoadPanel(UIPanelBase& panel);
  static void UnloadPanel(UIPanelBase& panel);
  void LoadNextPanel();

  Ref<UIPanelBase> m_nextPanel;  // one for all groups
  std::vector<UiPanelGroup*> m_groups;
};

/// A part of a screen that comes and goes by itself: a tab page, a slide, a bar.
class UIPanelBase : public UIBehaviour {
public:
  virtual void OnOpen() { PlayTransition(true); }
  virtual void OnClose() { PlayTransition(false); }
  virtual void OnTransitionComplete(bool isTransitionIn);
  virtual bool SelectFirstSelectable();
  virtual bool IsFocus() const { return true; }

  Ref<Widget> GetFirstSelectable() const { return m_FirstSelectableSelected; }
  /// None and -1 until its group is registered.
  UIPanelManager::UiPanelGroup* PanelGroup() const { return m_panelGroup; }
  int PanelIndex() const { return m_panelIndex; }

  static void Describe(Schema<UIPanelBase>& schema);

protected:
  /// Fills the record, if the panel wants to take part in the update loop.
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

/// A page with a title for its tab.
class UiPanelTabDynamic : public UIPanelBase {
public:
  int32_t m_nameLocId = -1;
  static void Describe(Schema<UiPanelTabDynamic>& schema);

protected:
  void OnPanelAwaked(ZanterBehaviourRegister&) override {}
  void OnDestroyingPanel() override {}
};

}  // namespace Zanter
