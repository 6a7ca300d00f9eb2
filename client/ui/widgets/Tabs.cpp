#include "client/ui/widgets/Tabs.h"

#include "base/utils/Utils.h"
#include "client/ui/flow/screens/Panels.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/type/Schema.h"

namespace Zanter {
namespace {

constexpr NameId ANIM_PARAM_TABTYPE = "tabType", ANIM_PARAM_SELECTED = "isSelected";

}  // namespace

// UITabsDynamic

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

void UITabsDynamic::Initialize(std::vector<Ref<UiPanelTabDynamic>> tabs) {
  m_tabs = std::move(tabs);
  m_currentTabIndex = 0;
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

// UiZanterTabItem

void UiZanterTabItem::Initialize(TabType type, int32_t titleId, int tabIndex) {
  m_button->m_listenInputAction = false;
  m_button->m_controllerIcon = {};
  if (type != TabType::Left) m_leftImageIcon->GetNode().SetActive(false);
  if (type != TabType::Right) m_rightImageIcon->GetNode().SetActive(false);
  if (type != TabType::Middle) {
    m_button->m_controllerIcon = type == TabType::Left ? m_leftImageIcon : m_rightImageIcon;
    m_button->m_inputAction = type == TabType::Left ? m_leftTabInputAction : m_rightTabInputAction;
  }
  m_animator->Set(ANIM_PARAM_TABTYPE, float(type));
  m_tabTitle->UpdateLocalization(titleId);
  m_tabIndex = tabIndex;
}

void UiZanterTabItem::SetSelected(bool selected) { m_animator->Set(ANIM_PARAM_SELECTED, selected); }

void UiZanterTabItem::Describe(Schema<UiZanterTabItem>& schema) {
  using T = UiZanterTabItem;
  schema.Fields<&T::m_animator, &T::m_tabTitle, &T::m_button, &T::m_leftImageIcon, &T::m_rightImageIcon,
                &T::m_leftTabInputAction, &T::m_rightTabInputAction>();
}

}  // namespace Zanter
