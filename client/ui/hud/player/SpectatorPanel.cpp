#include "client/ui/hud/player/SpectatorPanel.h"

#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/input/brain/BrainDroneClient.h"
#include "client/game/match/root/GameManager.h"
#include "engine/input/Input.h"
#include "engine/world/World.h"
#include "shared/pawn/core/PawnNetworkComponent.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void SpectatorPanel::OnUpdate(float) {
  m_stick->SetActive(GetInput().m_pointers.IsTouchInUse());
  const Ref<GameManager> match = GetWorld().Get<GameManager>();
  const Ref<PawnNetworkComponent> drone = match ? match->ControlledPawn() : nullptr;
  const auto* brain = drone ? dynamic_cast<const BrainDroneClient*>(drone->Brain()) : nullptr;
  ShowFollowed(brain ? brain->FollowedPlayer() : nullptr);
}

void SpectatorPanel::ShowFollowed(const PawnProto* player) {
  m_caption->SetActive(!player);
  m_followed->GetNode().SetActive(player != nullptr);
  for (const Ref<Node>& button : m_followButtons) button->SetActive(player != nullptr);
  if (!player) return;
  ShowName(*m_followed, player->GetName());
  m_followed->m_tint = CustomizationUtilities::RetrieveTeamColor(player->GetTeamId());
}

void SpectatorPanel::Describe(Schema<SpectatorPanel>& schema) {
  using T = SpectatorPanel;
  schema.Fields<&T::m_stick, &T::m_caption, &T::m_followed, &T::m_followButtons>();
}

}  // namespace Zanter
