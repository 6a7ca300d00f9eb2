#include "client/ui/flow/screens/TabPanels.h"

#include "base/utils/Utils.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/canvas/core/CanvasSearch.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

template <class Entry> void HighlightTab(const std::vector<Entry>& entries, int index) {
  for (const Entry& entry : entries) entry.tabItem->SetSelected(entry.tabItem->TabIndex() == index);
}

/// Sets the position and title of each header, connects its click to the strip's ChangeTab, and highlights the first.
template <class Strip, class Entry> void InitializeHeaders(Strip* strip, const std::vector<Entry>& entries) {
  for (size_t i = 0; i < entries.size(); ++i) {
    UiZanterTabItem& header = *entries[i].tabItem;
    header.Initialize(UiZanterTabItem::TypeAt(i, entries.size()), entries[i].nameLocId, int(i));
    header.Button()->m_clicked.Add(Bind(strip, [strip, i] { strip->ChangeTab(int(i)); }));
  }
  HighlightTab(entries, 0);
}

bool MenusCanGoTo(ScreenType type) {
  const IMenuNavigation* menus = ScreenManager::Get()->m_menuNavigation;
  return menus && menus->CanGoToScreen(type);
}

}  // namespace

// UIPanelGenericTabButtons

void UIPanelGenericTabButtons::OnPanelAwaked(ZanterBehaviourRegister&) {
  for (const int action : {InputActionIds::MenuLT, InputActionIds::MenuRT}) {
    GetInput().WhenPressed(action).Add(Bind<&UIPanelGenericTabButtons::OnInputUISubmit>(this));
  }
}

void UIPanelGenericTabButtons::OnDestroyingPanel() {
  for (const int action : {InputActionIds::MenuLT, InputActionIds::MenuRT})
    GetInput().WhenPressed(action).RemoveAllOf(this);
  for (const TabItemData& tab : m_tabItems) {
    if (tab.tabItem) tab.tabItem->Button()->m_clicked.Clear();
  }
}

void UIPanelGenericTabButtons::AddNewTab(int tabIndex, int32_t nameLocId, const Callback<void()>& callback) {
  const Ref<UiZanterTabItem> header = GetWorld().Instantiate(m_tabItemTemplate, {.m_parent = &GetNode()});
  if (callback) header->Button()->m_clicked.Add(callback);
  m_tabItems.push_back({nameLocId, tabIndex, header});
}

void UIPanelGenericTabButtons::InitializeTabs() {
  for (const TabItemData& tab : m_tabItems) {
    tab.tabItem->m_leftTabInputAction = InputActionIds::MenuLT;
    tab.tabItem->m_rightTabInputAction = InputActionIds::MenuRT;
  }
  InitializeHeaders(this, m_tabItems);
}

void UIPanelGenericTabButtons::OnInputUISubmit(int action) {
  if (m_tabItems.empty()) return;
  const RectTransform* strip = RectTransform::Of(m_tabItems.front().tabItem->GetNode());
  if (!strip || !CanvasSearch::IsInReach(*strip)) return;  // covered, for example by a question
  (action == InputActionIds::MenuLT ? GetPreviousTab() : GetNextTab()).tabItem->Button()->m_clicked.Raise();
}

const UIPanelGenericTabButtons::TabItemData& UIPanelGenericTabButtons::GetNextTab() const {
  return m_tabItems.at(size_t(Utils::GetNextIndexInlist(int(m_tabItems.size()), m_currentTabIndex)));
}

const UIPanelGenericTabButtons::TabItemData& UIPanelGenericTabButtons::GetPreviousTab() const {
  return m_tabItems.at(size_t(Utils::GetPreviousIndexInlist(int(m_tabItems.size()), m_currentTabIndex)));
}

void UIPanelGenericTabButtons::ChangeTab(int tabIndex) {
  if (size_t(tabIndex) >= m_tabItems.size()) return;
  m_currentTabIndex = tabIndex;
  HighlightTab(m_tabItems, tabIndex);
}

void UIPanelGenericTabButtons::Describe(Schema<UIPanelGenericTabButtons>& schema) {
  schema.Fields<&UIPanelGenericTabButtons::m_tabItemTemplate>();
}

// UIPanelOverlayNavigation

void UIPanelOverlayNavigation::OnPanelAwaked(ZanterBehaviourRegister&) {
  InitializeTabs();
  ScreenManager::Get()->MainScreenOpened.Add(Bind<&UIPanelOverlayNavigation::OnMainScreenOpenedEvent>(this));
}

void UIPanelOverlayNavigation::OnDestroyingPanel() {
  if (const Ref<ScreenManager> screens = ScreenManager::Get()) screens->MainScreenOpened.RemoveAllOf(this);
}

void UIPanelOverlayNavigation::RegisterEvents() {
  for (const int action : {InputActionIds::MenuLB, InputActionIds::MenuRB}) {
    GetInput().WhenPressed(action).Add(Bind<&UIPanelOverlayNavigation::OnInputUISubmit>(this));
  }
}

void UIPanelOverlayNavigation::UnregisterEvents() {
  for (const int action : {InputActionIds::MenuLB, InputActionIds::MenuRB})
    GetInput().WhenPressed(action).RemoveAllOf(this);
}

void UIPanelOverlayNavigation::InitializeTabs() {
  for (TabItemData& entry : m_tabItems)
    entry.tabItem = GetWorld().Instantiate(m_tabItemTemplate, {.m_parent = &GetNode()});
  InitializeHeaders(this, m_tabItems);
}

void UIPanelOverlayNavigation::OnMainScreenOpenedEvent(ScreenType type) {
  ChangeTab(int(std::ranges::find(m_tabItems, type, &TabItemData::screenType) - m_tabItems.begin()));
}

void UIPanelOverlayNavigation::OnInputUISubmit(int action) {
  if (!m_tabItems.empty()) ChangeTab(action == InputActionIds::MenuLB ? GetPreviousTab() : GetNextTab());
}

void UIPanelOverlayNavigation::ChangeTab(int tabIndex) {
  if (size_t(tabIndex) < m_tabItems.size() && tabIndex != m_currentTabIndex) ChangeTab(m_tabItems[size_t(tabIndex)]);
}

void UIPanelOverlayNavigation::ChangeTab(const TabItemData& entry) {
  if (entry.tabItem->Button()->m_locked) return;
  if (MenusCanGoTo(entry.screenType)) {
    UpdateSelectedTab(entry);
    ScreenManager::Get()->m_menuNavigation->GoToScreen(entry.screenType);
  } else if (ScreenManager::Get()->IsScreenOpen(entry.screenType)) {
    UpdateSelectedTab(entry);
  }
}

void UIPanelOverlayNavigation::UpdateSelectedTab(const TabItemData& entry) {
  m_currentTabIndex = entry.tabItem->TabIndex();
  HighlightTab(m_tabItems, m_currentTabIndex);
}

const UIPanelOverlayNavigation::TabItemData& UIPanelOverlayNavigation::FindTab(int step) const {
  const int count = int(m_tabItems.size());
  for (int distance = 1; distance < count; ++distance) {
    const TabItemData& entry = m_tabItems[size_t((m_currentTabIndex + distance * step + count) % count)];
    if (MenusCanGoTo(entry.screenType)) return entry;
  }
  return m_tabItems.at(size_t(m_currentTabIndex));
}

void UIPanelOverlayNavigation::TabItemData::Describe(Schema<TabItemData>& schema) {
  schema.Fields<&TabItemData::tab, &TabItemData::screenType, &TabItemData::nameLocId>();
}

void UIPanelOverlayNavigation::Describe(Schema<UIPanelOverlayNavigation>& schema) {
  schema.Fields<&UIPanelOverlayNavigation::m_tabItemTemplate, &UIPanelOverlayNavigation::m_tabItems>();
}

}  // namespace Zanter
