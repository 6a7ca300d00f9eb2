#include "client/game/match/spawning/SpawnDoor.h"

#include "base/events/GameplayEvents.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/match/modes/GameModeUtils.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/object/Node.h"
#include "engine/physics/CharacterController.h"
#include "engine/render/Drawable.h"
#include "engine/type/Schema.h"

namespace Zanter {

using Hub = EventsContainer::Gameplay;

void SpawnDoor::Describe(Schema<SpawnDoor>& schema) {
  using T = SpawnDoor;
  schema.Fields<&T::m_TeamId, &T::m_OnMatchStart, &T::m_Renderers, &T::m_RenderersWithSecondaryColor>();
  schema.Optional<&T::m_SoundSet>();
}

void SpawnDoor::OnAwake(ZanterBehaviourRegister& rbr) {
  BaseMapIngredient::OnAwake(rbr);
  m_Collider = GetNode().Find<Collider>();
  m_Emitter = GetNode().Find<SoundEmitter>();
  Hub::WarmupStarted.Subscribe<&SpawnDoor::OnWarmupStarted>(this);
  Hub::MatchStarted.Subscribe<&SpawnDoor::OnMatchStarted>(this);
}

void SpawnDoor::OnDestroying() {
  Hub::WarmupStarted.Unsubscribe<&SpawnDoor::OnWarmupStarted>(this);
  Hub::MatchStarted.Unsubscribe<&SpawnDoor::OnMatchStarted>(this);
  BaseMapIngredient::OnDestroying();
}

void SpawnDoor::Activate() {
  BaseMapIngredient::Activate();
  GetNode().SetActive(true);
  OnWarmupStarted();
}

void SpawnDoor::Deactivate() {
  BaseMapIngredient::Deactivate();
  GetNode().SetActive(false);
  if (m_Emitter) m_Emitter->StopAll();
}

void SpawnDoor::OnWarmupStarted() {
  ShowTeamColors();
  if (m_SoundSet && m_Emitter) m_SoundSet->m_DoorIdle.Play(m_Emitter);
}

void SpawnDoor::OnMatchStarted() {
  LetTeamPass();
  m_OnMatchStart.Raise();
  if (m_SoundSet && m_Emitter && GameModeUtils::GetLocalTeamID() == m_TeamId)
    m_SoundSet->m_DoorUnlocked.Play(m_Emitter);
}

void SpawnDoor::ShowTeamColors() {
  const auto show = [this](const std::vector<Ref<Drawable>>& renderers, bool secondary) {
    const Colour colour = CustomizationUtilities::RetrieveTeamColor(m_TeamId, secondary);
    for (const Ref<Drawable>& renderer : renderers) {
      if (renderer) renderer->SetValue("colour", colour);
    }
  };
  show(m_Renderers, false);
  show(m_RenderersWithSecondaryColor, true);
}

void SpawnDoor::LetTeamPass() {
  if (!m_Collider) {
    return Logs::LogWarning(
        Logs::Cat::GAMEPLAY,
        "No colliders set for SpawnDoor {0}. Make sure to assign a collider on the spawn door object.",
        GetNode().Name());
  }
  const Ref<GameManager> match = Main::Instance->GameManager();
  if (!match) return;
  for (const Ref<ProtoNetworkComponent>& pawn : match->AllPlayersList()) {
    const PawnProto* proto = pawn ? pawn->PawnProto() : nullptr;
    if (proto && proto->GetTeamId() == m_TeamId) proto->CharacterController().Ignore(m_Collider);
  }
}

}  // namespace Zanter
