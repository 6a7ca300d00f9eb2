#include "client/ui/flow/screens/Popups.h"

#include "base/settings/Settings.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/canvas/events/Selection.h"
#include "engine/canvas/text/Label.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/LocalizationKeys.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {

// TopMostPopup

void TopMostPopup::SetupCanvas(Ref<Camera> uiCamera) {
  BaseScreen::SetupCanvas(uiCamera);
  GetNode().Find<Canvas>(In::Children)->m_order = CanvasOrder;
}

void TopMostPopup::RegisterEvents() {
  ScreenManager::Get()->EnableMouse(true);
  GetInput().WhenPressed(InputActionIds::MenuA).Add(Bind(this, [this](int) {
    // If a button of the popup is selected, the confirm input presses that button instead. Otherwise, confirming "No"
    // would mean yes.
    const Ref<Node>& selected = GetSelection().Get();
    if (!selected || !selected->IsWithin(GetNode())) OnInputUISubmit();
  }));
}

void TopMostPopup::UnregisterEvents() { GetInput().WhenPressed(InputActionIds::MenuA).RemoveAllOf(this); }

// PopupGeneric

void PopupGeneric::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  const auto& data = std::any_cast<const PopupGenericData&>(info);
  const PopupGenericTemplate& texts = *data.m_template;
  m_txtTitle->SetText(PopupText(texts.m_title, texts.m_titleTevraId));
  m_txtDescription->SetText(PopupText(texts.m_description, texts.m_descriptionTevraId));
  for (size_t i = 0; i < m_buttons.size(); ++i) {
    const PopupGenericButton& slot = m_buttons[i];
    slot.m_panel->SetActive(i < texts.m_buttons.size());
    if (i >= texts.m_buttons.size()) continue;
    const PopupGenericButtonData& button = texts.m_buttons[i];
    slot.m_buttonText->SetText(PopupText(button.m_text, button.m_textTevraId));
    slot.m_buttonImage->m_sprite = button.m_icon;
    slot.m_buttonImage->GetNode().SetActive(bool(button.m_icon));
  }
  m_popupConfirmed = data.m_popupClosed;
  m_popupActionPressed = data.m_popupActionPressed;
}

void PopupGeneric::RegisterEvents() {
  TopMostPopup::RegisterEvents();
  for (const int action : {InputActionIds::MenuX, InputActionIds::MenuB}) {
    GetInput().WhenPressed(action).Add(Bind<&PopupGeneric::OnInputMenuX>(this));
  }
  m_btnAction->m_clicked.Add(Bind<&PopupGeneric::BtnAction_OnClick>(this));
  m_btnConfirm1->m_clicked.Add(Bind(this, [this] { BtnConfirm_OnClick(true); }));
  m_btnConfirm0->m_clicked.Add(Bind(this, [this] { BtnConfirm_OnClick(false); }));
}

void PopupGeneric::UnregisterEvents() {
  TopMostPopup::UnregisterEvents();
  for (const int action : {InputActionIds::MenuX, InputActionIds::MenuB})
    GetInput().WhenPressed(action).RemoveAllOf(this);
}

void PopupGeneric::BtnConfirm_OnClick(bool value) {
  Close();
  m_popupConfirmed(value);
}

void PopupGeneric::BtnAction_OnClick() {
  Close();
  m_popupActionPressed();
}

bool PopupGeneric::BackInternal() {
  BtnConfirm_OnClick(false);
  return true;
}

void PopupGeneric::PopupGenericButton::Describe(Schema<PopupGenericButton>& schema) {
  using T = PopupGenericButton;
  schema.Fields<&T::m_panel, &T::m_buttonText, &T::m_buttonImage>();
}

void PopupGeneric::Describe(Schema<PopupGeneric>& schema) {
  using T = PopupGeneric;
  schema.Fields<&T::m_txtTitle, &T::m_txtDescription, &T::m_buttons, &T::m_btnAction, &T::m_btnConfirm1,
                &T::m_btnConfirm0>();
}

// PopupResultError

void PopupResultError::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  const auto& data = std::any_cast<const PopupResultErrorData&>(info);
  const ZanterResult& result = data.zanterResultError;
  if (result.TevraId() == LocalizationDB::InvalidID) {
    result.LogError(Logs::Cat::SYSTEM,
                    "This error code appears in a popup error window but has no tevraId associated to it.");
  }
  m_Description->SetText(Format("{0} [{1}]", LocalizationDB::Localize(result.TevraId()), int32_t(result.ResultCode())));
  m_BuildVersion->SetText(Format("Build {0}", data.buildVersion));
  m_ErrorType->SetText(std::to_string(result.Id()));
  m_ClosePopupAction = data.popupClosed;
  m_QuitButton->GetNode().SetActive(OnlineManager::Current() &&
                                    !OnlineManager::Current()->IsRunningAuthenticated(false));

  const std::string supportUrl = Settings::Online::SupportUrl.Value();
  m_SupportUrl->GetNode().SetActive(!supportUrl.empty());
  m_SupportUrl->SetText(LocalizationDB::LocalizeFormat(LocalizationKeys::TEVRA_SUPPORTURL_ID, supportUrl));
}

void PopupResultError::RegisterEvents() {
  TopMostPopup::RegisterEvents();
  m_DismissButton->m_clicked.Add(Bind<&PopupResultError::DismissButton_OnClick>(this));
  m_QuitButton->m_clicked.Add(Bind(this, [] { Boot::Instance->RequestShutdown(); }));
}

/// Calls the action only once, because a second call could close a later error that the player hasn't read yet.
void PopupResultError::DismissButton_OnClick() {
  std::exchange(m_ClosePopupAction, {})();
  if (!IsClosing()) Close();
}

bool PopupResultError::BackInternal() {
  DismissButton_OnClick();
  return true;
}

void PopupResultError::Describe(Schema<PopupResultError>& schema) {
  using T = PopupResultError;
  schema.Fields<&T::m_Description, &T::m_SupportUrl, &T::m_BuildVersion, &T::m_ErrorType, &T::m_DismissButton,
                &T::m_QuitButton>();
}

// PopupGenericList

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
  while (m_uiItemList.size() < std::max(FewestSlots, m_itemData.size())) {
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

// PopupModalConfirmation

void PopupModalConfirmation::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  const auto& data = std::any_cast<const PopupModalConfirmationData&>(info);
  SetCaption(data.m_TitleTevraId, *m_Title);
  SetCaption(data.m_ContentTevraId, *m_Content);
  SetCaption(data.m_DeclineTevraId, *m_DeclineCaption);
  SetCaption(data.m_AcceptTevraId, *m_AcceptCaption);
  m_DeclineEvent = data.m_DeclineEvent;
  m_AcceptEvent = data.m_AcceptEvent;
  m_AcceptButton->m_clicked.Add(Bind<&PopupModalConfirmation::OnAccept>(this));
  m_DeclineButton->m_clicked.Add(Bind<&PopupModalConfirmation::OnDecline>(this));
  if (m_CloseButton) m_CloseButton->m_clicked.Add(Bind<&PopupModalConfirmation::OnDecline>(this));
}

void PopupModalConfirmation::SetCaption(int32_t stringId, Label& text) {
  text.SetText(PopupText(text.Text(), stringId));
}

void PopupModalConfirmation::Answer(const Call<void()>& answer) {
  if (IsClosing()) return;
  Close();
  answer();
}

bool PopupModalConfirmation::BackInternal() {
  OnDecline();
  return true;
}

void PopupModalConfirmation::Describe(Schema<PopupModalConfirmation>& schema) {
  using T = PopupModalConfirmation;
  schema.Fields<&T::m_Title, &T::m_Content, &T::m_AcceptCaption, &T::m_DeclineCaption, &T::m_AcceptButton,
                &T::m_DeclineButton>();
  schema.Optional<&T::m_CloseButton>();
}

// PopupSurvey

void PopupSurvey::ClosePopup() {
  if (ScreenManager::Get()->IsScreenOpen(ScreenType::Survey)) Close();
}

void PopupSurvey::SaveSurveySeen() {
  PlayerSlotModule* slots = Main::OnlineManager() ? Main::OnlineManager()->PlayerSlotModule() : nullptr;
  if (!slots) return;
  slots->Preferences().m_CanShowSurveyAgain = false;
  slots->Save(SlotName::Preferences);
}

bool PopupSurvey::BackInternal() {
  ClosePopup();
  return true;
}

void PopupSurvey::Describe(Schema<PopupSurvey>& schema) {
  schema.Calls<&PopupSurvey::ClosePopup, &PopupSurvey::SaveSurveySeen>();
}

}  // namespace Zanter
