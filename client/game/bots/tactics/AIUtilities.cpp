#include "client/game/bots/tactics/AIUtilities.h"

#include "base/logging/Logs.h"
#include "client/game/startup/boot/Main.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/bots/data/AISettings.h"
#include "shared/bots/data/NameGenerator.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/match/arena/GameModeItemManager.h"
#include "shared/match/spawning/NPCSpawner.h"
#include "shared/match/spawning/SpawnPoint.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

#include <algorithm>

namespace Zanter {

Ref<AISettings> AIUtilities::AISettings() {
  if (!m_AISettings) m_AISettings = Main::Instance->GlobalConfigsAsset()->m_AISettings;
  return m_AISettings;
}

BotCharacterSelector AIUtilities::CharacterSelector() {
  return {Main::Instance->PawnUtils(), AISettings().Get(), Main::Instance->GetWorld().GetRandom()};
}

std::string AIUtilities::ResolveBotName() {
  const Ref<NameGenerator> generator = AISettings()->m_NameGenerator;
  return generator ? GenerateRandomName(generator.Get()) : "";
}

std::string AIUtilities::GenerateRandomName(NameGenerator* generator) {
  if (generator) return generator->GetName();
  Logs::LogError(Logs::Cat::AI,
                 "Trying to generate a random name using an invalid name generator - Name \"Stranger\" was assigned");
  return "Stranger";
}

Ref<NPCSpawner> AIUtilities::ResolveNPCSpawner(const std::string& spawnPointIdentifier) {
  const Ref<SpawnPoint> point = SpawningUtilities::ResolveSpawnPoint(Main::Instance->GetWorld(), spawnPointIdentifier);
  return point ? point->GetNode().Find<NPCSpawner>() : nullptr;
}

bool AIUtilities::CanRespawnNPC(const std::string& assignedSpawnPointIdentifier) {
  const Ref<NPCSpawner> spawner = ResolveNPCSpawner(assignedSpawnPointIdentifier);
  return spawner && spawner->AllowRespawning();
}

bool AIUtilities::IsInsideAnyControlZone(const PawnProto& pawn, Ref<ControlZone>& zone) {
  const auto zones =
      Main::Instance->GameModeItemManager().GetAllRegisteredItemsOfType<ControlZone>(GameModeItemType::ControlZone);
  const auto found =
      std::ranges::find_if(zones, [&](const Ref<ControlZone>& each) { return each->IsPawnInsideTarget(pawn); });
  zone = found == zones.end() ? nullptr : *found;
  return bool(zone);
}

}  // namespace Zanter
