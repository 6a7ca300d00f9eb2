#include "client/game/match/effects/SoundEventGameModeEffect.h"

#include "base/logging/Logs.h"
#include "engine/type/Schema.h"

namespace Zanter {

void SoundEventGameModeEffect::Describe(Schema<SoundEventGameModeEffect>& schema) {
  schema.Fields<&SoundEventGameModeEffect::m_SoundEvent>();
}

void SoundEventGameModeEffect::LaunchEffect(World&) const {
  if (m_SoundEvent.IsValid()) {
    m_SoundEvent.Play();
  } else {
    Logs::LogWarning(Logs::Cat::SOUND, "SoundEventGameModeEffect: No sound events were specified.");
  }
}

}  // namespace Zanter
