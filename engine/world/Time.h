#pragma once
#include <cstdint>

namespace Engine {

/// The time of one world. It is read from the clock when a frame begins and stays constant within the frame. Game code
/// uses scaled time, which stops at a scale of 0.
class Time {
public:
  /// Scaled seconds since the last frame. A longer frame counts as 0.25 s. 0 in the first frame.
  float Delta() const { return m_delta; }
  /// Unscaled and unlimited seconds since the last frame.
  float RealDelta() const { return m_realDelta; }
  /// Delta with its jitter smoothed out, for movement that should look even.
  float SmoothDelta() const { return m_smoothDelta; }
  double Total() const { return m_total; }
  double RealTotal() const { return m_realTotal; }
  uint64_t Frame() const { return m_frame; }

  /// Length of a fixed step in seconds, and how much faster than real time the game runs. The getters return a new
  /// value immediately, but it takes effect in the next frame. If either is 0, there are no fixed steps.
  float Step() const { return m_step; }
  float Scale() const { return m_scale; }
  void SetStep(float seconds);
  void SetScale(float scale);

  /// Begins a frame. `now` is the clock's time in seconds.
  void Advance(double now);
  /// Number of fixed steps that are due in this frame. Total is the same during all of them.
  int StepsDue() const { return m_stepsDue; }
  /// Share of the next fixed step that has already passed after this frame's steps, from 0 to 1. For interpolation.
  float StepFraction() const;

private:
  float m_delta = 0, m_realDelta = 0, m_smoothDelta = 0;
  float m_step = 1.0f / 60, m_scale = 1;
  double m_total = 0, m_realTotal = 0;
  double m_last = 0;       // the clock's time when the frame began
  double m_unstepped = 0;  // scaled seconds that no fixed step has covered yet
  uint64_t m_frame = 0;
  int m_stepsDue = 0;
};

}  // namespace Engine
