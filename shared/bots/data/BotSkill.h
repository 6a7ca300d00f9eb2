#pragma once
#include "engine/math/Vec3.h"
#include "shared/bots/data/BotAttributes.h"

namespace Zanter {

class PawnProto;

/// That part of the AIUtilities which needs no client, so that the server's bots use it too.
class BotSkill {
public:
  /// Of the pawn's character, at the pawn's difficulty.
  static float GetBotAttribute(const PawnProto& pawn, BotAttribute attribute);
  /// How far the target moves until a projectile that is fired now meets it. Zero when none can.
  static Vec3 ComputeInterceptOffset(Vec3 shooterPosition, float projectileSpeed, Vec3 targetPosition,
                                     Vec3 targetVelocity);
};

}  // namespace Zanter
