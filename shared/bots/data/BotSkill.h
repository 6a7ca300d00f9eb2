#pragma once
#include "engine/math/Vec3.h"
#include "shared/bots/data/BotAttributes.h"

namespace Zanter {

class PawnProto;

/// The part of AIUtilities that doesn't depend on the client, so that bots on the server can use it as well.
class BotSkill {
public:
  /// Returns the value for the pawn's character at the pawn's difficulty.
  static float GetBotAttribute(const PawnProto& pawn, BotAttribute attribute);
  /// Returns how far the target will move until a projectile fired now hits it. Zero if it can't be hit.
  static Vec3 ComputeInterceptOffset(Vec3 shooterPosition, float projectileSpeed, Vec3 targetPosition,
                                     Vec3 targetVelocity);
};

}  // namespace Zanter
