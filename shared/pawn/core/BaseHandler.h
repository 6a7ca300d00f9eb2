#pragma once
#include "base/core/Flags.h"
#include "shared/netcode/ticks/GameTime.h"

#include <cstdint>

namespace Zanter {

class PawnPredictionContext;
class PawnProto;
struct PawnContext;
struct ProtoStateLocalMessageData;
struct ProtoStateMessageData;
struct ProtoStateRemoteMessageData;

/// Index of a handler in the pawn's table. A pawn has at most one handler for each id.
enum class HandlerID : int32_t {
  AbilitySystem,
  Physics,
  MovementSystem,
  Animation,
  Feedback,
  Death,
  CollisionDisplay,
  UI,
  Contact,
  Camera,
  SwipeAttackPrecision,
  StatusEffect,
  DamageAwareness,
  Count,
};

/// The passes in which a handler is called.
enum class HandlerUpdateType : int32_t { None = 0, Update = 1, LateUpdate = 2, CommandTick = 4 };
constexpr bool EnableBitOperators(HandlerUpdateType) { return true; }

/// Base class for one aspect of a pawn, such as its abilities, its movement or its camera. The pawn calls its handlers
/// in a fixed order and passes them the state received from the server. They share data through the PawnContext.
class BaseHandler {
public:
  BaseHandler() = default;
  BaseHandler(const BaseHandler&) = delete;
  virtual ~BaseHandler() = default;

  virtual HandlerUpdateType GetUpdateType() const = 0;
  virtual HandlerID GetHandlerID() const = 0;

  void Initialize(PawnProto& owner) {
    m_PawnProto = &owner;
    OnInitialize(owner);
  }
  virtual void OnDestroying() {}

  virtual void OnUpdate(float /*deltaTime*/, PawnContext&) {}
  virtual void OnLateUpdate(float /*deltaTime*/) {}
  virtual void OnCommandTick(const GameTime&, PawnContext&) {}

  /// Called when this client's player gets control of the pawn.
  virtual void OnGiveControl() {}

  // These write the handler's part of the predicted state.
  virtual void FillProtoState(ProtoStateLocalMessageData&) const {}
  virtual void FillProtoState(ProtoStateMessageData&) const {}

  // These read the state received from the server: the first that of the local player's pawn, the second that of all
  // other pawns, and the third the part that is common to all pawns.
  virtual void LoadProtoState(const ProtoStateLocalMessageData&, int32_t /*serverTick*/, const PawnPredictionContext&) {
  }
  virtual void LoadProtoState(const ProtoStateRemoteMessageData&, int32_t /*serverTick*/) {}
  virtual void LoadProtoState(const ProtoStateMessageData&, int32_t /*serverTick*/) {}

protected:
  virtual void OnInitialize(PawnProto& owner) = 0;

  PawnProto* m_PawnProto = nullptr;  // owns this handler
};

}  // namespace Zanter
