#pragma once
#include "engine/math/Quat.h"
#include "shared/pawn/core/BaseHandler.h"

namespace Zanter {
using namespace Engine;

enum class TeleportType : int32_t { Position, PositionAndRotation };

/// Moves a pawn, either according to its player's commands or to the position received from the server.
class BaseMovementSystemHandler : public BaseHandler {
public:
  HandlerID GetHandlerID() const final { return HandlerID::MovementSystem; }
  HandlerUpdateType GetUpdateType() const final { return HandlerUpdateType::Update | HandlerUpdateType::CommandTick; }

  virtual void RequestTeleport(Vec3 position, Quat rotation, TeleportType type) = 0;
  /// Direction of movement in the pawn's local space, as a unit vector or zero. Used by the animation.
  virtual Vec3 GetNormalizedVelocity() const = 0;
  virtual Vec3 GetCurrentPosition() const = 0;
};

}  // namespace Zanter
