#include "client/pawn/data/PawnTables.h"

#include "engine/content/Content.h"

namespace Zanter {

PawnTables::PawnTables(Content& content, Ref<GlobalConfigsAsset> globalConfigs)
    : m_PawnSettings(content.LoadAll<PawnSettings>("PawnSettings")),
      m_PawnDescriptors(content.LoadAll<PawnDescriptor>("PawnDescriptors")),
      m_BehaviorData(content.LoadAll<BehaviorData>("BehaviorData")),
      m_Projectiles(content.LoadAll<BaseProjectileData>("Data")),
      m_GlobalConfigs(globalConfigs) {}

PawnDescriptor* PawnTables::ResolveWeaponClass(WeaponClass weaponClass) const {
  for (const Ref<PawnDescriptor>& descriptor : m_PawnDescriptors) {
    if (descriptor->m_PawnWeaponClass == weaponClass) return descriptor.Get();
  }
  return m_PawnDescriptors.Resolve(0);
}

}  // namespace Zanter
