#include "server/MatchOrder.h"

#include "engine/type/Schema.h"

namespace Zanter::Server {

void Seat::Describe(Schema<Seat>& schema) { schema.Fields<&Seat::m_ProfileId, &Seat::m_Team>(); }

void MatchOrder::Describe(Schema<MatchOrder>& schema) {
  schema.Fields<&MatchOrder::m_SessionId, &MatchOrder::m_PlaylistId, &MatchOrder::m_Arena, &MatchOrder::m_Mode,
                &MatchOrder::m_Players, &MatchOrder::m_Spectators, &MatchOrder::m_Bots, &MatchOrder::m_Difficulty,
                &MatchOrder::m_SimulationLevel, &MatchOrder::m_Pace, &MatchOrder::m_GameDuration, &MatchOrder::m_Seed,
                &MatchOrder::m_DebugData>();
}

}  // namespace Zanter::Server
