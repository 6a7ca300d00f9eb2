#pragma once
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/widgets/ZanterButton.h"

namespace Engine {
class Label;
}

namespace Zanter {

/// One entry of the list popup.
class UiPopupGenericListItem : public UIBehaviour {
public:
  void Initialize(std::string_view itemName, int id);
  void Select();
  Ref<Widget> Selectable() const { return m_selectable; }
  void BtnItem_OnClick() { ItemClicked.Raise(m_id); }
  Event<int> ItemClicked;
  static void Describe(Schema<UiPopupGenericListItem>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  Ref<Widget> m_selectable;
  std::vector<Ref<Label>> m_itemName;
  Ref<Button> m_btnItem;
  int m_id = -1;
};

/// Lets the player choose one of several texts. If the list is empty, the popup shows one empty entry with index -1.
class PopupGenericList : public BaseScreen {
public:
  struct PopupGenericListData {
    std::string m_title;  // not displayed
    std::vector<std::string> m_itemData;
    Callback<void(bool)> m_popupClosed;  // never called
    Callback<void(int)> m_popupActionPressed;
  };

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override;
  static void Describe(Schema<PopupGenericList>& schema);

private:
  static constexpr size_t MinSlots = 10;  // a longer list gets more slots and scrolls

  bool BackInternal() override;
  void RegisterEvents() override;
  void CreateDisplay();
  void UpdateDisplay();
  void OnItemClicked(int itemId);
  void BackButtonHook() { Back(); }

  Ref<UiPopupGenericListItem> m_itemTemplate;
  Ref<Node> m_itemContainer;
  Ref<ZanterButton> m_btnBack;
  std::vector<Ref<UiPopupGenericListItem>> m_uiItemList;
  std::vector<std::string> m_itemData;
  Callback<void(int)> m_popupActionPressed;
};

}  // namespace Zanter
