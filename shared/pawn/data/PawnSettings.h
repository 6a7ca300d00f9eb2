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

/// The touch controls that the player of a character gets.
enum class ControlSettings : int32_t {
  None = 0,
  UseLeftStickBlock = 1,
  UseSwipePad = 2,
  UseBaseAttackButton = 4,
  UsePreciseShootButton = 8,
  UseTargetLock = 16,
};
constexpr bool EnableBitOperators(ControlSettings) { return true; }

/// Parameters of a character. Client and server load the same file, and it doesn't change at run time.
class PawnSettings : public Asset {
public:
  Ref<GameplayAttributeDefinitions> m_AttributeDefinitions;
  bool m_UseStaminaResource = false, m_UseManaResource = false;

  // Phases that apply while no ability overrides them
  MovementPhaseData m_DefaultMovementData;
  PhysicPhaseData m_DefaultPhysicData;
  DefensePhaseData m_DefaultDefensePhaseData;
  AnimationPhaseData m_DefaultaAnimationPhaseData;

  // Abilities
  Ref<AbilityLaunchTable> m_AbilityLaunchTable;  // null to use that of the brain settings
  std::vector<Ref<BaseAbilityData>> m_OnStartAbilityData;
  Ref<BaseAbilityData> m_RespawnAbilityData;
  Ref<ContactResolutionSettings> m_ContactResolutionSettingsOverride;
  Ref<ColliderSettings> m_ColliderSettings;
  AbilityTags m_SprintBlockingTags = AbilityTags::None;

  // Number of pooled objects that a match creates for each pawn with these settings
  Ref<AbilityPoolSettings> m_AbilityPoolSettings;
  Ref<ProjectilePoolSettings> m_ProjectilePoolSettings;
  Ref<NetworkedTemplatePoolSettings> m_NetworkedTemplatePoolSettings;

  // Controls and camera of the player
  ControlSettings m_ControlsSettings = ControlSettings::None;
  Ref<Sprite> m_BaseAttackIconHighlighted, m_BaseAttackIconPressed;
  Ref<BillboardTargetingSettings> m_BillboardTargetingSettings;
  float m_AdhesionOnMovement = 0.75f, m_AdhesionOnCamera = 0.35f, m_AdhesionLevel = 700;
  std::vector<Ref<FeedbackTableContainer>> m_FeedbackTableContainers;

  Ref<BotAttributes> m_BotAttributes;
  Ref<GameplayTelemetryDefinitions> m_GameplayTelemetryDefinitions;

  /// Returns false for stamina, mana and their maximum values if the character doesn't use that resource.
  bool Uses(GameplayAttributeType type) const;

  static void Describe(Schema<PawnSettings>& schema);
};

}  // namespace Zanter
