/*
 * Opens a door for its own team when the match starts. The collider isn't disabled; instead, the
 * character controller of each pawn in the team is told to ignore it, so the door still blocks the
 * others. OnAwake finds the collider and subscribes to the event that triggers this.
 */
#include "shared/match/spawning/SpawnDoor.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "engine/object/Node.h"
#include "engine/physics/CharacterController.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void SpawnDoor::Describe(Schema<SpawnDoor>& schema) {
  schema.Fields<&SpawnDoor::m_TeamId, &SpawnDoor::m_OnMatchStart>();
}

void SpawnDoor::OnAwake(ZanterBehaviourRegister& rbr) {
  BaseMapIngredient::OnAwake(rbr);
  m_Collider = GetNode().Find<Collider>();
  Listen<&SpawnDoor::OnMatchStarted>(EventsContainer::Gameplay::MatchStarted);
}

void SpawnDoor::OnSwitched(bool isActivated) { GetNode().SetActive(isActivated); }

void SpawnDoor::OnMatchStarted() {
  // The team can pass before the listeners of m_OnMatchStart run. They are called even if no
  // collider was found.
  LetTeamPass();
  m_OnMatchStart.Raise();
}

void SpawnDoor::LetTeamPass() {
  if (!m_Collider) {
    return Logs::LogWarning(
        Logs::Cat::GAMEPLAY,
        "No colliders set for SpawnDoor {0}. Make sure to assign a collider on the spawn door object.",
        GetNode().Name());
  }
  const auto* match = GetWorld().Get<ISimulationWorld>();
  if (!match) return;
  // Covers the pawns that are in the match at this moment.
  for (const PawnProto* pawn : match->Pawns()) {
    if (pawn->GetTeamId() == m_TeamId) pawn->CharacterController().Ignore(m_Collider);
  }
}

}  // namespace Zanter
