#include "client/game/match/pawns/ProtoNetworkComponent.h"

#include "client/game/audio/presets/PlayerAudioManager.h"
#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/match/camera/CameraHandler.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/pawns/ProtoBodies.h"
#include "client/game/match/pawns/UIDataHandler.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/pawn/animation/AnimationRequestHandler.h"
#include "client/game/pawn/animation/SwipeAttackPrecisionHandler.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/vfx/effects/PlayerVFXManager.h"
#include "client/game/vfx/feedback/DamageAwarenessHandler.h"
#include "client/game/vfx/feedback/FeedbackRequestHandler.h"
#include "client/game/vfx/feedback/FeedbackTables.h"
#include "client/game/vfx/feedback/StatusEffectHandler.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/world/World.h"
#include "shared/pawn/core/PawnInfo.h"
#include "shared/pawn/data/PawnDescriptor.h"
#include "shared/pawn/movement/LerpedMovementSystemHandler.h"
#include "shared/pawn/movement/NaiveReplicaMovementSystemHandler.h"

namespace Zanter {

void ProtoNetworkComponent::InitializePawn(const SpawnInfoMessageData& spawnInfo) {
  GameManager& match = *GetWorld().Get<GameManager>();
  Ref<const PawnDescriptor> descriptor = match.Tables().ResolvePawnDescriptor(spawnInfo.m_pawnDescriptorID);
  if (!descriptor) {
    Logs::LogError(
        Logs::Cat::GAMEPLAY,
        "ProtoBlackboard - There is no provided PawnDescriptor - the pawn you are trying to spawn is not valid.");
    descriptor = match.Tables().ResolvePawnDescriptor(0);
  }
  std::unique_ptr<BaseMovementSystemHandler> movement = std::make_unique<NaiveReplicaMovementSystemHandler>();
  if (Boot::Instance->LaunchCommandLineParams().m_EnableMovementInterpolation) {
    movement = std::make_unique<LerpedMovementSystemHandler>(match.InterpolationTime());
  }
  InitializePawn(match, spawnInfo, *descriptor, std::move(movement));
}

void ProtoNetworkComponent::InitializePawn(ISimulationWorld& world, const SpawnInfoMessageData& spawnInfo,
                                           const PawnDescriptor& descriptor,
                                           std::unique_ptr<BaseMovementSystemHandler> movement) {
  const std::string number = spawnInfo.m_networkId == NoNumber ? "" : Format("#{0} ", spawnInfo.m_networkId);
  GetNode().SetName(Format("ProtoReplica {0}[{1}]", number, spawnInfo.m_name));
  m_PawnDescriptor = &descriptor;
  m_PawnProto = std::make_unique<Zanter::PawnProto>(world, GetNode(), spawnInfo, descriptor, std::move(movement));
  FillBlackboard(spawnInfo);
  AddAudio(spawnInfo);
  AddEffects();
  InitializeForPOV(m_PawnProto->ProtoBB(), POV::ThirdPerson, descriptor);
  SwitchVisualForPOV(*m_PawnProto, POV::ThirdPerson);
  m_PawnProto->ProtoBB().m_PlayerVFXManager->Setup(spawnInfo.m_presets, *m_PawnProto);
  CreateAndRegisterHandlers();
  m_PawnProto->ProtoBB().m_PawnInfo->Initialize(spawnInfo);
}

/// Adds the handlers that only exist on clients. The pawn itself has created those for the simulation.
void ProtoNetworkComponent::CreateAndRegisterHandlers() {
  m_PawnProto->RegisterHandler(std::make_unique<AnimationRequestHandler>());
  m_PawnProto->RegisterHandler(std::make_unique<FeedbackRequestHandler>());
  m_PawnProto->RegisterHandler(std::make_unique<UIDataHandler>());
  m_PawnProto->RegisterHandler(std::make_unique<CameraHandler>());
  m_PawnProto->RegisterHandler(std::make_unique<SwipeAttackPrecisionHandler>());
  m_PawnProto->RegisterHandler(std::make_unique<StatusEffectHandler>());
  m_PawnProto->RegisterHandler(std::make_unique<DamageAwarenessHandler>());
}

/// Fills in the data that only exists on clients.
void ProtoNetworkComponent::FillBlackboard(const SpawnInfoMessageData& spawnInfo) {
  ProtoBlackboard& blackboard = m_PawnProto->ProtoBB();
  blackboard.m_ProtoNetwork = this;
  blackboard.m_TeamCustomizationDescriptor =
      CustomizationUtilities::RetrieveTeamCustomizationDescriptor(spawnInfo.m_team);
  blackboard.m_CameraSystem = CameraSystem::InGame();
  if (blackboard.m_CameraSystem) blackboard.m_PlayerCamera = &blackboard.m_CameraSystem->CameraObject();
  blackboard.m_PawnInfo = GetNode().Find<PawnInfo>();
  if (!blackboard.m_PawnInfo) blackboard.m_PawnInfo = GetNode().Add<ProtoInfo>();
  blackboard.m_PawnInfo->InitializePawnInfo(GetNode(), spawnInfo, blackboard.m_TeamCustomizationDescriptor);
}

void ProtoNetworkComponent::AddAudio(const SpawnInfoMessageData& spawnInfo) {
  ProtoBlackboard& blackboard = m_PawnProto->ProtoBB();
  blackboard.m_PlayerAudioManager = std::make_shared<PlayerAudioManager>();
  blackboard.m_PlayerAudioManager->SetupPresets(spawnInfo.m_presets);
  blackboard.m_VisualSwitched.Add(Bind(this, [&blackboard] {
    const Ref<Node>& body = blackboard.CurrentProtoVisual();
    blackboard.m_PlayerAudioManager->Setup(body);
    if (const auto sounds = body->Find<CharacterSoundComponent>()) sounds->m_IsLocalPlayer = blackboard.m_IsLocalPlayer;
  }));
}

void ProtoNetworkComponent::AddEffects() {
  ProtoBlackboard& blackboard = m_PawnProto->ProtoBB();
  blackboard.m_PlayerVFXManager = std::make_shared<PlayerVFXManager>();
  blackboard.m_RuntimeFeedbackTableContainer = std::make_shared<RuntimeFeedbackTableContainer>();
  blackboard.m_RuntimeFeedbackTableContainer->Setup(m_PawnProto->Settings());
  blackboard.m_VisualSwitched.Add(Bind(
      this, [&blackboard] { blackboard.m_RuntimeFeedbackTableContainer->SwitchPOVMode(blackboard.CurrentPOV()); }));
}

void ProtoNetworkComponent::GiveControl(bool enableLocalPrediction) {
  m_networkControlInputHandler.emplace();
  GetNode().SetName("ProtoLocal");
  m_PawnProto->GiveControl(enableLocalPrediction);
  m_GameplayTelemetry.Follow(*m_PawnProto);
  m_Prediction = enableLocalPrediction ? std::make_unique<PawnPrediction>(*m_PawnProto) : nullptr;
  SetBrain(nullptr);

  ProtoBlackboard& blackboard = m_PawnProto->ProtoBB();
  InitializeForPOV(blackboard, POV::FirstPerson, *m_PawnDescriptor);
  blackboard.m_IsLocalPlayer = true;
  SwitchVisualForPOV(*m_PawnProto, POV::FirstPerson);
}

void ProtoNetworkComponent::EnableBotMode() {
  if (m_PawnProto->IsBot()) return;
  if (Brain()) Brain()->SetupBotMode();
  m_PawnProto->SetupBotMode();
}

void ProtoNetworkComponent::DisableBotMode() {
  if (!m_PawnProto->IsBot()) return;
  if (Brain()) Brain()->TearDownBotMode();
  m_PawnProto->TearDownBotMode();
}

void ProtoNetworkComponent::StartupCommandTick(const GameTime& commandTime) {
  if (!IsLocalPlayer()) Logs::LogError(Logs::Cat::PAWN, "StartupCommandTick called on non local pawn.");
  if (Brain()) Brain()->OnCommandTick(commandTime);
  m_PawnProto->m_ControlInput.ResetInputs();
}

void ProtoNetworkComponent::LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick) {
  if (IsLocalPlayer()) { return Logs::LogError(Logs::Cat::PAWN, "Received a remote message while the pawn is local"); }
  m_PawnProto->LoadProtoState(state, serverTick);
}

void ProtoNetworkComponent::LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                                           const PawnPredictionContext& prediction) {
  if (!IsLocalPlayer()) { return Logs::LogError(Logs::Cat::PAWN, "Received a local message while the pawn is remote"); }
  m_PawnProto->LoadProtoState(state, serverTick, prediction);
}

void ProtoNetworkComponent::SetAnimationSpeed(float speed) const {
  if (!m_PawnProto) return;
  if (const Ref<Animator>& animator = m_PawnProto->ProtoBB().m_AnimController) animator->m_speed = speed;
}

std::string ProtoNetworkComponent::DebugText() const {
  if (!m_PawnProto) return "";
  const Vec3 position = GetNode().Position();
  return Format("of team {0} at {1:0.0} {2:0.0} {3:0.0}", m_PawnProto->GetTeamId(), position.x, position.y, position.z);
}

void ProtoNetworkComponent::OnDestroying() {
  if (!m_PawnProto) return;
  PawnNetworkComponent::OnDestroying();
  Logs::LogWarning(Logs::Cat::GS, "Destroying Pawn [{0}]", m_PawnProto->GetName());
  m_PawnProto->World().OnPawnLeaves(*m_PawnProto);
  m_PawnProto->ProtoBB().DestroyVisuals();
  m_Prediction.reset();
  m_PawnProto.reset();
}

}  // namespace Zanter
