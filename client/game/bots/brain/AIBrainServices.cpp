#include "client/game/bots/brain/AIBrainServices.h"

#include "base/utils/Utils.h"
#include "client/game/input/brain/BrainBase.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

NavMeshAgentWrapper& BrainServiceAINavigation::Agent() const {
  return m_OwnerBrain->PawnProto()->ProtoBB().m_NavAgentWrapper;
}

void BrainServiceAINavigation::OnShutdown() {
  m_PendingRequest.Reset();
  if (!m_ActiveRequest.IsValid()) return;
  Agent().NavAgent().ResetPath();
  m_ActiveRequest.Reset();
}

void BrainServiceAINavigation::OnPause() { Agent().SetForceStop(true); }

void BrainServiceAINavigation::OnResume() {
  Agent().SetForceStop(false);
  m_ShouldUpdate = true;
}

void BrainServiceMonkeyBehavior::PreUpdate(const BrainServiceContext& context) {
  ControlInputClass& command = context.m_InputToFill;
  const bool attacks = (m_TimeSinceLastAttack += context.m_DeltaTime) >= m_AttackInterval;
  if (attacks) m_TimeSinceLastAttack = 0;
  command.SetButtonPressed(ButtonType::Attack, attacks);

  const Node& body = m_OwnerBrain->PawnProto()->GetNode();
  command.m_CameraForward = (m_DestinationPosition - body.Position()).Normalized();
  command.m_CameraUp = body.Up();
  command.m_RawInput = Vec2::Up;
  command.m_MoveInput = Utils::CamRelativeStickDirection(command.m_RawInput, command.m_CameraForward,
                                                         Cross(command.m_CameraUp, command.m_CameraForward));
}

}  // namespace Zanter
