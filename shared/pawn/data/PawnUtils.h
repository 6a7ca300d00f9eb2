#pragma once
#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/abilities/data/ProjectileData.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/bots/data/BehaviorData.h"
#include "shared/match/data/BotDifficulty.h"
#include "shared/pawn/data/AssetIds.h"
#include "shared/pawn/data/FightAttitude.h"
#include "shared/pawn/data/PawnDescriptor.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Engine {
class Content;
class Label;
}  // namespace Engine

namespace Zanter {

class ISimulationWorld;
class PawnBase;

/// Tables of the assets that define pawns, and the configuration common to all of them. Client and server load the same
/// files.
struct PawnUtils {
  AssetIds<PawnSettings> m_PawnSettings;
  AssetIds<PawnDescriptor> m_PawnDescriptors;
  AssetIds<BehaviorData> m_BehaviorData;
  AssetIds<BaseAbilityData> m_Abilities;
  AssetIds<BaseProjectileData> m_Projectiles;
  Ref<GlobalConfigsAsset> m_GlobalConfigs;

  PawnUtils() = default;
  PawnUtils(Content& content, Ref<GlobalConfigsAsset> globalConfigs);

  BaseAbilityData* ResolveAbility(int32_t id) const { return m_Abilities.Resolve(id); }
  int32_t ResolveAbilityID(const BaseAbilityData* data) const { return m_Abilities.ResolveID(data); }
  BaseProjectileData* ResolveProjectileData(int32_t id) const { return m_Projectiles.Resolve(id); }
  int32_t ResolveProjectileID(const BaseProjectileData* data) const { return m_Projectiles.ResolveID(data); }

  /// Returns the first character with this weapon, or else the first character. Null if there are no characters.
  PawnDescriptor* ResolveWeaponClass(WeaponClass weaponClass) const;
  // Null for an unknown id, and -1 for an unknown asset. As the id of a character, -1 becomes 255.
  PawnSettings* ResolvePawnSettings(int32_t id) const { return m_PawnSettings.Resolve(id); }
  int32_t ResolvePawnSettingsID(const PawnSettings* settings) const { return m_PawnSettings.ResolveID(settings); }
  PawnDescriptor* ResolvePawnDescriptor(int32_t id) const { return m_PawnDescriptors.Resolve(id); }
  uint8_t ResolvePawnDescriptorID(const PawnDescriptor* pawn) const {
    return uint8_t(m_PawnDescriptors.ResolveID(pawn));
  }

  // These return the characters that are ready for use, in the order of their ids.
  std::vector<PawnDescriptor*> GetOfficialPawnDescriptors() const;
  std::vector<PawnDescriptor*> GetOfficialPawnDescriptorsForTeamRole(TeamRole role) const;

  static constexpr FightAttitude ComputeFightAttitude(uint8_t teamA, uint8_t teamB) {
    return teamA == teamB ? FightAttitude::Friendly : FightAttitude::Hostile;
  }
  static FightAttitude ComputeFightAttitude(const PawnBase& a, const PawnBase& b);

  static std::string_view GetDifficultyPrefix(BotDifficulty difficulty);
  /// Shows the pawn's name on the label, with any markup in it escaped. Clears the label if the pawn doesn't exist.
  static void SetDifficultyName(ISimulationWorld& match, uint32_t networkId, Label& label);
};

}  // namespace Zanter
