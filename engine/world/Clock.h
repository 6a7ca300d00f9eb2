#pragma once
#include <atomic>
#include <chrono>

namespace Engine {

/// Where time comes from. Every deadline, stopwatch and wait goes through one, so that a test can run a match in a
/// second. For any thread.
class Clock {
public:
  virtual ~Clock() = default;
  /// Seconds since some moment in the past; never goes back.
  virtual double Now() const = 0;
  /// The calendar's time, for file names and log lines.
  virtual std::chrono::system_clock::time_point Date() const = 0;
  virtual void Sleep(double seconds) = 0;
};

/// The computer's own clock.
class SystemClock : public Clock {
public:
  double Now() const override;
  std::chrono::system_clock::time_point Date() const override;
  void Sleep(double seconds) override;
};

/// Stands still until it is told to go on. A sleeper moves it on, too, so nobody waits in real time.
class SteppedClock : public Clock {
public:
  double Now() const override { return m_now; }
  /// Begins at noon on 1 January 2024.
  std::chrono::system_clock::time_point Date() const override;
  void Sleep(double seconds) override { Advance(seconds); }
  void Advance(double seconds) { m_now.fetch_add(seconds > 0 ? seconds : 0); }

private:
  std::atomic<double> m_now = 0;
};

}  // namespace Engine
