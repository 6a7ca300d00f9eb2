#include "client/game/bots/brain/BrainServiceAILookAt.h"

#include "base/logging/Logs.h"
#include "client/game/bots/tactics/AIUtilities.h"
#include "client/game/input/brain/BrainBase.h"
#include "shared/bots/data/AISettings.h"
#include "shared/bots/data/AITarget.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

// Targets

void BrainServiceAILookAt::BaseLookAtTarget::Initialize(Node& owner, Vec3 eyeLevelOffset, Vec3 chestLevelOffset) {
  m_OwnerTransform = &owner;
  m_EyeLevelOffset = eyeLevelOffset;
  m_ChestLevelOffset = chestLevelOffset;
}

void BrainServiceAILookAt::BaseLookAtTarget::LookAt(Vec3 position, const BrainServiceContext& context) const {
  context.m_InputToFill.m_CameraForward = (position - EyeLevelPosition()).Normalized();
}

void BrainServiceAILookAt::PawnLookAt::AcquireLookAt(const IAITarget& target) {
  m_RefCount = std::exchange(m_PawnTarget, &target) == &target ? m_RefCount + 1 : 1;
}

void BrainServiceAILookAt::PawnLookAt::ReleaseLookAt(const IAITarget& target) {
  if (m_PawnTarget == &target && --m_RefCount == 0) m_PawnTarget = nullptr;
}

void BrainServiceAILookAt::PawnLookAt::ClearAimingInfo() {
  m_TargetLeadOffset = m_OwnerSpaceOffset = {};
  m_SnapToGround = false;
}

Vec3 BrainServiceAILookAt::PawnLookAt::ComputeLookAtPos() const {
  const Vec3 aside = m_OwnerTransform->Rotation().Inverse() * m_OwnerSpaceOffset;
  return m_PawnTarget->GetPosition() + m_TargetLeadOffset + aside + (m_SnapToGround ? Vec3() : m_ChestLevelOffset);
}

// BrainServiceAILookAt

void BrainServiceAILookAt::OnInitialize() {
  const PawnProto& pawn = *m_OwnerBrain->PawnProto();
  const AIAwarenessSettings& awareness = *AIUtilities::AISettings()->m_AwarenessSettings;
  const Vec3 eyes = Vec3::Up * (awareness.m_EyeLevel * pawn.Height());
  const Vec3 chest = Vec3::Up * (awareness.m_ChestLevel * pawn.Height());
  m_OwnerBrain->NewInput().m_CameraOffset = eyes;
  m_OwnerBrain->NewInput().m_CameraUp = pawn.GetNode().Up();
  m_AbsolutePositionLookAt.Initialize(pawn.GetNode(), eyes, chest);
  m_PawnLookAt.Initialize(pawn.GetNode(), eyes, chest);
}

void BrainServiceAILookAt::Update(const BrainServiceContext& context) {
  if (m_AbsolutePositionLookAt.IsActive()) return m_AbsolutePositionLookAt.UpdateCamera(context);
  if (m_PawnLookAt.IsActive()) return m_PawnLookAt.UpdateCamera(context);
  const NavigationAgent& agent = m_OwnerBrain->PawnProto()->ProtoBB().m_NavAgentWrapper.NavAgent();
  context.m_InputToFill.m_BillboardTargetNetworkID = ControlInputClass::InvalidBillboardID;
  context.m_InputToFill.m_CameraForward = agent.DesiredVelocity().Normalized();
}

bool BrainServiceAILookAt::ExpectPawnTarget() const {
  if (m_PawnLookAt.IsActive()) return true;
  Logs::LogError(Logs::Cat::AI,
                 "[BrainServiceAILookAt] Trying to set a relative aim position without a pawn target, will skip");
  return false;
}

void BrainServiceAILookAt::ApplyLeadTargetAiming(Vec3 offset) {
  if (ExpectPawnTarget()) m_PawnLookAt.ApplyTargetLeadingOffset(offset);
}

void BrainServiceAILookAt::ApplyReticuleAimingOffset(Vec3 offset) {
  if (ExpectPawnTarget()) m_PawnLookAt.ApplyOwnerSpaceOffset(offset);
}

void BrainServiceAILookAt::SnapToGround(bool isGroundAiming) {
  if (ExpectPawnTarget()) m_PawnLookAt.m_SnapToGround = isGroundAiming;
}

void BrainServiceAILookAt::ClearAimingRequests() {
  m_PawnLookAt.ClearAimingInfo();
  m_AbsolutePositionLookAt.Clear();
}

}  // namespace Zanter
