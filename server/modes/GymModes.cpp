#include "server/modes/GymModes.h"

#include "shared/match/modes/GameModeBlueprints.h"

namespace Zanter::Server {

void ShootingRange::Tick(int32_t, double now) {
  const auto* range = dynamic_cast<const GameModeBlueprintTraining*>(m_context.m_match.Arena().Blueprint().Get());
  if (!range || range->m_trainingTargetList.empty()) return;
  const size_t positions = range->m_trainingTargetList.front().m_TrackPositions.size();
  if (positions > 0)
    m_token.m_currentTargetPosition = int32_t(size_t((now - *m_begun) / SecondsAtEachPosition) % positions);
}

}  // namespace Zanter::Server
