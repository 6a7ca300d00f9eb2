#include "shared/abilities/data/AbilityPoolSettings.h"

#include "base/logging/Logs.h"
#include "engine/type/Schema.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {

void AbilityPoolDefinition::Describe(Schema<AbilityPoolDefinition>& schema) {
  schema.Fields<&AbilityPoolDefinition::m_AbilityType, &AbilityPoolDefinition::m_PoolSize>();
}

void AbilityPoolSettings::Describe(Schema<AbilityPoolSettings>& schema) {
  schema.Fields<&AbilityPoolSettings::m_AbilityPoolDefinitions>();
}

const PoolSize& AbilityStatePoolSettings::operator[](AbilityPoolID id) const {
  const std::array byID = {&m_SimpleAttack, &m_Toggle,   &m_HitReaction, &m_Basic, &m_Sprint,
                           &m_RangedAttack, &m_Resource, &m_Teleport,    &m_Death};
  return *byID.at(size_t(id));
}

void AbilityStatePoolSettings::Describe(Schema<AbilityStatePoolSettings>& schema) {
  using T = AbilityStatePoolSettings;
  schema.Fields<&T::m_SimpleAttack, &T::m_Toggle, &T::m_HitReaction, &T::m_Basic, &T::m_Sprint, &T::m_RangedAttack,
                &T::m_Resource, &T::m_Teleport, &T::m_Death>();
}

RuntimeAbilityPoolSettings::RuntimeAbilityPoolSettings(std::span<const PawnSettings* const> pawns) {
  for (const PawnSettings* settings : pawns) {
    if (!settings) continue;
    if (!settings->m_AbilityPoolSettings) {
      Logs::LogError(Logs::Cat::GAMEPLAY, "No AbilityPoolSettings was specified in {0}, which is not allowed.",
                     settings->Name());
      return;
    }
    for (const auto& [kind, size] : settings->m_AbilityPoolSettings->m_AbilityPoolDefinitions) {
      if (kind != AbilityPoolID::Invalid) m_RuntimePoolSizes.at(size_t(kind)).IncrementByPoolSize(size);
    }
  }
}

}  // namespace Zanter
