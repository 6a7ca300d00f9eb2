#pragma once
#include "base/results/ZanterResult.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/ScreenMaps.h"
#include "client/ui/widgets/ZanterButton.h"

namespace Engine {
class Label;
}

// The popups of the menus. The ScreenManager has a function to show each of them.
namespace Zanter {

/// Base class of the popups above all layers. They show the mouse cursor, and react to the confirm button no matter
/// what is selected.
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

/// Popup with a title, a text and up to three buttons, which a template defines.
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

/// Shows an error with the details that support needs. Players who aren't signed in can quit the game here: closing the
/// popup signs them in again, which may cause the same error.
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

/// Lets the player choose one of several texts. If the list is empty, the popup shows one empty entry with index -1.
class PopupGenericList : public BaseScreen {
public:
  struct PopupGenericListData {
    std::string m_title;  // not displayed
    std::vector<std::string> m_itemData;
    Call<void(bool)> m_popupClosed;  // never called
    Call<void(int)> m_popupActionPressed;
  };

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override;
  static void Describe(Schema<PopupGenericList>& schema);

private:
  static constexpr size_t FewestSlots = 10;  // a longer list gets more slots and scrolls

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

/// Asks a question with two answers. All texts are ids of localized lines; -1 keeps the template's text.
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

/// Invites the player to a survey. The controls of its template call these functions.
class PopupSurvey : public BaseScreen {
public:
  void ClosePopup();
  /// Remembers that this player has seen the survey, so that it isn't shown again.
  void SaveSurveySeen();
  static void Describe(Schema<PopupSurvey>& schema);

private:
  bool BackInternal() override;
};

}  // namespace Zanter
