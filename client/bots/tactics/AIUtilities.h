#pragma once
#include "client/bots/data/BotAttributes.h"
#include "engine/math/Vec3.h"

#include <string>

namespace Zanter {

class AISettings;
class ControlZone;
class NameGenerator;
class PawnProto;

/// What code that drives or spawns bots asks for.
class AIUtilities {
public:
  static constexpr int32_t InvalidBehaviorDataID = -1;
  static constexpr uint8_t InvalidBhvTreeID = 255;

  /// Those that were set, or else those of Main's global configuration.
  static Ref<Zanter::AISettings> AISettings();
  static void SetAISettings(Ref<Zanter::AISettings> settings) { m_AISettings = settings; }

  /// Of the pawn's character, at the pawn's difficulty.
  static float GetBotAttribute(const PawnProto& pawn, BotAttribute attribute);
  /// From the generator of the settings; empty without one.
  static std::string ResolveBotName();
  /// "Stranger", and an error, without a generator.
  static std::string GenerateRandomName(NameGenerator* generator);

  /// Of several, the one that was registered first.
  static bool IsInsideAnyControlZone(const PawnProto& pawn, Ref<ControlZone>& zone);

  /// How far the target moves until a projectile that is fired now meets it. Zero when none can.
  static Vec3 ComputeInterceptOffset(Vec3 shooterPosition, float projectileSpeed, Vec3 targetPosition,
                                     Vec3 targetVelocity);

private:
  static inline Ref<Zanter::AISettings> m_AISettings;
};

}  // namespace Zanter
