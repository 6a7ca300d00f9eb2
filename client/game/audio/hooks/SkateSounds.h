#pragma once
#include "client/game/audio/core/SoundEvent.h"
#include "client/game/audio/core/SoundObjects.h"
#include "engine/event/Event.h"

namespace Zanter {
using namespace Engine;

/// The wheels and strides of a skater's body. It goes by how its own node moves, so it sounds the same for predicted,
/// interpolated and replayed skaters, and no rollback plays anything twice.
class SkateSounds : public Tessaryn::Sound::SoundEmitterObject {
public:
  void Tick() override;

  void Land() { Scrape(m_land); }
  /// A blow drives the skates into the ground.
  void Scuff() { Scrape(m_scuff); }
  /// The wheels sound of the surface that the emitter was switched to.
  void ChangeSurface();
  /// The skates grind on the ground, which throws something up.
  Event<> m_scraped;

  static void Describe(Schema<SkateSounds>& schema);

private:
  void OnActivate() override;
  void OnDeactivate() override { SetRolling(false); }
  void SetRolling(bool isRolling);
  void Stride(float seconds, float acceleration);
  void Scrape(const Tessaryn::Sound::SoundEvent& sound);

  Tessaryn::Sound::SoundEvent m_roll{{"Skate_Roll"}}, m_push{{"Skate_Push"}}, m_brake{{"Skate_Brake"}},
      m_land{{"Skate_Land"}}, m_scuff{{"Skate_Scuff"}};
  Tessaryn::Sound::SoundRTPC m_speedRTPC{{"Skate_Speed"}};  // metres a second
  float m_strideSeconds = 0.5f;

  Vec3 m_lastPosition;
  float m_speed = 0;  // smoothed
  float m_untilNextStride = 0;
  bool m_isRolling = false;
};

}  // namespace Zanter
