#include "client/game/audio/hooks/SkateSounds.h"

#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

// In metres per second.
constexpr float RollsFrom = 0.5f, RestsBelow = 0.25f, StridesFrom = 1.5f;
constexpr float MaxSkaterSpeed = 30;  // a faster movement is a teleport
// In metres per second squared.
constexpr float Coasting = -1, Braking = -9;
constexpr float SpeedSmoothingSeconds = 0.12f;

}  // namespace

void SkateSounds::Describe(Schema<SkateSounds>& schema) {
  using T = SkateSounds;
  schema.Fields<&T::m_roll, &T::m_push, &T::m_brake, &T::m_land, &T::m_scuff, &T::m_speedRTPC, &T::m_strideSeconds>();
}

void SkateSounds::OnActivate() {
  m_lastPosition = GetNode().Position();
  m_speed = 0;
}

void SkateSounds::Tick() {
  const float seconds = GetWorld().GetTime().Delta();
  if (!UpdateActiveState() || !Emitter()) return;
  if (seconds <= 0) return SetRolling(false);
  const Vec3 position = GetNode().Position(), movement = position - std::exchange(m_lastPosition, position);
  const float speed = Vec3{movement.x, 0, movement.z}.Length() / seconds, before = m_speed;
  if (speed > MaxSkaterSpeed) return;
  m_speed = Lerp(m_speed, speed, seconds / SpeedSmoothingSeconds);
  m_speedRTPC.SetValue(Emitter(), m_speed);
  SetRolling(m_speed > (m_isRolling ? RestsBelow : RollsFrom));
  Stride(seconds, (m_speed - before) / seconds);
}

void SkateSounds::SetRolling(bool isRolling) {
  if (std::exchange(m_isRolling, isRolling) == isRolling) return;
  isRolling ? void(m_roll.Play(Emitter())) : m_roll.Stop(Emitter(), 150);
}

void SkateSounds::Stride(float seconds, float acceleration) {
  m_untilNextStride -= seconds;
  if (m_untilNextStride > 0 || m_speed < StridesFrom || (acceleration < Coasting && acceleration > Braking)) return;
  acceleration < Coasting ? Scrape(m_brake) : void(m_push.Play(Emitter()));
  m_untilNextStride = m_strideSeconds;
}

void SkateSounds::Scrape(const Tessaryn::Sound::SoundEvent& sound) {
  if (!Emitter()) return;
  sound.Play(Emitter());
  m_scraped.Raise();
}

void SkateSounds::ChangeSurface() {
  if (m_isRolling) m_roll.Play(Emitter());  // this event also fades out the previous sound
}

}  // namespace Zanter
