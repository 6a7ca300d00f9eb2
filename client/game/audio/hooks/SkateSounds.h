#pragma once
#include "client/game/audio/core/SoundEvent.h"
#include "client/game/audio/core/SoundObjects.h"
#include "engine/event/Event.h"

namespace Zanter {
using namespace Engine;

/// Sounds of a skater's wheels and strides. They only depend on the movement of the node. So they are the same for
/// predicted, interpolated and replayed skaters, and a rollback doesn't play anything twice.
class SkateSounds : public Tessaryn::Sound::SoundEmitterObject {
public:
  void Tick() override;

  void Land() { Scrape(m_land); }
  /// Call this when a hit pushes the skates into the ground.
  void Scuff() { Scrape(m_scuff); }
  /// Restarts the sound of the wheels for the surface that the emitter was switched to.
  void ChangeSurface();
  /// Raised when the skates grind on the ground, which throws up particles.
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
  Tessaryn::Sound::SoundRTPC m_speedRTPC{{"Skate_Speed"}};  // metres per second
  float m_strideSeconds = 0.5f;

  Vec3 m_lastPosition;
  float m_speed = 0;  // smoothed
  float m_untilNextStride = 0;
  bool m_isRolling = false;
};

}  // namespace Zanter
