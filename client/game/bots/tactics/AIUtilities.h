#pragma once
#include "shared/bots/data/BotCharacterSelector.h"
#include "shared/bots/data/BotSkill.h"

#include <string>

namespace Zanter {

class AISettings;
class ControlZone;
class NameGenerator;
class NPCSpawner;
class PawnProto;

/// Helper functions for code that controls or spawns bots.
class AIUtilities : public BotSkill {
public:
  static constexpr uint8_t InvalidBhvTreeID = 255;

  /// Returns the settings from SetAISettings, or else those in Main's global configuration.
  static Ref<Zanter::AISettings> AISettings();
  static void SetAISettings(Ref<Zanter::AISettings> settings) { m_AISettings = settings; }

  /// Returns the functions that choose characters for bots, with these settings and Main's tables.
  static BotCharacterSelector CharacterSelector();

  /// Returns a name from the generator in the settings, or an empty string if there is no generator.
  static std::string ResolveBotName();
  /// Returns a random name. If the generator is null, logs an error and returns "Stranger".
  static std::string GenerateRandomName(NameGenerator* generator);

  /// Returns the spawner at a spawn point. Null if there is no such spawn point, or if it has no spawner.
  static Ref<NPCSpawner> ResolveNPCSpawner(const std::string& spawnPointIdentifier);
  static bool CanRespawnNPC(const std::string& assignedSpawnPointIdentifier);

  /// If the pawn is in several zones, `zone` is set to the one that was registered first.
  static bool IsInsideAnyControlZone(const PawnProto& pawn, Ref<ControlZone>& zone);

private:
  static inline Ref<Zanter::AISettings> m_AISettings;
};

}  // namespace Zanter
