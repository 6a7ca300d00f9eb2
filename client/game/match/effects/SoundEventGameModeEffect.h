#pragma once
#include "client/game/audio/core/SoundEvent.h"
#include "shared/match/effects/BaseGameModeEffect.h"

namespace Zanter {

/// Plays a sound for all players.
class SoundEventGameModeEffect : public BaseGameModeEffect {
public:
  Tessaryn::Sound::SoundEvent m_SoundEvent;

  void LaunchEffect(World& world) const override;
  static void Describe(Schema<SoundEventGameModeEffect>& schema);
};

}  // namespace Zanter
