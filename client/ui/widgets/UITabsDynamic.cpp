#include "client/ui/widgets/UITabsDynamic.h"

#include "base/utils/Utils.h"
#include "client/ui/flow/screens/Panels.h"
#include "engine/type/Schema.h"

namespace Zanter {

void UITabsDynamic::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_btnNextTab->m_clicked.Add(Bind<&UITabsDynamic::NextTab>(this));
  m_btnPreviousTab->m_clicked.Add(Bind<&UITabsDynamic::PreviousTab>(this));
  if (!m_tabs.empty()) UpdateTitles();
}

void UITabsDynamic::OnDestroying() {
  for (const Ref<ZanterButton>& arrow : {m_btnNextTab, m_btnPreviousTab}) {
    if (arrow) arrow->m_clicked.Clear();
  }
}

void UITabsDynamic::Initialize(std::vector<Ref<UiPanelTabDynamic>> tabs, int current) {
  m_tabs = std::move(tabs);
  m_currentTabIndex = current;
  UpdateTitles();
}

UITabsDynamic::Tab UITabsDynamic::GetNextTab() const {
  return TabAt(Utils::GetNextIndexInlist(int(m_tabs.size()), m_currentTabIndex));
}

UITabsDynamic::Tab UITabsDynamic::GetPreviousTab() const {
  return TabAt(Utils::GetPreviousIndexInlist(int(m_tabs.size()), m_currentTabIndex));
}

void UITabsDynamic::ChangeTo(const Tab& tab) {
  m_currentTabIndex = tab.m_index;
  UpdateTitles();
  OnNewCurrentTab.Raise(tab.m_panel);
}

void UITabsDynamic::UpdateTitles() {
  m_txtCurrentTab->UpdateLocalization(TabAt(m_currentTabIndex).m_panel->m_nameLocId);
  m_txtNextTab->UpdateLocalization(GetNextTab().m_panel->m_nameLocId);
  m_txtPreviousTab->UpdateLocalization(GetPreviousTab().m_panel->m_nameLocId);
}

void UITabsDynamic::Describe(Schema<UITabsDynamic>& schema) {
  using T = UITabsDynamic;
  schema.Fields<&T::m_tabs, &T::m_btnNextTab, &T::m_btnPreviousTab, &T::m_txtCurrentTab, &T::m_txtPreviousTab,
                &T::m_txtNextTab>();
}

}  // namespace Zanter
