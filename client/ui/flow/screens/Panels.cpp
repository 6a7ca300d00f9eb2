#include "client/ui/flow/screens/Panels.h"

#include "base/logging/Logs.h"
#include "base/utils/Utils.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/flow/screens/ScreenTransitionManager.h"
#include "engine/canvas/events/Selection.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

// UIPanelManager

void UIPanelManager::RegisterGroupPanel(UiPanelGroup& group, Ref<Node> container) {
  m_groups.push_back(&group);
  group.panelManager = this;
  InitializePanels(group, container);
  LoadPanel(*GetPanelByIndex(group, 0));
}

void UIPanelManager::InitializePanels(UiPanelGroup& group, Ref<Node> container) {
  int index = 0;
  for (Ref<UIPanelBase>& panel : group.panels) {
    const bool isTemplate = !panel->GetNode().GetWorld();
    if (isTemplate && !container) {
      Logs::LogError(Logs::Cat::UI, "A panel container must be provided when the panels are templates");
    }
    if (isTemplate) panel = ScreenManager::Get()->GetWorld().Instantiate(panel, {.m_parent = container});
    if (panel->m_panelGroup) throw std::logic_error("The Panel can't be in two PanelGroups!");
    panel->m_panelIndex = index++;
    panel->m_panelGroup = &group;
    UnloadPanel(*panel);
  }
}

void UIPanelManager::LoadPanel(UIPanelBase& panel) {
  panel.m_panelGroup->currentPanel = &panel;
  panel.GetNode().SetActive(true);
  panel.OnOpen();
}

void UIPanelManager::UnloadPanel(UIPanelBase& panel) {
  panel.m_panelGroup->currentPanel = {};
  panel.GetNode().SetActive(false);
}

void UIPanelManager::ClosePanel(UIPanelBase& panel) { panel.OnClose(); }

void UIPanelManager::ChangePanel(UiPanelGroup& group, Ref<UIPanelBase> panel) {
  if (panel == group.currentPanel) {
    // The current panel is still closing and is requested again. It then reopens, and the panel that was requested in
    // between doesn't open.
    if (m_nextPanel && m_nextPanel->m_panelGroup == &group) m_nextPanel = panel;
    return;
  }
  m_nextPanel = panel;
  group.currentPanel ? group.currentPanel->OnClose() : LoadNextPanel();
}

void UIPanelManager::OnPanelClosed(UIPanelBase& panel) {
  UnloadPanel(panel);
  LoadNextPanel();
}

void UIPanelManager::LoadNextPanel() {
  if (const Ref<UIPanelBase> next = std::exchange(m_nextPanel, {})) LoadPanel(*next);
}

Ref<UIPanelBase> UIPanelManager::GetNextPanelInGroup(const UiPanelGroup& group) {
  return GetPanelByIndex(group, Utils::GetNextIndexInlist(int(group.panels.size()), group.currentPanel->PanelIndex()));
}

Ref<UIPanelBase> UIPanelManager::GetPreviousPanelInGroup(const UiPanelGroup& group) {
  const int current = group.currentPanel->PanelIndex();
  return GetPanelByIndex(group, Utils::GetPreviousIndexInlist(int(group.panels.size()), current));
}

void UIPanelManager::UiPanelGroup::Describe(Schema<UiPanelGroup>& schema) { schema.Fields<&UiPanelGroup::panels>(); }

// Panels

void UIPanelBase::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  OnPanelAwaked(rbr);
  RegisterEvents();
}

void UIPanelBase::OnDestroying() {
  UnregisterEvents();
  OnDestroyingPanel();
}

void UIPanelBase::PlayTransition(bool isTransitionIn) {
  if (!ScreenTransitionManager::Play(GetNode(), isTransitionIn)) OnTransitionComplete(isTransitionIn);
}

void UIPanelBase::OnTransitionComplete(bool isTransitionIn) {
  if (!isTransitionIn && m_panelGroup) m_panelGroup->panelManager->OnPanelClosed(*this);
}

bool UIPanelBase::SelectFirstSelectable() {
  if (m_FirstSelectableSelected) GetSelection().Select(&m_FirstSelectableSelected->GetNode());
  return bool(m_FirstSelectableSelected);
}

void UIPanelBase::Describe(Schema<UIPanelBase>& schema) { schema.Optional<&UIPanelBase::m_FirstSelectableSelected>(); }

void UiPanelTabDynamic::Describe(Schema<UiPanelTabDynamic>& schema) {
  schema.Fields<&UiPanelTabDynamic::m_nameLocId>();
}

}  // namespace Zanter
