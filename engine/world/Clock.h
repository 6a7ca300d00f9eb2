#pragma once
#include <atomic>
#include <chrono>

namespace Engine {

/// The source of time. Every deadline, stopwatch and wait uses a clock, so that a test can run a whole match in a
/// second. Thread-safe.
class Clock {
public:
  virtual ~Clock() = default;
  /// Seconds since an arbitrary moment in the past. Never decreases.
  virtual double Now() const = 0;
  /// Date and time of day, for file names and log lines.
  virtual std::chrono::system_clock::time_point Date() const = 0;
  virtual void Sleep(double seconds) = 0;
};

/// The system's monotonic clock.
class SystemClock : public Clock {
public:
  double Now() const override;
  std::chrono::system_clock::time_point Date() const override;
  void Sleep(double seconds) override;
};

/// A clock for tests: its time changes only through Advance or Sleep. Sleep advances it and returns immediately, so no
/// test waits in real time.
class SteppedClock : public Clock {
public:
  double Now() const override { return m_now; }
  /// The date is noon on 1 January 2024 plus the time that has been advanced.
  std::chrono::system_clock::time_point Date() const override;
  void Sleep(double seconds) override { Advance(seconds); }
  void Advance(double seconds) { m_now.fetch_add(seconds > 0 ? seconds : 0); }

private:
  std::atomic<double> m_now = 0;
};

}  // namespace Engine
