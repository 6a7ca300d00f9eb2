#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Curve.h"

namespace Zanter {
using namespace Engine;

/// How a predicted pawn is shown after the server has moved it.
class AppliedMovementSettings : public Asset {
public:
  /// By the seconds since then: how much of the way to its true place the visible body goes in a frame. Ends at 1.
  Curve m_ClientRollbackLerpSpeedCurve;

  static void Describe(Schema<AppliedMovementSettings>& schema);
};

}  // namespace Zanter
