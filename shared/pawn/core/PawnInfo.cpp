#include "shared/pawn/core/PawnInfo.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"
#include "shared/pawn/data/ProtoAttributesAsset.h"

namespace Zanter {

void PawnInfo::InitializePawnInfo(Node& owner, const SpawnInfoMessageData& spawnInfo,
                                  const Ref<Zanter::TeamCustomizationDescriptor>& team) {
  m_Owner = &owner;
  spawnInfo.CopyTo(m_PlayerSpawnInfo);
  m_PlayerSpawnInfo.m_presets = spawnInfo.m_presets;
  m_TeamCustomizationDescriptor = team;
}

void ProtoInfo::CCCProtoInfo::Describe(Schema<CCCProtoInfo>& schema) {
  schema.Optional<&CCCProtoInfo::m_ProtoAttributesAsset>();
}

void ProtoInfo::Describe(Schema<ProtoInfo>& schema) { schema.Fields<&ProtoInfo::m_CCCProtoInfoData>(); }

}  // namespace Zanter
