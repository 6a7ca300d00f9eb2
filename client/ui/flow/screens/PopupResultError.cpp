#include "client/ui/flow/screens/PopupResultError.h"

#include "base/settings/Settings.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/startup/boot/Boot.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/data/LocalizationKeys.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {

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
  if (GetWorld().Get<GameManager>()) IgnoreInputOfTheMatch();
}

void PopupResultError::RegisterEvents() {
  TopMostPopup::RegisterEvents();
  m_DismissButton->m_clicked.Add(Bind<&PopupResultError::DismissButton_OnClick>(this));
  m_QuitButton->m_clicked.Add(Bind(this, [] { Boot::Instance->RequestShutdown(); }));
}

/// Calls the action only once, because a second call could close a later error that the player hasn't read yet.
void PopupResultError::DismissButton_OnClick() {
  if (!Group::TakesInput(GetNode())) return;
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

}  // namespace Zanter
