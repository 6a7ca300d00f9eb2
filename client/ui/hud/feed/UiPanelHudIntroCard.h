#pragma once
#include "client/game/match/legacy/PlayerInfo.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/drawing/Image.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Zanter {

/// Card above a player's head while they enter the arena.
class UiPanelHudIntroCard : public UIBehaviour, public IIntroCard {
public:
  /// The avatar is loaded later, and only if the profile id isn't empty.
  void Initialize(std::string_view playerName, int32_t nbFans, std::string_view profileId) override;
  static void Describe(Schema<UiPanelHudIntroCard>& schema);

private:
  Ref<Label> m_txtPlayerName;
  Ref<LocalizedUIText> m_txtFans;
  Ref<Image> m_imgAvatar;
};

}  // namespace Zanter
