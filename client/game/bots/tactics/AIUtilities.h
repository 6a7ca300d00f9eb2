#pragma once
#include "shared/bots/data/BotCasting.h"
#include "shared/bots/data/BotSkill.h"

#include <string>

namespace Zanter {

class AISettings;
class ControlZone;
class NameGenerator;
class NPCSpawner;
class PawnProto;

/// What code that drives or spawns bots asks for.
class AIUtilities : public BotSkill {
public:
  static constexpr uint8_t InvalidBhvTreeID = 255;

  /// Those that were set, or else those of Main's global configuration.
  static Ref<Zanter::AISettings> AISettings();
  static void SetAISettings(Ref<Zanter::AISettings> settings) { m_AISettings = settings; }

  /// With those settings and the tables of Main.
  static BotCasting Casting();

  /// From the generator of the settings; empty without one.
  static std::string ResolveBotName();
  /// "Stranger", and an error, without a generator.
  static std::string GenerateRandomName(NameGenerator* generator);

  /// None when there is no such spawn point, or it has no spawner.
  static Ref<NPCSpawner> ResolveNPCSpawner(const std::string& spawnPointIdentifier);
  static bool CanRespawnNPC(const std::string& assignedSpawnPointIdentifier);

  /// Of several, the one that was registered first.
  static bool IsInsideAnyControlZone(const PawnProto& pawn, Ref<ControlZone>& zone);

private:
  static inline Ref<Zanter::AISettings> m_AISettings;
};

}  // namespace Zanter
