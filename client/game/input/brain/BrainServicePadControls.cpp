#include "client/game/input/brain/BrainServicePadControls.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "client/game/input/brain/BrainClient.h"
#include "engine/input/Input.h"
#include "shared/input/InputActionIds.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {
namespace {

constexpr float m_SPRINT_INPUT_THRESHOLD = 0.75f;  // part of the stick's range, forwards
constexpr float m_AXIS_DEAD_ZONE = 0.1f;

bool IsInRange(float value, float threshold) { return Abs(value) < threshold; }

}  // namespace

void BrainServicePadControls::OnInitialize() {
  m_brain = dynamic_cast<BrainClient*>(m_OwnerBrain);
  if (!m_brain) Logs::LogError(Logs::Cat::GAMEPLAY, "The pad controls have no input player.");
  if (!m_OwnerBrain->PawnProto()) {
    return Logs::LogError(Logs::Cat::GAMEPLAY,
                          "The right control has a null local PawnProto. This is not expected behaviour.");
  }
  m_hub.Add<&BrainServicePadControls::OnModalPopupClosed>(EventsContainer::Gameplay::ModalPopupDisplayed, this);
  m_hub.Add<&BrainServicePadControls::OnTargetLocked>(EventsContainer::Gameplay::TargetLocked, this);
}

void BrainServicePadControls::PreUpdate(const BrainServiceContext& context) {
  using namespace InputActionIds;
  ControlInputClass& command = context.m_InputToFill;
  CheckModalSwitch(context);
  if (!m_brain) return;

  const Input& input = m_brain->InputPlayer();
  if (m_brain->IsGamepadActive()) {
    command.m_CamInput = {input.Axis(LookX), input.Axis(LookY)};
    command.SetButtonPressed(ButtonType::Block, !IsInRange(input.Axis(Block), m_AXIS_DEAD_ZONE));
    m_brain->Press(ButtonType::Sprint, CanSprint());
  }
  ReadFreeCamera(input, command);
  if (input.WentDown(TargetLock)) ToggleTargetLock();
}

void BrainServicePadControls::ReadFreeCamera(const Input& input, ControlInputClass& command) {
  using namespace InputActionIds;
  command.m_FreeCamFov = input.Axis(FovY);
  command.m_FreeCamMoveInput = {input.Axis(FreeCamMoveX), input.Axis(FreeCamMoveY)};
}

void BrainServicePadControls::CheckModalSwitch(const BrainServiceContext& context) {
  if (std::exchange(m_ShouldFlipModalSwitch, false)) context.m_InputToFill.FlipModalSwitch();
}

void BrainServicePadControls::ToggleTargetLock() {
  m_IsLookTargetActivated = !m_IsLookTargetActivated;
  OnTargetInputEvent.Fire(m_IsLookTargetActivated ? LockTargetInput::ButtonPressed : LockTargetInput::ButtonUnPressed,
                          {0.5f, 0.5f});
}

/// The next press of the lock button always reverses the current state, whatever has caused it.
void BrainServicePadControls::OnTargetLocked(uint32_t networkId, bool) {
  m_IsLookTargetActivated = networkId != ControlInputClass::InvalidBillboardID;
}

bool BrainServicePadControls::CanSprint() const {
  const Input& input = m_brain->InputPlayer();
  const PawnProto* pawn = m_brain->PawnProto();
  return input.WentDown(InputActionIds::Sprint) && input.Axis(InputActionIds::MoveY) >= m_SPRINT_INPUT_THRESHOLD &&
         pawn && pawn->GetAttributeValue(GameplayAttributeType::Stamina) > 0 &&
         !pawn->HasAtLeastOneTag(pawn->Settings().m_SprintBlockingTags) && !pawn->IsDead();
}

}  // namespace Zanter
