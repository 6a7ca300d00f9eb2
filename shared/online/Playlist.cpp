#include "shared/online/Playlist.h"

#include "engine/type/FieldWriter.h"
#include "engine/type/Schema.h"

namespace Zanter {

using Engine::Schema;

void Playlist::MatchmakingData::Describe(Schema<MatchmakingData>& schema) {
  schema.Fields<&MatchmakingData::m_matchingTime, &MatchmakingData::m_ticketLifetime>();
}

void Playlist::Mode::Describe(Schema<Mode>& schema) {
  schema.Fields<&Mode::m_gameMode, &Mode::m_botMode, &Mode::m_maps, &Mode::m_teamAssignmentMode, &Mode::m_shuffleTeams,
                &Mode::m_botDifficulty, &Mode::m_alliedBotDifficulty>();
  schema.Annotate<&Mode::m_teamAssignmentMode>(Engine::WrittenAsNumber());
}

void Playlist::Describe(Schema<Playlist>& schema) {
  schema.Fields<&Playlist::m_identifier, &Playlist::m_matchmaking, &Playlist::m_gameType, &Playlist::m_modes>();
}

}  // namespace Zanter
