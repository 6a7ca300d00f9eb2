#pragma once
#include "client/ui/flow/screens/Panels.h"
#include "client/ui/widgets/UiZanterTabItem.h"

namespace Zanter {

enum class ScreenType : int32_t;

/// A strip of tab headers. The gamepad's triggers switch between them. The owner adds the tabs and then calls
/// InitializeTabs.
class UIPanelGenericTabButtons : public UIPanelBase {
public:
  struct TabItemData {
    int32_t nameLocId = -1;  // localization key of the title
    int tabIndex = 0;        // the owner's own number for the tab; not used here
    Ref<UiZanterTabItem> tabItem;
  };

  void AddNewTab(int tabIndex, int32_t nameLocId, const Callback<void()>& callback);
  /// Call this once, after adding all tabs.
  void InitializeTabs();
  /// Highlights the tab at this position in the strip. The owner shows the tab's page.
  void ChangeTab(int tabIndex);
  const TabItemData& GetNextTab() const;
  const TabItemData& GetPreviousTab() const;

  static void Describe(Schema<UIPanelGenericTabButtons>& schema);

private:
  void OnPanelAwaked(ZanterBehaviourRegister& rbr) override;
  void OnDestroyingPanel() override;
  void OnInputUISubmit(int action);  // the left or right trigger

  Ref<UiZanterTabItem> m_tabItemTemplate;
  std::vector<TabItemData> m_tabItems;
  int m_currentTabIndex = 0;
};

/// Identifies the entries of the navigation bar.
enum class UIMainNavigation : int32_t { Play, Season, Character, Fans, Store, Career, Sponsor };

/// The navigation bar above the menus, with a tab for each main screen. It highlights the tab of the open screen.
class UIPanelOverlayNavigation : public UIPanelBase {
public:
  struct TabItemData {
    UIMainNavigation tab = UIMainNavigation::Play;
    ScreenType screenType{};
    int32_t nameLocId = -1;
    Ref<UiZanterTabItem> tabItem;

    static void Describe(Schema<TabItemData>& schema);
  };

  /// Opens the screen of the tab at this position, if the menus allow it, and highlights the tab.
  void ChangeTab(int tabIndex);
  /// These return the next entry in their direction whose screen can be opened, and continue at the other end of the
  /// bar. If there is none, they return the current entry.
  const TabItemData& GetNextTab() const { return FindTab(1); }
  const TabItemData& GetPreviousTab() const { return FindTab(-1); }

  static void Describe(Schema<UIPanelOverlayNavigation>& schema);

private:
  void OnPanelAwaked(ZanterBehaviourRegister& rbr) override;
  void OnDestroyingPanel() override;
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void InitializeTabs();
  void OnMainScreenOpenedEvent(ScreenType type);
  void OnInputUISubmit(int action);  // the left or right shoulder button
  void ChangeTab(const TabItemData& entry);
  void UpdateSelectedTab(const TabItemData& entry);
  const TabItemData& FindTab(int step) const;

  Ref<UiZanterTabItem> m_tabItemTemplate;
  std::vector<TabItemData> m_tabItems;
  int m_currentTabIndex = 0;
};

}  // namespace Zanter
