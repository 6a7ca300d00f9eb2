#include "client/game/input/brain/BrainClient.h"

#include "base/logging/Logs.h"
#include "base/utils/Utils.h"
#include "client/game/input/brain/BrainServiceAbilityLauncher.h"
#include "client/game/input/brain/BrainServicePadControls.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "client/game/input/targeting/BrainServiceBillboardTargeting.h"
#include "client/game/input/targeting/BrainServiceLocalAwareness.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/input/Input.h"
#include "engine/world/World.h"
#include "shared/abilities/data/GlobalAbilitySettings.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/input/InputActionIds.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {
namespace {

using namespace InputActionIds;
using TouchSprint = ILeftTouchControl::UISprintState;

constexpr std::pair<ButtonType, Action> HeldButtons[] = {
    {ButtonType::PreciseShoot, IronSights},
    {ButtonType::Start, GameStart},
    {ButtonType::Cancel, Cancel},
    {ButtonType::Select, Select},
};

/// Each press changes a setting of the free camera by one step.
constexpr std::pair<ClientButtonType, Action> FreeCameraSteps[] = {
    {ClientButtonType::FreeCamMoveSpeedUp, MoveSpeedUp},
    {ClientButtonType::FreeCamMoveSpeedDown, MoveSpeedDown},
    {ClientButtonType::FreeCamRotationSpeedUp, RotationSpeedUp},
    {ClientButtonType::FreeCamRotationSpeedDown, RotationSpeedDown},
    {ClientButtonType::FreeCamTiltRight, TiltRight},
    {ClientButtonType::FreeCamTiltLeft, TiltLeft},
};

/// Returns how far the stick must be moved for a sprint.
float MinimumMagnitude(const World& world) {
  const auto* configs = world.Get<GlobalConfigsAsset>();
  const Ref<GlobalAbilitySettings> settings = configs ? configs->m_GlobalAbilitySettings : nullptr;
  return settings ? settings->m_MinimumMagnitude : GlobalAbilitySettings().m_MinimumMagnitude;
}

// Distances in metres to the target that the player is locked on to.
constexpr float ArmsLength = 1;  // the player can't come closer
constexpr float SlowsDownFrom = 1.4f;

/// Removes the part of the stick's movement that leads towards the target, because skaters could push past each other.
Vec2 StopAtTarget(Vec2 stick, Vec3 toTarget, Vec3 forward, Vec3 right) {
  const Vec2 onGround{toTarget.x, toTarget.z};
  const auto along = [&](Vec3 axis) { return Dot(onGround.Normalized(), Vec2{axis.x, axis.z}.Normalized()); };
  const Vec2 direction{along(right), along(forward)};
  const float blocked = InverseLerp(SlowsDownFrom, ArmsLength, onGround.Length());
  return stick - direction * (std::max(Dot(stick, direction), 0.0f) * blocked);
}

/// Returns the position of the finger or mouse that drags the view, otherwise that of the stick. The axes add both, so
/// a stick that is pushed during a drag would move the finger.
Vec2 ReadLook(const Engine::Input& input) {
  using namespace CustomController::CustomController0;
  const Vec2 finger{input.Value(RightRegionTouchPadX), input.Value(RightRegionTouchPadY)};
  const Vec2 axes{input.Axis(LookX), input.Axis(LookY)};  // 0 while a menu is open
  return finger != Vec2::Zero && axes != Vec2::Zero ? finger : axes;
}

Ref<CameraSystem> FindCameraSystem() {
  const Ref<CameraSystem> cameras = CameraSystem::InGame();
  if (!cameras) Logs::LogError(Logs::Cat::SYSTEM, "BrainClient.InitializeInternal() -> invalid cam prefab! ");
  return cameras;
}

}  // namespace

BrainClient::BrainClient(PawnBase& pawn, World& world)
    : BrainBase(pawn, world.GetTime()),
      m_cameraSystem(FindCameraSystem()),
      m_input(world.Get<Engine::Input>()),
      m_device(world.Get<Device>()),
      m_inputManager(world.Find<ZanterInputManager>()),
      m_data(world.Get<DataManager>()),
      m_minimumMagnitude(MinimumMagnitude(world)) {
  if (!m_input) Logs::LogError(Logs::Cat::SYSTEM, "The player's brain has no input to read");
  const auto* configs = world.Get<GlobalConfigsAsset>();
  if (!CanSee() || !configs) return;
  ToggleControlGameWithFocus(configs->m_EnableControlWhenNotFocusedOnStart);
  // The mouse acts as a finger on the screen: its cursor stays free, and its buttons aren't mapped to actions.
  ToggleEnableKeyboard(configs->m_EnableKeyboardControlsOnStart, true);
}

BrainClient::~BrainClient() {
  ShutDownServices();
  if (!m_cameraSystem) return;
  m_cameraSystem->UnInitializeCamera();
  m_cameraSystem->m_IsDrone = false;
}

void BrainClient::ToggleEnableKeyboard(bool enabled, bool disableMouse) {
  const bool isMouseEnabled = enabled && !disableMouse;
  m_input->EnableKind(ControllerKind::Keyboard, enabled);
  m_input->EnableKind(ControllerKind::Mouse, isMouseEnabled);
  if (m_device) m_device->SetCursor(isMouseEnabled ? Cursor::Locked : Cursor::Free);
}

void BrainClient::ToggleControlGameWithFocus(bool enabled) { m_input->SetWorksWithoutFocus(enabled); }

bool BrainClient::IsGamepadActive() const { return m_inputManager && m_inputManager->IsGamepadActive(); }

const ILeftTouchControl* BrainClient::TouchStick() const {
  return m_inputManager && !IsGamepadActive() ? m_inputManager->LeftTouchControl().Get() : nullptr;
}

void BrainClient::Press(ButtonType button, bool wentDown) {
  const bool waits = !m_hasTicked && m_newInput.IsButtonPressed(button);
  m_newInput.SetButtonPressed(button, wentDown || waits);
}

void BrainClient::TakePresses(ControlInputClass& command, bool hasNewTicks) {
  m_hasTicked |= hasNewTicks;
  command.SetButtonPressed(ButtonType::Dodge, false);
  if (IsGamepadActive() || SprintsUntilPress()) command.SetButtonPressed(ButtonType::Sprint, false);
}

bool BrainClient::SprintsUntilPress() const {
  constexpr AbilityTags tags = AbilityTags::Sprint | AbilityTags::ChainWindowSwipe3;
  // The newest tags, because the others would still show a sprint that the last tick has ended.
  return PawnProto() && PawnProto()->AbilitySystem().HasAllTags(tags, true);
}

const Zanter::PawnProto* BrainClient::LockedTarget() const {
  const bool isLocked = PawnProto() && m_newInput.m_CamTargetLocked;
  return isLocked ? PawnProto()->World().FindPawn(m_newInput.m_BillboardLockTargetNetworkID) : nullptr;
}

void BrainClient::PreUpdateInternal(float deltaTime) {
  BrainBase::PreUpdateInternal(deltaTime);
  if (CanSee()) UpdateInputs();
  m_hasTicked = false;
}

void BrainClient::UpdateInputs() {
  const Pose& camera = m_cameraSystem->GameplayCam();
  const Vec3 forward = camera.m_rotation * Vec3::Forward, right = camera.m_rotation * Vec3::Right;
  m_newInput.m_CameraForward = forward;
  m_newInput.m_CameraUp = camera.m_rotation * Vec3::Up;
  if (PawnProto()) {
    const Ref<Node> body = PawnProto()->ProtoBB().CurrentProtoVisual();
    if (body) m_newInput.m_CameraOffset = RelativePose(body->WorldPose(), Pose{camera.m_position}).m_position;
  }
  const ILeftTouchControl* touch = TouchStick();
  const bool isSprintLocked = touch && touch->CurrentUISprintState() == TouchSprint::SprintingLock;
  Vec2 stick = isSprintLocked ? Vec2::Up : Vec2{m_input->Axis(MoveX), m_input->Axis(MoveY)};
  Press(ButtonType::Dodge, m_input->WentDown(Dodge));
  if (const Zanter::PawnProto* target = LockedTarget(); target && !m_newInput.IsButtonPressed(ButtonType::Dodge)) {
    stick = StopAtTarget(stick, target->GetNode().Position() - PawnProto()->GetNode().Position(), forward, right);
  }
  m_newInput.m_RawInput = stick;
  m_newInput.m_MoveInput = GameManager::IsInReplay() ? stick : Utils::CamRelativeStickDirection(stick, forward, right);
  m_newInput.m_CamInput = ReadLook(*m_input);
  if (m_data) {
    const GameOptionsConfig::Gameplay& options = m_data->m_gameOptionsConfig.m_Gameplay;
    const float y = options.m_InvertAxis >= 1 ? -options.m_YSensitivity : +options.m_YSensitivity;
    m_newInput.m_CamInput = Scale(m_newInput.m_CamInput, {options.m_XSensitivity, y});
  }
  ReadButtons();
}

void BrainClient::ReadButtons() {
  for (ComboButton* combo :
       {&m_GhostCombo, &m_FreeCameraRightStickCombo, &m_FreeCameraLeftStickCombo, &m_FreeCameraMoveSpeed}) {
    combo->UpdateButtons(*m_input);
  }
  if (!IsGamepadActive()) {  // with a gamepad, BrainServicePadControls does this
    const ILeftTouchControl* touch = TouchStick();
    const bool isShielded = touch && touch->IsShieldActivated();
    const bool isSprinting = touch && touch->CurrentUISprintState() != TouchSprint::Standby;
    const bool isMoving = m_newInput.m_RawInput.Length() >= m_minimumMagnitude;
    m_newInput.SetButtonPressed(ButtonType::Block, m_input->Held(Block) || isShielded);
    m_newInput.SetButtonPressed(ButtonType::Sprint, (m_input->Held(Sprint) && isMoving) || isSprinting);
  }
  // Otherwise the skater would sprint on the spot, and stamina wouldn't regenerate. A change of direction takes less
  // time.
  constexpr double letGoTime = 0.25;
  if (Vec2{m_input->Axis(MoveX), m_input->Axis(MoveY)}.Length() >= m_minimumMagnitude) m_lastMoved = m_input->Now();
  const bool hasLetGo = m_input->Now() > m_lastMoved + letGoTime;
  if (hasLetGo && SprintsUntilPress()) m_newInput.SetButtonPressed(ButtonType::Sprint, true);
  for (const auto& [button, action] : HeldButtons) m_newInput.SetButtonPressed(button, m_input->Held(action));
  const bool hasCalledOff = m_hasTicked && m_newInput.IsButtonPressed(ButtonType::CancelPrimaryAbility);
  const bool isInterrupted = PawnProto() && m_abilityButtons.IsAimInterrupted(*m_input, *PawnProto());
  Press(ButtonType::CancelPrimaryAbility, m_input->Held(CancelPrimaryAbility) || isInterrupted);
  if (PawnProto()) m_abilityButtons.Read(*m_input, m_hasTicked, hasCalledOff, m_newInput);

  m_newInput.SetButtonPressed(ClientButtonType::FreeCamFovUpdateMode, m_input->Held(FovUpdateMode));
  for (const auto& [button, action] : FreeCameraSteps) {
    m_newInput.SetButtonPressed(button, m_input->WentDown(action) && !m_input->WasHeld(action));
  }
}

// BrainProtoClient

BrainProtoClient::BrainProtoClient(Zanter::PawnProto& pawn, const std::vector<Ref<ProtoNetworkComponent>>& skaters)
    : BrainClient(pawn, *pawn.GetNode().GetWorld()) {
  if (!CanSee()) return;
  const Ref<Node>& eyes = pawn.ProtoBB().CurrentVisual().m_LookAtEyesTransform;
  m_cameraSystem->GetNode().SetWorldPose((eyes ? *eyes : pawn.GetNode()).WorldPose());
  m_cameraSystem->InitializeCameraSystem(pawn, pawn.ProtoBB().CurrentProtoVisual());
  RegisterService(std::make_unique<BrainServicePadControls>(), ServiceStatus::Active);
  RegisterService(std::make_unique<BrainServiceLocalAwareness>(skaters), ServiceStatus::Active);
  RegisterService(std::make_unique<BrainServiceBillboardTargeting>(), ServiceStatus::Active);
  if (pawn.IsLocalPredictionEnabled()) {
    RegisterService(std::make_unique<BrainServiceAbilityLauncher>(), ServiceStatus::Active);
  }
}

void BrainProtoClient::PreUpdateInternal(float deltaTime) {
  if (!m_OverrideUserInputs) BrainClient::PreUpdateInternal(deltaTime);
  Pawn().m_ControlInput = m_newInput;
}

}  // namespace Zanter
