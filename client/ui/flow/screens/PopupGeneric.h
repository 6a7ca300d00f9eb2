#pragma once
#include "client/ui/flow/screens/ScreenMaps.h"
#include "client/ui/flow/screens/TopMostPopup.h"
#include "client/ui/widgets/ZanterButton.h"

namespace Engine {
class Label;
}

namespace Zanter {

/// The back input counts as the third button. If it is released before the popup has disappeared, it also declines.
struct PopupGenericData {
  Ref<PopupGenericTemplate> m_template;
  Callback<void(bool)> m_popupClosed;     // receives true if the player confirmed, false if they declined
  Callback<void()> m_popupActionPressed;  // called if the player pressed the additional third button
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
  void OnInputMenuX(int action);

  Ref<Label> m_txtTitle, m_txtDescription;
  std::vector<PopupGenericButton> m_buttons;
  Ref<ZanterButton> m_btnAction, m_btnConfirm1, m_btnConfirm0;
  Callback<void(bool)> m_popupConfirmed;
  Callback<void()> m_popupActionPressed;
};

}  // namespace Zanter
