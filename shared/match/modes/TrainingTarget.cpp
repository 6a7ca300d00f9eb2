#include "shared/match/modes/TrainingTarget.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void TrainingTarget::Describe(Schema<TrainingTarget>& schema) {
  schema.Fields<&TrainingTarget::m_Target, &TrainingTarget::m_TrackPositions>();
}

void TrainingTarget::MoveTo(int32_t trackPosition) {
  if (trackPosition == m_currentTrackPosition || size_t(trackPosition) >= m_TrackPositions.size()) return;
  m_currentTrackPosition = trackPosition;
  m_Target->GetNode().Parent()->SetPosition(m_TrackPositions[size_t(trackPosition)]->Position());
}

}  // namespace Zanter
