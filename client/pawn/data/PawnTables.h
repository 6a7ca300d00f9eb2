#pragma once
#include "client/abilities/data/ProjectileData.h"
#include "client/bots/data/BehaviorData.h"
#include "client/pawn/data/AssetIds.h"
#include "client/pawn/data/PawnDescriptor.h"
#include "client/pawn/data/PawnSettings.h"
#include "client/startup/assets/GlobalConfigsAsset.h"

namespace Engine {
class Content;
}

namespace Zanter {

/// The assets that pawns are made of, and what holds for all of them. Client and server load the same files.
struct PawnTables {
  AssetIds<PawnSettings> m_PawnSettings;
  AssetIds<PawnDescriptor> m_PawnDescriptors;
  AssetIds<BehaviorData> m_BehaviorData;
  AssetIds<BaseProjectileData> m_Projectiles;
  Ref<GlobalConfigsAsset> m_GlobalConfigs;

  PawnTables() = default;
  PawnTables(Content& content, Ref<GlobalConfigsAsset> globalConfigs);

  BaseProjectileData* ResolveProjectileData(int32_t id) const { return m_Projectiles.Resolve(id); }
  int32_t ResolveProjectileID(const BaseProjectileData* data) const { return m_Projectiles.ResolveID(data); }

  /// The first character with that weapon, or the first at all. None without characters.
  PawnDescriptor* ResolveWeaponClass(WeaponClass weaponClass) const;
};

}  // namespace Zanter
