/*
 * Passes the game loop's calls on to the brain, if there is one, and then to the pawn, and holds
 * them all back during suspension.
 */
#include "client/pawn/core/PawnNetworkComponent.h"

#include "client/pawn/core/PawnBase.h"
#include "client/startup/logging/Logs.h"

namespace Zanter {

void PawnNetworkComponent::OnUpdate(float deltaTime) {
  if (Suspended()) return;
  if (m_Brain) m_Brain->OnUpdate(deltaTime);
  Pawn()->OnUpdateInterface(deltaTime);
}

void PawnNetworkComponent::OnLateUpdate(float deltaTime) {
  // The brain has no part in late updates.
  if (!Suspended()) Pawn()->OnLateUpdateInterface(deltaTime);
}

void PawnNetworkComponent::OnCommandTick(const GameTime& commandTime) {
  if (Suspended()) return;
  if (m_Brain) m_Brain->OnCommandTick(commandTime);
  Pawn()->OnCommandTickInterface(commandTime);
}

void PawnNetworkComponent::OnDestroying() {
  if (!m_Brain) return;
  // Reads the name from the pawn, so the pawn must still exist here whenever there is a brain.
  Logs::LogWarning(Logs::Cat::GS, "Destroying Brain on [{0}]", Pawn()->GetName());
  m_Brain.reset();
}

}  // namespace Zanter
