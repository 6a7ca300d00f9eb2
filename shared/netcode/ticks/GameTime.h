#pragma once
#include <cstdint>

namespace Zanter {

/// A moment of the match: a tick, and the seconds that have passed since it began. All in 32 bits, as client and server
/// must come to the same tick.
class GameTime {
public:
  static constexpr int32_t InvalidTick = -1;  // what a search answers that finds none

  int32_t m_tick = 1;
  float m_tickDuration = 0;

  /// Throws std::invalid_argument for a rate that isn't positive.
  explicit GameTime(int32_t tickRate);

  int32_t TickRate() const { return m_tickRate; }  // ticks per second
  void SetTickRate(int32_t tickRate);
  float TickInterval() const { return m_tickInterval; }  // seconds per tick
  void SetTickInterval(float seconds) { m_tickInterval = seconds; }

  /// How much of the tick has passed, from 0 to 1.
  float TickDurationAsFraction() const { return m_tickDuration / m_tickInterval; }
  /// Throws std::invalid_argument for a negative duration.
  void SetTime(int32_t tick, float tickDurationSec);
  void AddDuration(float durationSec);

  /// Negative for a tick that is still to come.
  float DurationSinceTick(int32_t tick) const {
    return m_tickDuration + m_tickInterval * float(int64_t(m_tick) - tick);
  }
  /// The tick that this time will show after so many more seconds.
  int32_t GetFutureTick(float durationSec) const;

  /// From one moment to another. 0, and an error line, when they have different rates.
  static float GetDuration(const GameTime& start, const GameTime& end);
  static int32_t SubtractDurationFromTick(int32_t currentTick, float durationSec, int32_t tickRate);

private:
  float m_tickInterval;
  int32_t m_tickRate;
};

}  // namespace Zanter
