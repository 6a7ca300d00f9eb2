#include "shared/bots/data/AITarget.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"
#include "shared/pawn/core/PawnProto.h"

#include <algorithm>

namespace Zanter {

Vec3 IAITarget::GetPosition() const { return GetTransform().Position(); }

bool IControlZoneAITarget::InferTeamInZone(uint8_t team) const {
  return std::ranges::count(GetPawnsInsideTarget(), team, &PawnProto::GetTeamId) > 0;
}

float IControlZoneAITarget::GetContestedRatio() const {
  const std::vector<const PawnProto*> inside = GetPawnsInsideTarget();
  if (inside.empty()) return 0;
  const auto [owner, isCaptured] = GetControlZoneCapturedStateInfo();
  const auto owners = isCaptured ? std::ranges::count(inside, owner, &PawnProto::GetTeamId) : 0;
  return 1 - float(owners) / float(inside.size());
}

void SerializableAITargetTypeSelector::Describe(Schema<SerializableAITargetTypeSelector>& schema) {
  schema.Fields<&SerializableAITargetTypeSelector::m_TargetType>();
}

const std::type_info* SerializableAITargetTypeSelector::ResolveType() const {
  switch (m_TargetType) {
    case AITargetTypeEnum::Any: return &typeid(IAITarget);
    case AITargetTypeEnum::Pawn: return &typeid(IPawnAITarget);
    case AITargetTypeEnum::ControlZone: return &typeid(IControlZoneAITarget);
    case AITargetTypeEnum::Activable: return &typeid(IActivableAITarget);
  }
  return nullptr;
}

}  // namespace Zanter
