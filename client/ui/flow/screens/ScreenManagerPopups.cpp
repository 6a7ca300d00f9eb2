// The functions of the screen manager that open popups.
#include "client/game/startup/boot/Boot.h"
#include "client/ui/flow/screens/PopupGeneric.h"
#include "client/ui/flow/screens/PopupGenericList.h"
#include "client/ui/flow/screens/PopupModalConfirmation.h"
#include "client/ui/flow/screens/PopupResultError.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/world/World.h"
#include "shared/match/effects/ScreenEffects.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void ScreenManager::ShowPopupGeneric(PopupType popupType) {
  ShowPopupGeneric(PopupTypeMap::GetValue(*GetWorld().Get<Content>(), popupType));
}

void ScreenManager::ShowPopupGeneric(Ref<PopupGenericTemplate> popupTemplate, Callback<void(bool)> onPopupClose,
                                     Callback<void()> onPopupActionPressed) {
  if (popupTemplate)
    OpenScreen(ScreenType::Generic, PopupGenericData{popupTemplate, onPopupClose, onPopupActionPressed});
}

void ScreenManager::ShowPopupDynamic(Ref<PopupGenericTemplate> basePopupTemplate, std::string title,
                                     std::string message) {
  if (!basePopupTemplate) return;
  basePopupTemplate->m_title = std::move(title);
  basePopupTemplate->m_description = std::move(message);
  basePopupTemplate->m_titleTevraId = basePopupTemplate->m_descriptionTevraId = -1;
  ShowPopupGeneric(basePopupTemplate);
}

void ScreenManager::ShowPopupDynamicDefaultTemplate(std::string title, std::string message) {
  ShowPopupDynamic(PopupTypeMap::GetValue(*GetWorld().Get<Content>(), PopupType::DynamicPopup), std::move(title),
                   std::move(message));
}

void ScreenManager::ShowPopupGenericList(std::vector<std::string> dataList, std::string title,
                                         Callback<void(bool)> onPopupClose, Callback<void(int)> onPopupActionPressed) {
  OpenScreen(ScreenType::PopupGenericList, PopupGenericList::PopupGenericListData{std::move(title), std::move(dataList),
                                                                                  onPopupClose, onPopupActionPressed});
}

void ScreenManager::ShowModalConfirmation(int32_t titleTevraId, int32_t contentTevraId, int32_t acceptTevraId,
                                          int32_t declineTevraId, Callback<void()> onAcceptButton,
                                          Callback<void()> onCancelButton) {
  if (IsScreenOpen(ScreenType::PopupModalConfirmation)) {
    return Logs::LogError(Logs::Cat::UI,
                          "A modal confirmation dialog is already being shown on screen. This modal confirmation "
                          "dialog won't be shown");
  }
  OpenScreen(ScreenType::PopupModalConfirmation,
             PopupModalConfirmation::PopupModalConfirmationData{titleTevraId, contentTevraId, declineTevraId,
                                                                onCancelButton, acceptTevraId, onAcceptButton});
}

void ScreenManager::ShowPopupZanterResultError(const ZanterResult& result, Callback<void()> onPopupClose) {
  const std::string version = Boot::Instance ? Boot::Instance->VersionStampData().BuildVersion() : "";
  OpenScreen(ScreenType::ZanterResultError, PopupResultErrorData{result, onPopupClose, version});
}

void ScreenManager::OnPopupEvent(const PopupGameModeEffect* effect) {
  if (effect->m_Type == GameplayPopupType::Modal) {
    for (const ScreenType menu : {ScreenType::Control, ScreenType::Options}) {  // these screens would cover the popup
      if (IsScreenOpen(menu)) CloseScreen(menu);
    }
    return OpenScreen(ScreenType::PopupModal, effect);
  }
  if (effect->m_Type == GameplayPopupType::Objective) return OpenScreen(ScreenType::PopupObjective, effect);
  Logs::LogError(Logs::Cat::UI,
                 "Cannot open PopupType {0} - PopupGameModeEffect type wasn't set in data or is unsupported from "
                 "ScreenManager",
                 effect->m_Type);
}

void ScreenManager::OnAnimatedPopupEvent(const AnimatedPopupGameModeEffect* effect) {
  OpenScreen(ScreenType::PopupAnimatedOverlay, effect);
}

}  // namespace Zanter
