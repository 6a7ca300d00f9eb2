#pragma once
#include "base/results/ZanterResult.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/ScreenMaps.h"
#include "client/ui/widgets/ZanterButton.h"

namespace Engine {
class Label;
}

// The popups of the menus. The screen manager has an operation to show each.
namespace Zanter {

/// Base of the popups that stand above all layers, free the cursor, and take the confirm button wherever the selection
/// is.
class TopMostPopup : public BaseScreen {
public:
  static constexpr int CanvasOrder = 200;
  bool SelectFirstSelectable() override { return ClearSelection(); }

protected:
  virtual void OnInputUISubmit() = 0;
  void SetupCanvas(Ref<Camera> uiCamera) override;
  void RegisterEvents() override;
  void UnregisterEvents() override;
};

struct PopupGenericData {
  Ref<PopupGenericTemplate> m_template;
  Call<void(bool)> m_popupClosed;
  Call<void()> m_popupActionPressed;
};

/// A title, a text and up to three buttons, from a template.
class PopupGeneric : public TopMostPopup {
public:
  struct PopupGenericButton {
    Ref<Node> m_panel;
    Ref<Label> m_buttonText;
    Ref<Image> m_buttonImage;
    static void Describe(Schema<PopupGenericButton>& schema);
  };

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void BtnConfirm_OnClick(bool value);
  void BtnAction_OnClick();
  static void Describe(Schema<PopupGeneric>& schema);

private:
  bool BackInternal() override;
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnInputUISubmit() override { BtnConfirm_OnClick(true); }
  void OnInputMenuX(int) { BtnAction_OnClick(); }

  Ref<Label> m_txtTitle, m_txtDescription;
  std::vector<PopupGenericButton> m_buttons;
  Ref<ZanterButton> m_btnAction, m_btnConfirm1, m_btnConfirm0;
  Call<void(bool)> m_popupConfirmed;
  Call<void()> m_popupActionPressed;
};

struct PopupResultErrorData {
  ZanterResult zanterResultError;
  Call<void()> popupClosed;
  std::string buildVersion;
};

/// Tells the player of an error, with what support would ask for. Who isn't signed in can quit here: dismissing an
/// error signs in again, which may bring the same one.
class PopupResultError : public TopMostPopup {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void DismissButton_OnClick();
  static void Describe(Schema<PopupResultError>& schema);

private:
  bool BackInternal() override;
  void RegisterEvents() override;
  void OnInputUISubmit() override { DismissButton_OnClick(); }

  Ref<Label> m_Description, m_SupportUrl, m_BuildVersion, m_ErrorType;
  Ref<ZanterButton> m_DismissButton, m_QuitButton;
  Call<void()> m_ClosePopupAction;
};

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

/// Lets the player choose one of several texts. An empty list shows one empty entry, whose number is -1.
class PopupGenericList : public BaseScreen {
public:
  struct PopupGenericListData {
    std::string m_title;  // isn't shown
    std::vector<std::string> m_itemData;
    Call<void(bool)> m_popupClosed;  // isn't called
    Call<void(int)> m_popupActionPressed;
  };

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override;
  static void Describe(Schema<PopupGenericList>& schema);

private:
  static constexpr size_t FewestSlots = 10;  // a longer list gets more, and scrolls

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
  Call<void(int)> m_popupActionPressed;
};

/// A question with two answers, all of them lines. A line of -1 leaves what the template says.
class PopupModalConfirmation : public BaseScreen {
public:
  struct PopupModalConfirmationData {
    int32_t m_TitleTevraId, m_ContentTevraId;
    int32_t m_DeclineTevraId;
    Call<void()> m_DeclineEvent;
    int32_t m_AcceptTevraId;
    Call<void()> m_AcceptEvent;
  };

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void OnAccept() { Answer(m_AcceptEvent); }
  void OnDecline() { Answer(m_DeclineEvent); }
  static void Describe(Schema<PopupModalConfirmation>& schema);

private:
  bool BackInternal() override;
  static void SetCaption(int32_t stringId, Label& text);
  void Answer(const Call<void()>& answer);

  Ref<Label> m_Title, m_Content, m_AcceptCaption, m_DeclineCaption;
  Ref<Button> m_AcceptButton, m_DeclineButton, m_CloseButton;
  Call<void()> m_DeclineEvent, m_AcceptEvent;
};

/// Invites the player to a survey. Its template's controls call these.
class PopupSurvey : public BaseScreen {
public:
  void ClosePopup();
  /// It won't be shown to this player again.
  void SaveSurveySeen();
  static void Describe(Schema<PopupSurvey>& schema);

private:
  bool BackInternal() override;
};

}  // namespace Zanter
