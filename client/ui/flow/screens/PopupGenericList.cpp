#include "client/ui/flow/screens/PopupGenericList.h"

#include "engine/canvas/events/Selection.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void UiPopupGenericListItem::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_btnItem->m_clicked.Add(Bind<&UiPopupGenericListItem::BtnItem_OnClick>(this));
}

void UiPopupGenericListItem::Initialize(std::string_view itemName, int id) {
  m_selectable->m_locked = false;
  m_selectable->m_left = m_selectable->m_right = &m_selectable->GetNode();  // left and right don't change the selection
  m_id = id;
  for (const Ref<Label>& name : m_itemName) name->SetText(itemName);
}

void UiPopupGenericListItem::Select() { GetSelection().Select(&m_selectable->GetNode()); }

void UiPopupGenericListItem::Describe(Schema<UiPopupGenericListItem>& schema) {
  using T = UiPopupGenericListItem;
  schema.Fields<&T::m_selectable, &T::m_itemName, &T::m_btnItem>();
}

void PopupGenericList::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  const auto& data = std::any_cast<const PopupGenericListData&>(info);
  m_itemData = data.m_itemData;
  m_popupActionPressed = data.m_popupActionPressed;
  CreateDisplay();
  UpdateDisplay();
  SetFirstSelectableSelected(m_uiItemList.front()->Selectable());
}

void PopupGenericList::CreateDisplay() {
  while (m_uiItemList.size() < std::max(MinSlots, m_itemData.size())) {
    const Ref<UiPopupGenericListItem> item = GetWorld().Instantiate(m_itemTemplate, {.m_parent = m_itemContainer});
    item->ItemClicked.Add(Bind<&PopupGenericList::OnItemClicked>(this));
    m_uiItemList.push_back(item);
  }
}

void PopupGenericList::UpdateDisplay() {
  for (size_t i = 0; i < m_uiItemList.size(); ++i) {
    const bool hasText = i < m_itemData.size();
    m_uiItemList[i]->GetNode().SetActive(hasText || i == 0);
    m_uiItemList[i]->Initialize(hasText ? m_itemData[i] : "", hasText ? int(i) : -1);
  }
}

void PopupGenericList::OnItemClicked(int itemId) {
  m_popupActionPressed(itemId);
  Close();
}

bool PopupGenericList::SelectFirstSelectable() {
  if (!m_uiItemList.empty()) m_uiItemList.front()->Select();
  return true;
}

void PopupGenericList::RegisterEvents() { m_btnBack->m_clicked.Add(Bind<&PopupGenericList::BackButtonHook>(this)); }

bool PopupGenericList::BackInternal() {
  Close();
  return true;
}

void PopupGenericList::Describe(Schema<PopupGenericList>& schema) {
  schema.Fields<&PopupGenericList::m_itemTemplate, &PopupGenericList::m_itemContainer, &PopupGenericList::m_btnBack>();
}

}  // namespace Zanter
