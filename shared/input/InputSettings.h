#pragma once
#include "engine/content/Asset.h"

namespace Zanter {
using namespace Engine;

/// Angles in degrees within which the left stick snaps to the nearest axis.
class InputSettings : public Asset {
public:
  float m_UpLSDeadZone = 0, m_DownLSDeadZone = 0, m_RightLSDeadZone = 0, m_LeftLSDeadZone = 0;

  static void Describe(Schema<InputSettings>& schema);
};

}  // namespace Zanter
