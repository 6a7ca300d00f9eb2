#pragma once
#include "engine/content/Asset.h"
#include "shared/abilities/data/GameplayAttributeDefinitions.h"
#include "shared/abilities/phases/PhaseDataContainer.h"

namespace Engine {
class Sprite;
}

namespace Zanter {

class AbilityLaunchTable;
class AbilityPoolSettings;
class BaseAbilityData;
class BillboardTargetingSettings;
class BotAttributes;
class ColliderSettings;
class ContactResolutionSettings;
class FeedbackTableContainer;
class GameplayTelemetryDefinitions;
class NetworkedTemplatePoolSettings;
class ProjectilePoolSettings;

/// Which touch controls a character's player gets.
enum class ControlSettings : int32_t {
  None = 0,
  UseLeftStickBlock = 1,
  UseSwipePad = 2,
  UseBaseAttackButton = 4,
  UsePreciseShootButton = 8,
  UseTargetLock = 16,
};
constexpr bool IsFlags(ControlSettings) { return true; }

/// The tuning of a character. Both ends of a match read it, and nobody changes it.
class PawnSettings : public Asset {
public:
  Ref<GameplayAttributeDefinitions> m_AttributeDefinitions;
  bool m_UseStaminaResource = false, m_UseManaResource = false;

  // What holds as long as no ability says otherwise
  MovementPhaseData m_DefaultMovementData;
  PhysicPhaseData m_DefaultPhysicData;
  DefensePhaseData m_DefaultDefensePhaseData;
  AnimationPhaseData m_DefaultaAnimationPhaseData;

  // Abilities
  Ref<AbilityLaunchTable> m_AbilityLaunchTable;  // none: that of the brain settings
  std::vector<Ref<BaseAbilityData>> m_OnStartAbilityData;
  Ref<BaseAbilityData> m_RespawnAbilityData;
  Ref<ContactResolutionSettings> m_ContactResolutionSettingsOverride;
  Ref<ColliderSettings> m_ColliderSettings;
  AbilityTags m_SprintBlockingTags = AbilityTags::None;

  // How many of each kind a match prepares for each pawn with these settings
  Ref<AbilityPoolSettings> m_AbilityPoolSettings;
  Ref<ProjectilePoolSettings> m_ProjectilePoolSettings;
  Ref<NetworkedTemplatePoolSettings> m_NetworkedTemplatePoolSettings;

  // The player's controls and view
  ControlSettings m_ControlsSettings = ControlSettings::None;
  Ref<Sprite> m_BaseAttackIconHighlighted, m_BaseAttackIconPressed;
  Ref<BillboardTargetingSettings> m_BillboardTargetingSettings;
  float m_AdhesionOnMovement = 0.75f, m_AdhesionOnCamera = 0.35f, m_AdhesionLevel = 700;
  std::vector<Ref<FeedbackTableContainer>> m_FeedbackTableContainers;

  Ref<BotAttributes> m_BotAttributes;
  Ref<GameplayTelemetryDefinitions> m_GameplayTelemetryDefinitions;

  /// False for stamina, mana and their maxima when the character doesn't have that resource.
  bool Uses(GameplayAttributeType type) const;

  static void Describe(Schema<PawnSettings>& schema);
};

}  // namespace Zanter
