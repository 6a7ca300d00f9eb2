#include "shared/pawn/data/ProtoAttributesAsset.h"

#include "engine/content/Content.h"
#include "engine/type/Schema.h"

namespace Zanter {

Ref<ProtoAttributesAsset> ProtoAttributesAsset::GetProtoAttributesAsset(Content& content) {
  return content.Load<ProtoAttributesAsset>("PawnAttributes/ProtoAttributes");
}

Ref<DroneAttributesAsset> DroneAttributesAsset::GetDroneAttributesAsset(Content& content) {
  return content.Load<DroneAttributesAsset>("PawnAttributes/DroneAttributes");
}

void PawnAttributesAsset::Describe(Schema<PawnAttributesAsset>& schema) {
  using T = PawnAttributesAsset;
  schema.Fields<&T::m_directionInputModifier, &T::m_maxHorizontalForce, &T::m_maxVerticalForce, &T::m_maxForwardBanking,
                &T::m_maxSideBanking, &T::m_yawFollowSpeed, &T::m_bankingSpeed, &T::m_maxSpeed,
                &T::m_breakImpulseFactor>();
}

}  // namespace Zanter
