#include "client/ui/flow/screens/PopupGeneric.h"

#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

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

void PopupGeneric::OnInputMenuX(int action) {
  if (action == InputActionIds::MenuB && !IsClosing()) PlayBackSound();
  BtnAction_OnClick();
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

}  // namespace Zanter
