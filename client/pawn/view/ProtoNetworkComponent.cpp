#include "client/pawn/view/ProtoNetworkComponent.h"

#include "client/input/camera/CameraHandler.h"
#include "client/pawn/data/PawnDescriptor.h"
#include "client/pawn/view/AnimationRequestHandler.h"
#include "client/pawn/view/ProtoBodies.h"
#include "engine/animation/Animator.h"

namespace Zanter {

void ProtoNetworkComponent::InitializePawn(ISimulationWorld& world, const SpawnInfoMessageData& spawnInfo,
                                           const PawnDescriptor& descriptor,
                                           std::unique_ptr<BaseMovementSystemHandler> movement) {
  const std::string number = spawnInfo.m_networkId == NoNumber ? "" : Format("#{0} ", spawnInfo.m_networkId);
  GetNode().SetName(Format("ProtoReplica {0}[{1}]", number, spawnInfo.m_name));
  m_PawnDescriptor = &descriptor;
  m_PawnProto = std::make_unique<Zanter::PawnProto>(world, GetNode(), spawnInfo, descriptor, std::move(movement));
  InitializeForPOV(m_PawnProto->Blackboard(), POV::ThirdPerson, descriptor);
  m_PawnProto->Blackboard().SwitchVisualForPOV(POV::ThirdPerson);
  m_PawnProto->RegisterHandler(std::make_unique<AnimationRequestHandler>());
  m_PawnProto->RegisterHandler(std::make_unique<CameraHandler>());
}

void ProtoNetworkComponent::GiveControl(bool enableLocalPrediction) {
  GetNode().SetName("ProtoLocal");
  m_PawnProto->GiveControl(enableLocalPrediction);
  m_Prediction = enableLocalPrediction ? std::make_unique<PawnPrediction>(*m_PawnProto) : nullptr;
  SetBrain(nullptr);

  ProtoBlackboard& blackboard = m_PawnProto->Blackboard();
  InitializeForPOV(blackboard, POV::FirstPerson, *m_PawnDescriptor);
  blackboard.SwitchVisualForPOV(POV::FirstPerson);
  blackboard.m_IsLocalPlayer = true;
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
  if (const Ref<Animator>& animator = m_PawnProto->Blackboard().CurrentVisual().m_AnimController) {
    animator->m_speed = speed;
  }
}

std::string ProtoNetworkComponent::DebugText() const {
  if (!m_PawnProto) return "";
  const Vec3 place = GetNode().Position();
  return Format("of team {0} at {1:0.0} {2:0.0} {3:0.0}", m_PawnProto->GetTeamId(), place.x, place.y, place.z);
}

void ProtoNetworkComponent::OnDestroying() {
  if (!m_PawnProto) return;
  PawnNetworkComponent::OnDestroying();
  Logs::LogWarning(Logs::Cat::GS, "Destroying Pawn [{0}]", m_PawnProto->GetName());
  m_PawnProto->World().OnPawnLeaves(*m_PawnProto);
  m_PawnProto->Blackboard().DestroyVisuals();
  m_Prediction.reset();
  m_PawnProto.reset();
}

}  // namespace Zanter
