#include "shared/netcode/replication/NetworkedTemplatePoolSettings.h"

#include "base/logging/Logs.h"
#include "engine/object/Node.h"
#include "engine/physics/Collider.h"
#include "engine/type/Schema.h"

namespace Zanter {

void NetworkedTemplatePoolDefinition::Describe(Schema<NetworkedTemplatePoolDefinition>& schema) {
  using Definition = NetworkedTemplatePoolDefinition;
  schema.Fields<&Definition::m_TemplateType, &Definition::m_ClientTemplate, &Definition::m_PoolSize>();
  schema.Optional<&Definition::m_ServerTemplate>();
}

void NetworkedTemplatePoolSettings::Describe(Schema<NetworkedTemplatePoolSettings>& schema) {
  schema.Fields<&NetworkedTemplatePoolSettings::m_NetworkedTemplatePoolDefinitions>();
}

Ref<Collider> NetworkedTemplatePoolSettings::FindCollider(NetworkedTemplatePoolID type) const {
  for (const NetworkedTemplatePoolDefinition& pool : m_NetworkedTemplatePoolDefinitions) {
    if (pool.m_TemplateType == type && pool.m_ServerTemplate) return pool.m_ServerTemplate->Find<Collider>();
  }
  return nullptr;
}

RuntimeNetworkedTemplatePoolSettings::RuntimeNetworkedTemplatePoolSettings(std::span<const Skater> skaters) {
  for (const Skater& skater : skaters) {
    if (!skater.m_pools) {
      Logs::LogError(Logs::Cat::GAMEPLAY, "{0} names no NetworkedTemplatePoolSettings, which is not allowed.",
                     skater.m_settingsName);
      return;
    }
    for (const NetworkedTemplatePoolDefinition& needed : skater.m_pools->m_NetworkedTemplatePoolDefinitions) {
      const auto id = size_t(needed.m_TemplateType);
      if (id >= PoolCount) continue;
      NetworkedTemplatePoolDefinition& all = m_RuntimePoolDefinitions[id];
      all.m_TemplateType = needed.m_TemplateType;
      all.SetupTemplates(needed);
      all.m_PoolSize.IncrementByPoolSize(needed.m_PoolSize);
    }
  }
}

}  // namespace Zanter
