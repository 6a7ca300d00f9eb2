/*
 * Assembles a pawn out of handlers and passes time and server states on to them. m_Handlers owns
 * them, while the three update lists, m_AbilitySystem and m_Movement only borrow, so a change to
 * one must keep the others in step. In a tick, m_ControlInput goes into m_Context, and the
 * handlers listed for ticks run with that one context in the order of registration. Server states
 * reach all handlers, listed or not. A predicted state goes the other way, out of the ability
 * system and the node.
 */
#include "client/pawn/PawnProto.h"

#include "client/pawn/AppliedMovementSystemHandler.h"
#include "client/pawn/NaiveReplicaMovementSystemHandler.h"
#include "client/pawn/PawnCollider.h"
#include "client/pawn/PawnTables.h"
#include "client/pawn/PhysicHandler.h"
#include "engine/physics/Walker.h"

#include <algorithm>
#include <stdexcept>

namespace Zanter {
namespace {

/// The character's own, or those that the spawn record puts in their place.
const PawnSettings& ChooseSettings(const PawnTables& tables, const PawnDescriptor& descriptor, int32_t overrideId) {
  // An id that resolves to nothing is logged, and the descriptor's settings are used. The
  // descriptor is not even looked at when the override resolves. The pawn keeps the result by
  // reference, so the settings must outlive it.
  if (overrideId != AssetIds<PawnSettings>::InvalidID) {
    if (const PawnSettings* settings = tables.m_PawnSettings.Resolve(overrideId)) return *settings;
    Logs::LogError(Logs::Cat::GAMEPLAY, "There are no pawn settings with id {0}; {1} keeps its own", overrideId,
                   descriptor.m_DisplayName);
  }
  if (!descriptor.m_PawnSettings) throw std::invalid_argument("The pawn " + descriptor.Path() + " has no settings");
  return *descriptor.m_PawnSettings;
}

Ref<Walker> FindWalker(const Node& owner) {
  const Ref<Walker> walker = owner.Find<Walker>();
  if (!walker) throw std::invalid_argument("The pawn's node " + owner.Name() + " has no walker");
  return walker;
}

}  // namespace

// Members are initialised in the order of their declaration, so m_Settings must stay declared
// before m_Context, which is built from it. Both helpers that throw run here, before any collider
// points to this pawn.
PawnProto::PawnProto(ISimulationWorld& world, Node& owner, const SpawnInfoMessageData& spawnInfo,
                     const PawnDescriptor& descriptor, std::unique_ptr<BaseMovementSystemHandler> movement)
    : m_World(world),
      m_CharacterController(FindWalker(owner)),
      m_Descriptor(descriptor),
      m_Settings(ChooseSettings(world.Tables(), descriptor, spawnInfo.m_pawnSettingsOverrideID)),
      m_Context(m_Settings),
      m_NetworkID(spawnInfo.m_networkId),
      m_playerID(spawnInfo.m_playerID),
      m_Name(spawnInfo.m_name),
      m_AssignedSpawnPointID(spawnInfo.m_assignedSpawnPointID),
      m_BotDifficulty(BotDifficulty(spawnInfo.m_botDifficulty)),
      m_BehaviorData(world.Tables().m_BehaviorData.Resolve(spawnInfo.m_behaviorDataID)),
      m_IsBot(spawnInfo.m_isReplacementBot) {
  // Filled before the first handler is registered, because Initialize hands the whole pawn to the
  // handler.
  m_Blackboard.m_Character = &owner;
  m_Blackboard.m_TeamId = spawnInfo.m_team;
  m_Blackboard.m_PlayerIdInTeam = spawnInfo.m_playerIdInTeam;
  m_Blackboard.m_SelectedSkin = spawnInfo.m_pawnSkin;
  m_Blackboard.m_NavAgentWrapper.SnapToPosition(owner.Position());
  ClaimColliders(this);

  auto abilitySystem = std::make_unique<AbilitySystemHandler>();
  // The plain pointers are taken before the moves empty the unique_ptrs. They stay good when
  // m_Handlers grows, as only the owners move, not the handlers.
  m_AbilitySystem = abilitySystem.get();
  m_Movement = movement.get();
  RegisterHandler(std::move(abilitySystem));
  RegisterHandler(std::move(movement));
  RegisterHandler(std::make_unique<PhysicHandler>());
}

PawnProto::~PawnProto() {
  // Every handler hears of the end while all of them still exist. The members, and with them the
  // handlers, are destroyed only after this body.
  for (const auto& handler : m_Handlers) handler->OnDestroying();
  // Otherwise the colliders would keep a pointer to a dead pawn. The test is needed because
  // GetNode goes through the walker.
  if (m_CharacterController) ClaimColliders(nullptr);
}

void PawnProto::ClaimColliders(PawnProto* pawn) const {
  for (const Ref<PawnCollider>& collider : GetNode().FindAll<PawnCollider>()) collider->SetPawnProto(pawn);
}

Node& PawnProto::GetNode() const { return m_CharacterController->GetNode(); }
// Only the node's own scale counts, not that of its parents: a walker of height 2 on a node with y
// scale 1.5 gives 3.
float PawnProto::Height() const { return m_CharacterController->Height() * GetNode().LocalPose().m_scale.y; }

bool PawnProto::IsPlayerOrPlayerReplacement() const {
  return !m_IsBot || BehaviorData::TakesPlayersPlace(m_BehaviorData);
}

// The handler table --------------------------------------------------------------------------------------------------

void PawnProto::RegisterHandler(std::unique_ptr<BaseHandler> handler) {
  if (!handler) return Logs::LogError(Logs::Cat::GAMEPLAY, "Registering invalid BaseHandler");
  const HandlerID id = handler->GetHandlerID();
  // The unsigned casts let one comparison catch both ends: an id of -1 becomes 4294967295 and is
  // refused like one that is too large.
  if (uint32_t(id) >= uint32_t(HandlerID::Count)) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "Registering Handler with invalid ID {0}", int(id));
  }
  if (GetHandler(id)) return Logs::LogError(Logs::Cat::GAMEPLAY, "Handler {0} was already registered ", NameOf(id));

  const HandlerUpdateType type = handler->GetUpdateType();
  // The flags combine, so a handler can stand in several lists, or in none and still receive
  // server states.
  if (HasAny(type, HandlerUpdateType::Update)) m_UpdateList.push_back(handler.get());
  if (HasAny(type, HandlerUpdateType::LateUpdate)) m_LateUpdateList.push_back(handler.get());
  if (HasAny(type, HandlerUpdateType::CommandTick)) m_CommandTickList.push_back(handler.get());
  m_Handlers.push_back(std::move(handler));
  // Comes last, so that the handler can already be found through GetHandler while it initialises.
  // The parameter is empty after the move, hence back().
  m_Handlers.back()->Initialize(*this);
}

BaseHandler* PawnProto::GetHandler(HandlerID id) const {
  const auto found = std::ranges::find(m_Handlers, id, [](const auto& handler) { return handler->GetHandlerID(); });
  return found == m_Handlers.end() ? nullptr : found->get();
}

// Needs a handler, not null. The new one inherits the list places of the old; its own
// GetUpdateType is not asked, so it gets exactly the calls that the old one got.
void PawnProto::ReplaceMovement(std::unique_ptr<BaseMovementSystemHandler> movement) {
  BaseHandler* const previous = m_Movement;
  for (HandlerList* list : {&m_UpdateList, &m_LateUpdateList, &m_CommandTickList}) {
    std::ranges::replace(*list, previous, static_cast<BaseHandler*>(movement.get()));
  }
  m_Movement = movement.get();
  // The old handler is still alive here, though Movement() already returns the new one. The
  // assignment below destroys it, so nothing may use previous after that.
  previous->OnDestroying();
  *std::ranges::find(m_Handlers, previous, &std::unique_ptr<BaseHandler>::get) = std::move(movement);
  m_Movement->Initialize(*this);
}

void PawnProto::GiveControl(bool enableLocalPrediction) {
  // Set before the exchange, so that the new movement can read it in Initialize. OnGiveControl
  // follows for all handlers, the new movement included.
  m_IsLocalPredictionEnabled = enableLocalPrediction;
  if (enableLocalPrediction) {
    ReplaceMovement(std::make_unique<AppliedMovementSystemHandler>());
  } else {
    ReplaceMovement(std::make_unique<NaiveReplicaMovementSystemHandler>());
  }
  for (const auto& handler : m_Handlers) handler->OnGiveControl();
}

// Time ---------------------------------------------------------------------------------------------------------------

void PawnProto::OnUpdate(float deltaTime) {
  for (BaseHandler* handler : m_UpdateList) handler->OnUpdate(deltaTime, m_Context);
}

void PawnProto::OnLateUpdate(float deltaTime) {
  for (BaseHandler* handler : m_LateUpdateList) handler->OnLateUpdate(deltaTime);
}

void PawnProto::OnCommandTick(const GameTime& commandTime) {
  m_Context.Setup(m_ControlInput);
  for (BaseHandler* handler : m_CommandTickList) handler->OnCommandTick(commandTime, m_Context);
  // Cleared once all handlers have run, so the parts set for one tick don't carry over into frame
  // updates or the next tick.
  m_Context.SetColliderParts(ColliderParts::None);
}

// The server's word --------------------------------------------------------------------------------------------------

void PawnProto::LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                               const PawnPredictionContext& prediction) {
  // Two passes: every handler has taken the part for the own pawn before any of them gets the
  // common part.
  LoadInHandlers(state, serverTick, prediction);
  m_ControlZones = state.m_ControlZonesThatPlayerIsIn;
  LoadInHandlers(state.m_CommonStateData, serverTick);
}

void PawnProto::LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick) {
  LoadInHandlers(state, serverTick);
  LoadInHandlers(state.m_CommonStateData, serverTick);
  // A NaN or infinite direction is dropped and the last good one stays, as it would spread through
  // all that is computed from it.
  if (state.m_CameraForward.IsFinite()) m_ControlInput.m_CameraForward = state.m_CameraForward;
}

void PawnProto::FillPredictedProtoState(ProtoStateLocalMessageData& state) const {
  m_AbilitySystem->FillProtoState(state);
  m_AbilitySystem->FillProtoState(state.m_CommonStateData);
  // The pose is read from the node itself, so this has to be called after the movement of the tick
  // in question.
  state.m_CommonStateData.m_Position = GetNode().Position();
  state.m_CommonStateData.m_Rotation = GetNode().Rotation();
}

}  // namespace Zanter
