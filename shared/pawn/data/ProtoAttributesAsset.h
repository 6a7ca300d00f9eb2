#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Curve.h"

namespace Engine {
class Content;
}

namespace Zanter {
using namespace Engine;

/// How a type of pawn tilts and accelerates. The global configuration has one asset for each type.
class PawnAttributesAsset : public Asset {
public:
  Curve m_directionInputModifier;
  float m_maxHorizontalForce = 0, m_maxVerticalForce = 0;
  float m_maxForwardBanking = 0, m_maxSideBanking = 0;
  float m_yawFollowSpeed = 0, m_bankingSpeed = 0;
  float m_maxSpeed = 0, m_breakImpulseFactor = 0;

  static void Describe(Schema<PawnAttributesAsset>& schema);
};

class ProtoAttributesAsset : public PawnAttributesAsset {
public:
  /// Returns null if the file is missing.
  static Ref<ProtoAttributesAsset> GetProtoAttributesAsset(Content& content);
};

class DroneAttributesAsset : public PawnAttributesAsset {
public:
  /// Returns null if the file is missing.
  static Ref<DroneAttributesAsset> GetDroneAttributesAsset(Content& content);
};

}  // namespace Zanter
