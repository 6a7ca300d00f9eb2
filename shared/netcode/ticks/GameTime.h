#pragma once
#include <cstdint>

namespace Zanter {

/// A time in the match: a tick, and the seconds since that tick began. All values have 32 bits, because client and
/// server must calculate the same tick.
class GameTime {
public:
  static constexpr int32_t InvalidTick = -1;  // returned by searches that find nothing

  int32_t m_tick = 1;
  float m_tickDuration = 0;  // seconds since the tick began; while a tick is simulated, its time step

  /// Throws std::invalid_argument for a rate that isn't positive.
  explicit GameTime(int32_t tickRate);

  int32_t TickRate() const { return m_tickRate; }  // ticks per second
  void SetTickRate(int32_t tickRate);
  float TickInterval() const { return m_tickInterval; }  // seconds per tick
  void SetTickInterval(float seconds) { m_tickInterval = seconds; }

  /// The part of the tick that has passed, from 0 to 1.
  float TickDurationAsFraction() const { return m_tickDuration / m_tickInterval; }
  /// Throws std::invalid_argument if the duration is negative.
  void SetTime(int32_t tick, float tickDurationSec);
  void AddDuration(float durationSec);

  /// Negative for future ticks.
  float DurationSinceTick(int32_t tick) const {
    return m_tickDuration + m_tickInterval * float(int64_t(m_tick) - tick);
  }
  /// The tick that is reached after `durationSec` more seconds.
  int32_t GetFutureTick(float durationSec) const;

  /// Seconds from `start` to `end`. Returns 0 and logs an error if they have different tick rates.
  static float GetDuration(const GameTime& start, const GameTime& end);
  static int32_t SubtractDurationFromTick(int32_t currentTick, float durationSec, int32_t tickRate);

private:
  float m_tickInterval;
  int32_t m_tickRate;
};

}  // namespace Zanter
