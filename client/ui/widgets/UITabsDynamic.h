#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "client/ui/widgets/ZanterButton.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Zanter {

class UiPanelTabDynamic;

/// Carousel of tab titles. Shows the titles of the current tab and its neighbours, and wraps around. The owner must
/// show the pages itself.
class UITabsDynamic : public UIBehaviour {
public:
  struct Tab {
    Ref<UiPanelTabDynamic> m_panel;
    int m_index;
  };

  /// At least one tab is required. `current` is an index.
  void Initialize(std::vector<Ref<UiPanelTabDynamic>> tabs, int current = 0);
  void NextTab() { ChangeTo(GetNextTab()); }
  void PreviousTab() { ChangeTo(GetPreviousTab()); }
  Tab GetNextTab() const;
  Tab GetPreviousTab() const;
  Event<Ref<UiPanelTabDynamic>> OnNewCurrentTab;

  static void Describe(Schema<UITabsDynamic>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  Tab TabAt(int index) const { return {m_tabs.at(size_t(index)), index}; }
  void ChangeTo(const Tab& tab);
  void UpdateTitles();

  std::vector<Ref<UiPanelTabDynamic>> m_tabs;
  int m_currentTabIndex = 0;
  Ref<ZanterButton> m_btnNextTab, m_btnPreviousTab;
  Ref<LocalizedUIText> m_txtCurrentTab, m_txtPreviousTab, m_txtNextTab;
};

}  // namespace Zanter
