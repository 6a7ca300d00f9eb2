#include "shared/pawn/core/PawnProto.h"

#include "engine/log/ProfileScope.h"
#include "engine/physics/CharacterController.h"
#include "shared/abilities/effects/GameplayEffect.h"
#include "shared/pawn/core/PawnCollider.h"
#include "shared/pawn/core/PawnNetworkComponent.h"
#include "shared/pawn/core/PawnScrutelData.h"
#include "shared/pawn/data/PawnUtils.h"
#include "shared/pawn/movement/AppliedMovementSystemHandler.h"
#include "shared/pawn/movement/LerpedMovementSystemHandler.h"
#include "shared/pawn/movement/NaiveReplicaMovementSystemHandler.h"
#include "shared/pawn/movement/PhysicHandler.h"

#include <algorithm>
#include <stdexcept>

namespace Zanter {
namespace {

/// Returns the settings that the spawn record specifies, or else those of the character.
const PawnSettings& ChooseSettings(const PawnUtils& tables, const PawnDescriptor& descriptor, int32_t overrideId) {
  if (overrideId != AssetIds<PawnSettings>::InvalidID) {
    if (const PawnSettings* settings = tables.ResolvePawnSettings(overrideId)) return *settings;
    Logs::LogError(Logs::Cat::GAMEPLAY, "There are no pawn settings with id {0}; {1} keeps its own", overrideId,
                   descriptor.m_DisplayName);
  }
  if (!descriptor.m_PawnSettings) throw std::invalid_argument("The pawn " + descriptor.Path() + " has no settings");
  return *descriptor.m_PawnSettings;
}

Ref<Engine::CharacterController> FindCharacterController(const Node& owner) {
  const Ref<Engine::CharacterController> walker = owner.Find<CharacterController>();
  if (!walker) throw std::invalid_argument("The pawn's node " + owner.Name() + " has no walker");
  return walker;
}

/// Only the pawn of this client's player has a brain.
IPawnBrain* BrainOf(const PawnProto& pawn) {
  const Ref<PawnNetworkComponent> component = pawn.GetNode().Find<PawnNetworkComponent>();
  return component ? component->Brain() : nullptr;
}

}  // namespace

PawnProto::PawnProto(ISimulationWorld& world, Node& owner, const SpawnInfoMessageData& spawnInfo,
                     const PawnDescriptor& descriptor, std::unique_ptr<BaseMovementSystemHandler> movement)
    : m_World(world),
      m_CharacterController(FindCharacterController(owner)),
      m_Descriptor(descriptor),
      m_Settings(ChooseSettings(world.Tables(), descriptor, spawnInfo.m_pawnSettingsOverrideID)),
      m_Context(m_Settings),
      m_PawnScrutelData(std::make_unique<ScrutelData>()),
      m_NetworkID(spawnInfo.m_networkId),
      m_playerID(spawnInfo.m_playerID),
      m_Name(spawnInfo.m_name),
      m_AssignedSpawnPointID(spawnInfo.m_assignedSpawnPointID),
      m_BotDifficulty(BotDifficulty(spawnInfo.m_botDifficulty)),
      m_BehaviorData(world.Tables().m_BehaviorData.Resolve(spawnInfo.m_behaviorDataID)),
      m_IsBot(spawnInfo.m_isReplacementBot) {
  m_Blackboard.Initialize(owner, *this);
  m_Blackboard.m_PawnProto = this;
  if (const Ref<GlobalConfigsAsset>& configs = world.Tables().m_GlobalConfigs) {
    m_Blackboard.m_DAA = configs->m_protoAttributesAsset;
  }
  m_Blackboard.m_TeamId = spawnInfo.m_team;
  m_Blackboard.m_PlayerIdInTeam = spawnInfo.m_playerIdInTeam;
  m_Blackboard.m_SelectedSkin = spawnInfo.m_pawnSkin;
  m_Blackboard.m_NavAgentWrapper.SnapToPosition(owner.Position());
  ClaimColliders(this);
  m_PawnScrutelData->Initialize(*this);

  using SubSystem = AbilitySystemHandler::AbilitySubSystemType;
  RegisterHandler(std::make_unique<AbilitySystemHandler>(SubSystem::Abilities | SubSystem::Attributes));
  RegisterHandler(std::move(movement));
  RegisterHandler(std::make_unique<PhysicHandler>());
}

PawnProto::~PawnProto() {
  for (BaseHandler* handler : m_RegisteredHandlerList) handler->OnDestroying();
  if (m_CharacterController) ClaimColliders(nullptr);
  m_PawnScrutelData->OnDestroy();
}

void PawnProto::ClaimColliders(PawnProto* pawn) const {
  for (const Ref<PawnCollider>& collider : GetNode().FindAll<PawnCollider>()) collider->SetPawnProto(pawn);
}

Node& PawnProto::GetNode() const { return m_CharacterController->GetNode(); }
float PawnProto::Height() const { return m_CharacterController->Height() * GetNode().LocalPose().m_scale.y; }

bool PawnProto::IsPlayerOrPlayerReplacement() const {
  return !m_IsBot || Zanter::BehaviorData::ReplacesPlayer(m_BehaviorData);
}

bool PawnProto::IsFallingFromMap() const {
  const std::optional<Bounds> space = m_World.PlayableSpace();
  return space && !space->Contains(MovementSystemHandler().GetCurrentPosition());
}

FightAttitude PawnProto::GetFightAttitude(const PawnProto& other) const {
  return PawnUtils::ComputeFightAttitude(*this, other);
}

BrainServiceBase* PawnProto::GetBrainService(BrainServiceID id) const {
  const IPawnBrain* const brain = BrainOf(*this);
  return brain ? brain->GetService(id) : nullptr;
}

BrainServiceBase* PawnProto::RegisterToBrainServiceCallback(BrainServiceID id, const Event<>::Listener& action) const {
  IPawnBrain* const brain = BrainOf(*this);
  return brain ? brain->RegisterToBrainServiceCallback(id, action) : nullptr;
}

void PawnProto::UnregisterToBrainServiceCallback(BrainServiceID id, const Event<>::Listener& action) const {
  if (IPawnBrain* const brain = BrainOf(*this)) brain->UnregisterToBrainServiceCallback(id, action);
}

GameplayEffectRequest* PawnProto::PushGameplayEffectRequest(GameplayEffectSpan effects, PawnProto* instigator) {
  GameplayEffectRequest* request = AbilitySystem().RequestGameplayEffectRequest();
  if (request) request->BuildGameplayEffectRequest(m_World.EngineTime(), effects, instigator);
  return request;
}

// The handler table

void PawnProto::RegisterHandler(std::unique_ptr<BaseHandler> handler) {
  if (!handler) return Logs::LogError(Logs::Cat::GAMEPLAY, "Registering invalid BaseHandler");
  const HandlerID id = handler->GetHandlerID();
  if (uint32_t(id) >= uint32_t(HandlerID::Count)) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "Registering Handler with invalid ID {0}", int(id));
  }
  if (GetHandler(id)) return Logs::LogError(Logs::Cat::GAMEPLAY, "Handler {0} was already registered ", NameOf(id));

  BaseHandler* const added = handler.get();
  const HandlerUpdateType type = added->GetUpdateType();
  m_HandlerTable[size_t(id)] = std::move(handler);
  m_RegisteredHandlerList.push_back(added);
  if (HasAny(type, HandlerUpdateType::Update)) m_HandlerUpdateList.push_back(added);
  if (HasAny(type, HandlerUpdateType::LateUpdate)) m_HandlerLateUpdateList.push_back(added);
  if (HasAny(type, HandlerUpdateType::CommandTick)) m_HandlerCommandTickList.push_back(added);
  added->Initialize(*this);
}

void PawnProto::ReplaceHandler(BaseHandler* previous, std::unique_ptr<BaseHandler> handler) {
  if (!previous || !handler) return;
  const HandlerID id = previous->GetHandlerID();
  if (handler->GetHandlerID() != id) {
    return Logs::LogError(Logs::Cat::GAMEPLAY,
                          "Trying to to replace a {0} Handler with a {1} Handler, this is not supported", id,
                          handler->GetHandlerID());
  }
  if (GetHandler(id) != previous) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "Trying to replace a handler that was not registered");
  }
  for (HandlerList* list :
       {&m_RegisteredHandlerList, &m_HandlerUpdateList, &m_HandlerLateUpdateList, &m_HandlerCommandTickList}) {
    std::ranges::replace(*list, previous, handler.get());
  }
  previous->OnDestroying();
  m_HandlerTable[size_t(id)] = std::move(handler);
  GetHandler(id)->Initialize(*this);
}

void PawnProto::EnableInterpolation(const GameTime& renderTime) {
  ReplaceHandler(&MovementSystemHandler(), std::make_unique<LerpedMovementSystemHandler>(renderTime));
}
void PawnProto::DisableInterpolation() {
  ReplaceHandler(&MovementSystemHandler(), std::make_unique<NaiveReplicaMovementSystemHandler>());
}

void PawnProto::GiveControl(bool enableLocalPrediction) {
  m_IsLocalPredictionEnabled = enableLocalPrediction;
  if (enableLocalPrediction) {
    AbilitySystem().EnableLocalPrediction();
    ReplaceHandler(&MovementSystemHandler(), std::make_unique<AppliedMovementSystemHandler>());
  } else {
    DisableInterpolation();
  }
  for (BaseHandler* handler : m_RegisteredHandlerList) handler->OnGiveControl();
}

// Updates

void PawnProto::OnUpdateInternal(float deltaTime) {
  for (BaseHandler* handler : m_HandlerUpdateList) handler->OnUpdate(deltaTime, m_Context);
  m_PawnScrutelData->UpdateInputs();
}

void PawnProto::OnLateUpdateInternal(float deltaTime) {
  for (BaseHandler* handler : m_HandlerLateUpdateList) handler->OnLateUpdate(deltaTime);
}

void PawnProto::OnCommandTickInternal(const GameTime& commandTime) {
  m_Context.Setup(m_ControlInput);
  for (BaseHandler* handler : m_HandlerCommandTickList) handler->OnCommandTick(commandTime, m_Context);
  m_Context.SetColliderParts(ColliderParts::None);
}

// State from the server

void PawnProto::LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                               const PawnPredictionContext& prediction) {
  const ProfileScope scope("PawnProto.LoadLocalProtoState");
  LoadInHandlers(state, serverTick, prediction);
  if (prediction.IsRollback()) m_Context.m_ActionState = state.m_ActionStateData;
  m_ControlZones = state.m_ControlZonesThatPlayerIsIn;
  LoadCommonProtoState(state.m_CommonStateData, serverTick);
}

void PawnProto::LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick) {
  const ProfileScope scope("PawnProto.LoadRemoteProtoState");
  LoadInHandlers(state, serverTick);
  LoadCommonProtoState(state.m_CommonStateData, serverTick);
  if (state.m_CameraForward.IsFinite()) m_ControlInput.m_CameraForward = state.m_CameraForward;
}

void PawnProto::LoadCommonProtoState(const ProtoStateMessageData& state, int32_t serverTick) {
  const ProfileScope scope("PawnProto.LoadCommonProtoState");
  LoadInHandlers(state, serverTick);
}

void PawnProto::FillPredictedProtoState(ProtoStateLocalMessageData& state) const {
  const ProfileScope scope("PawnProtoClient.FillPredictedProtoState");
  AbilitySystem().FillProtoState(state);
  AbilitySystem().FillProtoState(state.m_CommonStateData);
  MovementSystemHandler().FillProtoState(state);
  state.m_ActionStateData = m_Context.m_ActionState;
  state.m_CommonStateData.m_Position = GetNode().Position();
  state.m_CommonStateData.m_Rotation = GetNode().Rotation();
}

}  // namespace Zanter
