#include "shared/match/data/ArenaStartConfig.h"

#include "shared/netcode/messages/match/SpawnInfoMessageData.h"

namespace Zanter {

void ArenaStartConfig::Reset() {
  ArenaStartConfig fresh;
  fresh.m_allowDropIn = false;
  fresh.CopyTo(*this);
}

void ArenaStartConfig::CopyTo(ArenaStartConfig& destination) const {
  ArenaStartConfig copy = *this;
  copy.m_teamAssignmentMode = destination.m_teamAssignmentMode;
  copy.m_ShuffleTeams = destination.m_ShuffleTeams;
  for (auto& spawnInfo : copy.m_playerSpawnInfos) spawnInfo = std::make_shared<SpawnInfoMessageData>(*spawnInfo);
  destination = std::move(copy);
}

}  // namespace Zanter
