#include "client/root/devtools/checks/CharacterCheck.h"

#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"
#include "engine/content/Content.h"
#include "engine/text/Format.h"
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/data/AbilityPoolSettings.h"
#include "shared/abilities/data/AttackAbilityData.h"
#include "shared/abilities/data/ProjectilePoolSettings.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/netcode/messages/pawn/AbilityStateMessages.h"
#include "shared/netcode/replication/NetworkedTemplatePoolSettings.h"
#include "shared/pawn/data/PawnUtils.h"

#include <set>

namespace Zanter {
namespace {

template <class Definition, class Kind>
bool HasRoom(const std::vector<Definition>& definitions, Kind Definition::*kindOf, Kind kind) {
  return std::ranges::any_of(definitions, [&](const Definition& definition) {
    return definition.*kindOf == kind && definition.m_PoolSize.InitialSize() > 0;
  });
}

size_t MaxPhasesOfOneKind(const PhaseDataContainer& container) {
  return std::max({container.m_MovementPhaseOverride.size(), container.m_CameraPhaseOverride.size(),
                   container.m_AnimationPhaseData.size(), container.m_FeedbackPhaseData.size(),
                   container.m_GameplayEffectPhaseData.size()});
}

/// Returns the names of the animator parameters that an ability sets.
std::set<std::string> ParametersOf(const BaseAbilityData& ability) {
  std::set<std::string> names;
  for (const PhaseDataContainer* container : ability.PhaseDataContainers()) {
    for (const AnimationPhaseData& phase : container->m_AnimationPhaseData) {
      for (const PlayableAction& action : phase.m_PlayableActions) {
        for (const auto& parameter : action.m_Parameters) names.insert(parameter.m_Parameter);
      }
    }
  }
  return names;
}

class CharacterCheck {
public:
  explicit CharacterCheck(Content& content) : m_assets(content, nullptr) {
    for (const auto& effect : content.LoadAll<GameplayEffectData>("Gameplay")) CheckEffect(*effect);
    for (const auto& ability : m_assets.m_Abilities) CheckAbility(*ability);
    for (const auto& table : content.LoadAll<AbilityLaunchTable>("Gameplay")) CheckLaunchTable(*table);
    for (const auto& settings : m_assets.m_PawnSettings) CheckSettings(*settings);
    for (const auto& character : m_assets.m_PawnDescriptors) CheckAnimators(*character);
  }

  std::set<std::string> m_faults;

private:
  template <class... A> bool Require(bool holds, const Asset& asset, std::string_view reason, const A&... arguments) {
    if (!holds) m_faults.insert(Format("{0}.json: {1}", asset.Path(), Format(reason, arguments...)));
    return holds;
  }

  void CheckEffect(const GameplayEffectData& effect) {
    using enum GameplayAttributeType;
    const GameplayAttributeType type = effect.m_AttributeType;
    Require(type != MaxHealth && type != MaxStamina && type != MaxMana, effect, "no effect may change a maximum");
  }

  void CheckAbility(const BaseAbilityData& ability) {
    using Limits = BaseAbilityStateMessageData;
    Require(ability.PhaseDataContainers().size() <= Limits::MaxPhaseContainerSupported, ability, "too many containers");
    for (const PhaseDataContainer* container : ability.PhaseDataContainers()) {
      Require(MaxPhasesOfOneKind(*container) <= Limits::MaxPhasesSupported, ability, "too many phases of one kind");
    }
    if (const auto* shot = dynamic_cast<const RangedAttackAbilityData*>(&ability)) {
      Require(shot->m_ChargeLevels.size() <= RangedAttackAbilityStateMessageData::MaxChargeLevels, ability,
              "too many charge levels");
    }
    if (ability.GetPoolID() == AbilityPoolID::HitReaction || ability.GetPoolID() == AbilityPoolID::Death) {
      Require(ability.m_CostAtStart.empty() && ability.m_ActivationBlockedTags == AbilityTags::None, ability,
              "nothing may hold a reaction back: it has a cost or blocking tags");
    }
  }

  void CheckLaunchTable(const AbilityLaunchTable& table) {
    for (const AbilityLaunchEntry& entry : table.m_LaunchEntries) {
      const BaseAbilityData* ability = entry.m_AbilityData.Get();
      if (!ability) continue;  // the file is missing or invalid, which is reported separately
      const bool hasNumber = m_assets.ResolveAbilityID(ability) >= 0;
      if (!Require(hasNumber, table, "{0} doesn't lie below Abilities/", ability->Path())) continue;
      Require(entry.m_Condition.InitializeAndValidateCondition(), table,
              "a condition of {0} is incomplete or composite", ability->Path());
      Require(!entry.m_AIEnabled || ability->m_AIMetaData.m_Ability != AbilityAIMetadata::AbilityType::Unset, *ability,
              "bots may use it, but it has no AIMetaData");
      Require(!ParametersOf(*ability).empty(), *ability, "without an animation phase, other players don't see it");
    }
  }

  /// Returns the character's own abilities and those that can affect any character.
  std::vector<const BaseAbilityData*> AbilitiesOf(const PawnSettings& settings) const {
    std::vector<const BaseAbilityData*> all{settings.m_RespawnAbilityData.Get()};
    for (const auto& ability : settings.m_OnStartAbilityData) all.push_back(ability.Get());
    if (const auto& table = settings.m_AbilityLaunchTable) {
      for (const AbilityLaunchEntry& entry : table->m_LaunchEntries) all.push_back(entry.m_AbilityData.Get());
    }
    for (const auto& ability : m_assets.m_Abilities) {
      const AbilityPoolID kind = ability->GetPoolID();
      if (kind == AbilityPoolID::HitReaction || kind == AbilityPoolID::Death) all.push_back(ability.Get());
    }
    std::erase(all, nullptr);
    return all;
  }

  void CheckSettings(const PawnSettings& settings) {
    const MovementPhaseData& speeds = settings.m_DefaultMovementData;
    Require(std::min({speeds.m_Front, speeds.m_Back, speeds.m_Left, speeds.m_Right}) > 0, settings,
            "DefaultMovementData needs a speed for each side");
    const bool hasPools =
        settings.m_AbilityPoolSettings && settings.m_ProjectilePoolSettings && settings.m_NetworkedTemplatePoolSettings;
    if (!Require(hasPools, settings, "it needs pool settings for abilities, projectiles and visuals")) return;
    for (const BaseAbilityData* ability : AbilitiesOf(settings)) {
      Require(HasRoom(settings.m_AbilityPoolSettings->m_AbilityPoolDefinitions, &AbilityPoolDefinition::m_AbilityType,
                      ability->GetPoolID()),
              settings, "no pool has room for {0}", ability->Path());
      if (const auto* shot = dynamic_cast<const RangedAttackAbilityData*>(ability)) CheckShot(settings, *shot);
      if (const auto* teleport = dynamic_cast<const TeleportAbilityData*>(ability)) {
        CheckProjectile(settings, teleport->m_ProjectileData.Get());
        CheckVisual(settings, teleport->m_AimableObjectID);
      }
    }
  }

  void CheckShot(const PawnSettings& settings, const RangedAttackAbilityData& shot) {
    for (const auto& projectile :
         {shot.m_ProjectileData, shot.m_HitscanWorldImpactProjectileData, shot.m_HitscanPlayerImpactProjectileData}) {
      CheckProjectile(settings, projectile.Get());
    }
    for (const auto& level : shot.m_ChargeLevels) CheckProjectile(settings, level.m_ProjectileData.Get());
    if (shot.IsHitscan()) CheckVisual(settings, shot.m_HitscanVisualTemplatePoolId);
    if (shot.HasAimMarker()) CheckVisual(settings, shot.m_PrevizObjectID);
  }

  /// Also checks everything that the projectile leaves behind.
  void CheckProjectile(const PawnSettings& settings, const BaseProjectileData* projectile) {
    for (std::set<const BaseProjectileData*> seen; projectile && seen.insert(projectile).second;) {
      Require(HasRoom(settings.m_ProjectilePoolSettings->m_ProjectilePoolDefinitions,
                      &ProjectilePoolDefinition::m_ProjectileType, projectile->GetPoolID()),
              settings, "no pool has room for {0}", projectile->Path());
      CheckVisual(settings, projectile->GetNetworkTemplatePoolId());
      const auto* simple = dynamic_cast<const SimpleProjectileData*>(projectile);
      projectile = simple ? simple->m_ProjectileData.Get() : nullptr;
    }
  }

  void CheckVisual(const PawnSettings& settings, NetworkedTemplatePoolID visual) {
    Require(HasRoom(settings.m_NetworkedTemplatePoolSettings->m_NetworkedTemplatePoolDefinitions,
                    &NetworkedTemplatePoolDefinition::m_TemplateType, visual),
            settings, "no pool has room for the visual {0}", visual);
  }

  void CheckAnimators(const PawnDescriptor& character) {
    if (!character.m_PawnSettings) return;
    for (const Ref<Node>& body : {character.m_ThirdPersonVisualTemplate, character.m_FirstPersonVisualTemplate}) {
      const Ref<Animator> animator = body ? body->Find<Animator>(In::Children) : nullptr;
      const Ref<AnimationGraph> graph = animator ? animator->Graph() : nullptr;
      if (!Require(bool(graph), character, "each of its two bodies needs an Animator with a graph")) continue;
      for (const BaseAbilityData* ability : AbilitiesOf(*character.m_PawnSettings)) {
        for (const std::string& name : ParametersOf(*ability)) {
          Require(graph->FindParameter(NameId(name)).has_value(), *graph, "it lacks the parameter {1}, which {0} sets",
                  ability->Path(), name);
        }
      }
    }
  }

  const PawnUtils m_assets;
};

}  // namespace

std::vector<std::string> CheckCharactersAndAbilities(Content& content) {
  const CharacterCheck check(content);
  return {check.m_faults.begin(), check.m_faults.end()};
}

}  // namespace Zanter
