#include "shared/pawn/core/PawnNetworkComponent.h"

#include "base/logging/Logs.h"
#include "shared/pawn/core/PawnBase.h"

namespace Zanter {

void PawnNetworkComponent::OnUpdate(float deltaTime) {
  if (Suspended()) return;
  if (m_Brain) m_Brain->OnUpdate(deltaTime);
  Pawn()->OnUpdateInterface(deltaTime);
}

void PawnNetworkComponent::OnLateUpdate(float deltaTime) {
  if (!Suspended()) Pawn()->OnLateUpdateInterface(deltaTime);
}

void PawnNetworkComponent::OnCommandTick(const GameTime& commandTime) {
  if (Suspended()) return;
  if (m_Brain) m_Brain->OnCommandTick(commandTime);
  Pawn()->OnCommandTickInterface(commandTime);
}

void PawnNetworkComponent::OnDestroying() {
  if (!m_Brain) return;
  Logs::LogWarning(Logs::Cat::GS, "Destroying Brain on [{0}]", Pawn()->GetName());
  m_Brain.reset();
}

}  // namespace Zanter
