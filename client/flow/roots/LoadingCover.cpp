/*
 * Adds up real time each frame and raises its event a single time, when the minimum is reached.
 */
#include "client/flow/roots/LoadingCover.h"

#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void LoadingCover::Describe(Schema<LoadingCover>& schema) { schema.Fields<&LoadingCover::m_MinimumShowTime>(); }

void LoadingCover::EachFrame() {
  m_ElapsedSeconds += GetWorld().GetTime().RealDelta();
  if (m_Complete || m_ElapsedSeconds < m_MinimumShowTime) return;
  // Set before the event, so that a callback added by a handler runs at once.
  m_Complete = true;
  OnComplete.Raise();
}

}  // namespace Zanter
