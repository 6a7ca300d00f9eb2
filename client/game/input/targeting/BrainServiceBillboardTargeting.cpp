#include "client/game/input/targeting/BrainServiceBillboardTargeting.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "client/game/input/brain/BrainBase.h"
#include "client/game/input/brain/BrainServicePadControls.h"
#include "client/game/input/targeting/BrainServiceLocalAwareness.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/show/CameraDirector.h"
#include "engine/log/ProfileScope.h"
#include "engine/render/Camera.h"
#include "shared/input/BillboardTargetingSettings.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

#include <algorithm>
#include <limits>

namespace Zanter {

void BrainServiceBillboardTargeting::OnInitialize() {
  const auto report = [](std::string_view problem) {
    Logs::LogError(Logs::Cat::GAMEPLAY, "Error in BrainServiceBillboard, {0}", problem);
  };
  m_PlayerCamera = CameraDirector::InGameCamera();
  if (!m_PlayerCamera) report("can't find camera object!");
  m_BillboardTargetingSettings = m_OwnerBrain->PawnProto()->Settings().m_BillboardTargetingSettings;
  if (!m_BillboardTargetingSettings) report("you did not set a billboard targeting settings in your PawnProto!");
  m_LocalAwarenessService =
      dynamic_cast<BrainServiceLocalAwareness*>(m_OwnerBrain->GetService(BrainServiceID::LocalAwareness));
  if (!m_LocalAwarenessService) report("the LocalAwarenessService is not available.");

  using T = BrainServiceBillboardTargeting;
  m_hub.Add<&T::OnNewTargetLockInput>(TargetLockTouchEvents::OnNewInputEvent, this);
  m_hub.Add<&T::OnLockTargetChange>(EventsContainer::Gameplay::TargetLocked, this);
  m_hub.Add<&T::OnNewTargetLockInput>(BrainServicePadControls::OnTargetInputEvent, this);
  m_Cursor = {};
  if (m_LocalAwarenessService) m_BillboardsList.reserve(m_LocalAwarenessService->ObservedCount());
}

Vec2 BrainServiceBillboardTargeting::ReticuleDimensions() const {
  return m_BillboardTargetingSettings ? m_BillboardTargetingSettings->m_ReticuleDimension : Vec2();
}

// Called in each frame

void BrainServiceBillboardTargeting::PreUpdate(const BrainServiceContext& context) {
  const ProfileScope scope("BrainServiceBillboardTargeting.PreUpdate");
  ControlInputClass& command = context.m_InputToFill;
  BuildBillboards();
  const int32_t index = FindClosestTargetBillboardIndex();
  const BillboardGroup* target = index < 0 ? nullptr : &m_BillboardsList[size_t(index)];
  m_TargetNetworkID = target ? target->MainZoneBillboard().NetworkID() : NoTarget;
  command.m_BillboardTargetNetworkID = m_TargetNetworkID;
  ComputeAdhesionSpeedDir(target, command);
  UpdateLockTargetNetworkID(command);
  UpdateLockTargetAvaliability();
}

/// Without camera, settings or awareness, the list stays empty and the command neutral.
void BrainServiceBillboardTargeting::BuildBillboards() {
  m_BillboardsList.clear();
  if (!m_PlayerCamera || !m_BillboardTargetingSettings || !m_LocalAwarenessService) return;
  const BillboardTargetingSettings& settings = *m_BillboardTargetingSettings;
  const View view = m_PlayerCamera->GetView();
  for (const PawnProto* enemy : m_LocalAwarenessService->DetectedEnemyPawns()) {
    if (enemy->IsDeadOrSuspended()) continue;  // dead enemies remain detected for a while
    const Vec3 position = enemy->GetNode().Position() + settings.m_TargetOffset;
    Vec3 target = view.ToViewport(position);
    if (target.z < 0) continue;
    // The depth would grow as the view turns to an enemy at the side, and release the lock that has turned it.
    target.z = Distance(m_PlayerCamera->GetNode().Position(), position);
    m_BillboardsList.emplace_back(settings, enemy->NetworkID(), target, m_Cursor);
  }
}

/// With the lock button, the enemy closest to the centre of the screen is selected, otherwise the one closest to the
/// camera.
int32_t BrainServiceBillboardTargeting::FindClosestTargetBillboardIndex() const {
  int32_t closest = -1;  // no enemy
  float smallest = std::numeric_limits<float>::max();
  for (size_t i = 0; i < m_BillboardsList.size(); ++i) {
    const Billboard& billboard = m_BillboardsList[i].ChooseBillboard(m_Cursor.m_Mode);
    const bool isAuto = m_Cursor.m_Mode == BillboardTargetingMode::AutoTargeting;
    const float distance = isAuto ? billboard.SqrDistanceToCursor() : billboard.WorldDistance();
    if (billboard.IsSelectedByCursor() && distance < smallest) {
      smallest = distance;
      closest = int32_t(i);
    }
  }
  return closest;
}

void BrainServiceBillboardTargeting::ComputeAdhesionSpeedDir(const BillboardGroup* target,
                                                             ControlInputClass& command) const {
  command.m_CamAdhesionDir = {};
  command.m_CamInAdhesionHardZone = target && target->HardZoneBillboard().IsSelectedByCursor();
  command.m_CamInAdhesionLevelMultiplier = 1;
  if (!target || !(command.m_CamInAdhesionHardZone || target->SoftZoneBillboard().IsSelectedByCursor())) return;

  const Billboard& main = target->MainZoneBillboard();
  command.m_CamAdhesionDir = main.GetCenteredPosition() - BillboardCursor::ScreenCentre;
  const Curve& strength = m_BillboardTargetingSettings->m_AdherenceMultiplierOverDistanceCurve;
  if (strength.Keys().empty()) return;
  command.m_CamInAdhesionLevelMultiplier =
      strength.At(InverseLerp(0, m_BillboardTargetingSettings->m_MaxDistanceForScaling, main.WorldDistance()));
}

bool BrainServiceBillboardTargeting::IsInLockRange(const BillboardGroup& group) const {
  return group.LockTargetBillboard().WorldDistance() < m_BillboardTargetingSettings->m_MaxDistanceToLockTarget;
}

void BrainServiceBillboardTargeting::UpdateLockTargetNetworkID(ControlInputClass& command) {
  const auto keepsLock = [this](const BillboardGroup& group) {
    return group.LockTargetBillboard().NetworkID() == m_LockTargetNetworkID && IsInLockRange(group);
  };
  if (std::exchange(m_Cursor, {}).m_Mode == BillboardTargetingMode::NormalTargeting) {
    if (std::ranges::none_of(m_BillboardsList, keepsLock)) {
      m_LockTargetNetworkID = NoTarget;
      m_IsLocked = false;
    }
  } else if (m_TargetNetworkID != NoTarget) {
    m_LockTargetNetworkID = m_TargetNetworkID;
    m_IsLocked = true;
  } else if (!m_IsLocked) {
    EventsContainer::Gameplay::FireTargetLocked(NoTarget, false);  // so that the next press of the button locks again
  }
  command.m_CamTargetLocked = m_IsLocked;
  command.m_BillboardLockTargetNetworkID = m_LockTargetNetworkID;
}

void BrainServiceBillboardTargeting::UpdateLockTargetAvaliability() {
  const bool isAvailable =
      std::ranges::any_of(m_BillboardsList, [this](const BillboardGroup& group) { return IsInLockRange(group); });
  if (std::exchange(m_isTargetAvailable, isAvailable) != isAvailable)
    EventsContainer::Gameplay::FireLockTargetAvailable(isAvailable);
}

// Input events

void BrainServiceBillboardTargeting::OnNewTargetLockInput(LockTargetInput input, Vec2 screenPosition) {
  if (!m_PlayerCamera) m_PlayerCamera = CameraDirector::InGameCamera();
  if (input == LockTargetInput::ButtonPressed) {
    m_Cursor = {.m_Mode = BillboardTargetingMode::AutoTargeting};
    PawnProto& pawn = *m_OwnerBrain->PawnProto();
    m_ButtonPressedStartTick = pawn.World().CommandTime().m_tick;
    pawn.ProtoBB().m_ProtoNetwork->GameplayTelemetry().Add(GameplayTelemetryType::Lock);
  } else if (input == LockTargetInput::ButtonUnPressed) {
    ResetLockTarget(NoTarget);
  } else if (input == LockTargetInput::Tap && std::isfinite(screenPosition.x) && m_PlayerCamera) {
    const Vec2 pixels = m_PlayerCamera->GetView().m_pixels;
    m_Cursor = {BillboardTargetingMode::PreciseTargeting, {screenPosition.x / pixels.x, screenPosition.y / pixels.y}};
  }
}

void BrainServiceBillboardTargeting::OnLockTargetChange(uint32_t networkId, bool) {
  if (networkId == NoTarget) ResetLockTarget(NoTarget);
}

void BrainServiceBillboardTargeting::ResetLockTarget(uint32_t networkId) {
  m_LockTargetNetworkID = networkId;
  m_IsLocked = false;
  m_Cursor = {};
  if (const auto tick = std::exchange(m_ButtonPressedStartTick, {})) {
    PawnProto& pawn = *m_OwnerBrain->PawnProto();
    pawn.ProtoBB().m_ProtoNetwork->GameplayTelemetry().AddDuration(GameplayTelemetryType::Lock,
                                                                   pawn.World().CommandTime().DurationSinceTick(*tick));
  }
}

}  // namespace Zanter
