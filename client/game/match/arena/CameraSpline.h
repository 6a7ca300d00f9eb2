#pragma once
#include "client/game/audio/core/SoundEvent.h"
#include "shared/match/arena/BaseMapIngredient.h"

namespace Engine {
class Spline;
}

namespace Zanter {

/// A path for the player's camera, for example for its flight to the spawn point. The spline is a component of the same
/// node.
class CameraSpline : public BaseMapIngredient {
public:
  GameModeItemType TargetType() const override { return GameModeItemType::CameraSpline; }
  Ref<Engine::Spline> Spline() const { return m_Spline; }
  /// Played when the camera starts moving along the path.
  const Tessaryn::Sound::SoundEvent& TravelSound() const { return m_TravelSound; }

  static void Describe(Schema<CameraSpline>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  Ref<Engine::Spline> m_Spline;
  Tessaryn::Sound::SoundEvent m_TravelSound;
};

}  // namespace Zanter
