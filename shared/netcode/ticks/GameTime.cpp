#include "shared/netcode/ticks/GameTime.h"

#include "base/logging/Logs.h"

#include <cmath>
#include <stdexcept>

namespace Zanter {

GameTime::GameTime(int32_t tickRate) {
  if (tickRate <= 0) throw std::invalid_argument("Tick rate must be bigger than 0");
  SetTickRate(tickRate);
}

void GameTime::SetTickRate(int32_t tickRate) {
  m_tickRate = tickRate;
  m_tickInterval = 1 / float(tickRate);
}

void GameTime::SetTime(int32_t tick, float tickDurationSec) {
  if (tickDurationSec < 0) throw std::invalid_argument("tickDuration cannot be negative.");
  m_tick = tick;
  m_tickDuration = tickDurationSec;
}

void GameTime::AddDuration(float durationSec) {
  m_tickDuration += durationSec;
  const float ticks = std::floor(m_tickDuration * float(m_tickRate));
  m_tick += int32_t(ticks);
  // Due to rounding, a duration that counts as three ticks can be slightly shorter than three intervals. The remainder
  // would then be almost a full interval, and count the third tick again.
  const bool isRoundedUp = double(ticks) * double(m_tickInterval) > double(m_tickDuration);
  m_tickDuration = isRoundedUp ? 0 : std::fmod(m_tickDuration, m_tickInterval);
}

int32_t GameTime::GetFutureTick(float durationSec) const {
  return m_tick + int32_t(std::floor((m_tickDuration + durationSec) * float(m_tickRate)));
}

float GameTime::GetDuration(const GameTime& start, const GameTime& end) {
  if (start.m_tickRate != end.m_tickRate) {
    Logs::LogError(Logs::Cat::GAMEPLAY, "Trying to compare time with different tick rates ({0} and {1})",
                   start.m_tickRate, end.m_tickRate);
    return 0;
  }
  return start.m_tickInterval * float(int64_t(end.m_tick) - start.m_tick) + end.m_tickDuration - start.m_tickDuration;
}

int32_t GameTime::SubtractDurationFromTick(int32_t currentTick, float durationSec, int32_t tickRate) {
  return currentTick - int32_t(std::floor(float(tickRate) * durationSec));
}

}  // namespace Zanter
