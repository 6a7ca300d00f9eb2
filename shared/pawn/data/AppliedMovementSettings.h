#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Curve.h"

namespace Zanter {
using namespace Engine;

/// How the visible body of a predicted pawn moves after a correction by the server.
class AppliedMovementSettings : public Asset {
public:
  /// Fraction of the remaining distance to the corrected position that the visible body covers in one frame, depending
  /// on the seconds since the correction. The curve must end at 1.
  Curve m_ClientRollbackLerpSpeedCurve;

  static void Describe(Schema<AppliedMovementSettings>& schema);
};

}  // namespace Zanter
