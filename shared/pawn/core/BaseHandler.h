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

/// The places in a pawn's handler table.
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

/// When a handler is called.
enum class HandlerUpdateType : int32_t { None = 0, Update = 1, LateUpdate = 2, CommandTick = 4 };
constexpr bool IsFlags(HandlerUpdateType) { return true; }

/// One side of a pawn: its abilities, its movement, its camera. The pawn calls its handlers in a fixed order and hands
/// them what the server tells of it; they meet in the pawn's context.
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

  /// The player of this client has got the pawn.
  virtual void OnGiveControl() {}

  // Writes the handler's part of what is predicted.
  virtual void FillProtoState(ProtoStateLocalMessageData&) const {}
  virtual void FillProtoState(ProtoStateMessageData&) const {}

  // What the server tells: of the player's own pawn, of anybody else's, and of each.
  virtual void LoadProtoState(const ProtoStateLocalMessageData&, int32_t /*serverTick*/, const PawnPredictionContext&) {
  }
  virtual void LoadProtoState(const ProtoStateRemoteMessageData&, int32_t /*serverTick*/) {}
  virtual void LoadProtoState(const ProtoStateMessageData&, int32_t /*serverTick*/) {}

protected:
  virtual void OnInitialize(PawnProto& owner) = 0;

  PawnProto* m_PawnProto = nullptr;  // owns this handler
};

}  // namespace Zanter
