#pragma once
#include "base/results/ZanterResult.h"
#include "client/ui/flow/screens/TopMostPopup.h"
#include "client/ui/widgets/ZanterButton.h"

namespace Engine {
class Label;
}

namespace Zanter {

struct PopupResultErrorData {
  ZanterResult zanterResultError;
  Callback<void()> popupClosed;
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
  Callback<void()> m_ClosePopupAction;
};

}  // namespace Zanter
