/*
 * Registers the rollback curve as the one field in the schema of AppliedMovementSettings.
 */
#include "shared/pawn/data/AppliedMovementSettings.h"

#include "engine/type/Schema.h"

namespace Zanter {

void AppliedMovementSettings::Describe(Schema<AppliedMovementSettings>& schema) {
  schema.Fields<&AppliedMovementSettings::m_ClientRollbackLerpSpeedCurve>();
}

}  // namespace Zanter
