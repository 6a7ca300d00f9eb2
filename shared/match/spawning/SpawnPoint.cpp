/*
 * Decides whether a point accepts a player and where around it the player is placed, and passes
 * activation on to an NPCSpawner on the same node. The spawner is looked up in OnStart, so
 * switches before that aren't forwarded.
 */
#include "shared/match/spawning/SpawnPoint.h"

#include "base/logging/Logs.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"
#include "shared/match/spawning/NPCSpawner.h"

namespace Zanter {

void SpawnPoint::Describe(Schema<SpawnPoint>& schema) {
  using T = SpawnPoint;
  schema.Fields<&T::m_EnableSpawnPoint, &T::m_SpawnPointType, &T::m_TeamFilter, &T::m_TeamID, &T::m_Priority,
                &T::m_AllowedPawnFilter, &T::m_SpawnPositions>();
}

void SpawnPoint::OnAwake(ZanterBehaviourRegister& rbr) {
  BaseMapIngredient::OnAwake(rbr);
  rbr.Set(this, true);
}

void SpawnPoint::OnStart() {
  m_NPCSpawner = GetNode().Find<NPCSpawner>();
  // A point without a spawner needs no identifier.
  if (!m_NPCSpawner || !Identifier().empty()) return;
  Logs::LogError(Logs::Cat::AI,
                 "The SpawnPoint [{0}] has an NPCSpawner component but no identifier - give the SpawnPoint a unique "
                 "identifier otherwise NPC spawning will not work",
                 GetNode().Name());
}

void SpawnPoint::OnSwitched(bool isActivated) {
  if (m_NPCSpawner) isActivated ? m_NPCSpawner->Activate() : m_NPCSpawner->Deactivate();
}

bool SpawnPoint::CanSpawnPlayer(uint8_t team, SpawningUtilities::TypeFilter filter) const {
  if (!m_EnableSpawnPoint || m_AllowedPawnFilter != PawnFilter::Player) return false;
  if (m_TeamFilter == TeamFilter::SpecificTeam && m_TeamID != team) return false;
  const bool isRespawn = filter == SpawningUtilities::TypeFilter::Respawn;
  // Refuses only the type that excludes the request: SpawnOnly for a respawn, RespawnOnly
  // otherwise. A point of another type accepts both.
  return m_SpawnPointType != (isRespawn ? Type::SpawnOnly : Type::RespawnOnly);
}

Vec3 SpawnPoint::GetPositionAroundSpawnPoint(int32_t playerIndexInTeam) const {
  // A negative index becomes a huge size_t and fails the bounds check, so it gets a calculated
  // position, as do an index past the end and an unset entry.
  const auto index = size_t(playerIndexInTeam);
  if (index < m_SpawnPositions.size() && m_SpawnPositions[index]) return m_SpawnPositions[index]->Position();
  Logs::LogInfo(Logs::Cat::GAMEPLAY,
                "Cannot spawn player {0} at spawn point {1}. The spawn position will be calculated instead.",
                playerIndexInTeam, GetNode().Name());
  // Alternates between both sides of the point: 0, -1, 1, -2, 2 …
  const int32_t steps = (playerIndexInTeam + 1) / 2;
  // Index 3 gives (3 + 1) / 2 = 2 steps and, being odd, -2; index 4 gives 5 / 2 = 2 and stays
  // positive. Vec3::Forward is a fixed axis, so the rotation of the node has no influence.
  return GetNode().Position() + Vec3::Forward * float(playerIndexInTeam % 2 ? -steps : steps);
}

}  // namespace Zanter
