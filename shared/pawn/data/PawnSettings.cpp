#include "shared/pawn/data/PawnSettings.h"

#include "engine/canvas/drawing/Sprite.h"
#include "engine/type/Schema.h"
#include "shared/netcode/replication/NetworkedTemplatePoolSettings.h"
#include "shared/pawn/data/ColliderSettings.h"

namespace Zanter {

bool PawnSettings::Uses(GameplayAttributeType type) const {
  switch (type) {
    case GameplayAttributeType::Stamina:
    case GameplayAttributeType::MaxStamina: return m_UseStaminaResource;
    case GameplayAttributeType::Mana:
    case GameplayAttributeType::MaxMana: return m_UseManaResource;
    default: return true;
  }
}

void PawnSettings::Describe(Schema<PawnSettings>& schema) {
  using T = PawnSettings;
  schema.Fields<&T::m_AttributeDefinitions, &T::m_UseStaminaResource, &T::m_UseManaResource, &T::m_DefaultMovementData,
                &T::m_DefaultPhysicData, &T::m_DefaultDefensePhaseData, &T::m_DefaultaAnimationPhaseData,
                &T::m_OnStartAbilityData, &T::m_SprintBlockingTags, &T::m_ControlsSettings, &T::m_AdhesionOnMovement,
                &T::m_AdhesionOnCamera, &T::m_AdhesionLevel, &T::m_FeedbackTableContainers>();
  schema.Optional<&T::m_AbilityLaunchTable, &T::m_RespawnAbilityData, &T::m_ContactResolutionSettingsOverride,
                  &T::m_ColliderSettings, &T::m_AbilityPoolSettings, &T::m_ProjectilePoolSettings,
                  &T::m_NetworkedTemplatePoolSettings, &T::m_BaseAttackIconHighlighted, &T::m_BaseAttackIconPressed,
                  &T::m_BillboardTargetingSettings, &T::m_BotAttributes, &T::m_GameplayTelemetryDefinitions>();
}

}  // namespace Zanter
