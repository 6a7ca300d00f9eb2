#pragma once
#include "engine/math/Quat.h"
#include "shared/pawn/core/BaseHandler.h"

namespace Zanter {
using namespace Engine;

enum class TeleportType : int32_t { Position, PositionAndRotation };

/// Moves a pawn: by its player's commands, or to where the server says.
class BaseMovementSystemHandler : public BaseHandler {
public:
  HandlerID GetHandlerID() const final { return HandlerID::MovementSystem; }
  HandlerUpdateType GetUpdateType() const final { return HandlerUpdateType::Update | HandlerUpdateType::CommandTick; }

  virtual void RequestTeleport(Vec3 position, Quat rotation, TeleportType type) = 0;
  /// Where it goes, seen from the pawn: of length 1, or zero. Its animation follows it.
  virtual Vec3 GetNormalizedVelocity() const = 0;
  virtual Vec3 GetCurrentPosition() const = 0;
};

}  // namespace Zanter
