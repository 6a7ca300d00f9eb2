#include "shared/bots/data/BotSkill.h"

#include "base/logging/Logs.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

#include <algorithm>
#include <cmath>

namespace Zanter {

float BotSkill::GetBotAttribute(const PawnProto& pawn, BotAttribute attribute) {
  return pawn.Settings().m_BotAttributes->GetBotAttribute(attribute, pawn.Difficulty());
}

/// Solves |distance + velocity * t| = speed * t for the time t.
Vec3 BotSkill::ComputeInterceptOffset(Vec3 shooterPosition, float projectileSpeed, Vec3 targetPosition,
                                      Vec3 targetVelocity) {
  const Vec3 distance = targetPosition - shooterPosition;
  const float a = projectileSpeed * projectileSpeed - targetVelocity.SquaredLength();
  const float b = 2 * Dot(distance, targetVelocity);
  const float discriminant = b * b + 4 * a * distance.SquaredLength();
  if (NearlyEqual(a, 0) || discriminant < 0) return {};

  const float root = std::sqrt(discriminant), first = (b - root) / (2 * a), second = (b + root) / (2 * a);
  const float time = first < 0 ? second : second < 0 ? first : Min(first, second);
  return targetVelocity * Max(time, 0);
}

}  // namespace Zanter
