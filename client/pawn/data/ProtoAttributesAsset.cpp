#include "client/pawn/data/ProtoAttributesAsset.h"

#include "engine/content/Content.h"
#include "engine/type/Schema.h"

namespace Zanter {

Ref<ProtoAttributesAsset> ProtoAttributesAsset::GetProtoAttributesAsset(Content& content) {
  return content.Load<ProtoAttributesAsset>("PawnAttributes/ProtoAttributes");
}

void ProtoAttributesAsset::Describe(Schema<ProtoAttributesAsset>& schema) {
  using T = ProtoAttributesAsset;
  schema.Fields<&T::m_directionInputModifier, &T::m_maxHorizontalForce, &T::m_maxVerticalForce, &T::m_maxForwardBanking,
                &T::m_maxSideBanking, &T::m_yawFollowSpeed, &T::m_bankingSpeed, &T::m_maxSpeed,
                &T::m_breakImpulseFactor>();
}

}  // namespace Zanter
