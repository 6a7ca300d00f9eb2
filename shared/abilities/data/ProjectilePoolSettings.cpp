#include "shared/abilities/data/ProjectilePoolSettings.h"

#include "base/logging/Logs.h"
#include "engine/text/Format.h"
#include "engine/type/Schema.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {

void ProjectilePoolDefinition::Describe(Schema<ProjectilePoolDefinition>& schema) {
  schema.Fields<&ProjectilePoolDefinition::m_ProjectileType, &ProjectilePoolDefinition::m_PoolSize>();
}

void ProjectilePoolSettings::Describe(Schema<ProjectilePoolSettings>& schema) {
  schema.Fields<&ProjectilePoolSettings::m_ProjectilePoolDefinitions>();
}

RuntimeProjectilePoolSettings::RuntimeProjectilePoolSettings(std::span<const PawnSettings* const> players) {
  for (const PawnSettings* settings : players) {
    if (!settings) continue;
    if (!settings->m_ProjectilePoolSettings) {
      Logs::LogError(Logs::Cat::GAMEPLAY, "No ProjectilePoolSettings was specified in {0}, which is not allowed.",
                     settings->Name());
      return;
    }
    for (const ProjectilePoolDefinition& needed : settings->m_ProjectilePoolSettings->m_ProjectilePoolDefinitions) {
      const auto kind = size_t(needed.m_ProjectileType);
      if (kind < ProjectilePoolCount) m_RuntimePoolSizes[kind].IncrementByPoolSize(needed.m_PoolSize);
    }
  }
}

TypeSafeID<INetworkedState> ProjectileNetworkId(ProjectilePoolID kind, int slot) {
  return TypeSafeID<INetworkedState>(Format("{0}Projectile{1}", NameOf(kind), slot));
}

}  // namespace Zanter
