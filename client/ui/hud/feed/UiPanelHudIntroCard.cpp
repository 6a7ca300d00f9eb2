#include "client/ui/hud/feed/UiPanelHudIntroCard.h"

#include "client/game/ui_toolkit/graphics/WebPictures.h"
#include "client/ui/hud/root/UIHUDWidget.h"

namespace Zanter {

void UiPanelHudIntroCard::Describe(Schema<UiPanelHudIntroCard>& schema) {
  using T = UiPanelHudIntroCard;
  schema.Fields<&T::m_txtPlayerName, &T::m_txtFans, &T::m_imgAvatar>();
}

void UiPanelHudIntroCard::Initialize(std::string_view playerName, int32_t nbFans, std::string_view profileId) {
  constexpr int32_t FansLine = 815;
  ShowName(*m_txtPlayerName, playerName);
  m_txtFans->UpdateLocalization(FansLine, std::to_string(nbFans));
  Run(DownloadAndApplyImage(AvatarUrlOf(profileId), m_imgAvatar));
}

}  // namespace Zanter
