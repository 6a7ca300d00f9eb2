#pragma once
#include <cstdint>

namespace Engine {

/// The time of one world, read off its clock when a frame begins: constant within the frame. Scaled time is what the
/// game sees; it stands still at a scale of 0.
class Time {
public:
  /// Seconds since the last frame, scaled. A long frame counts as 0.25 s. 0 in the first frame.
  float Delta() const { return m_delta; }
  /// The same as it really was.
  float RealDelta() const { return m_realDelta; }
  /// Delta without its jitter, for what should move evenly.
  float SmoothDelta() const { return m_smoothDelta; }
  double Total() const { return m_total; }
  double RealTotal() const { return m_realTotal; }
  uint64_t Frame() const { return m_frame; }

  /// Length of a fixed step, and how much faster than real time the game runs. What is set is read back at once and in
  /// force from the next frame. Either may be 0: then there are no steps.
  float Step() const { return m_step; }
  float Scale() const { return m_scale; }
  void SetStep(float seconds);
  void SetScale(float scale);

  /// Begins a frame.
  void Advance(double now);
  /// Fixed steps that are due in this frame; Total doesn't change from one to the next.
  int StepsDue() const { return m_stepsDue; }
  /// How much of the next step has passed when this frame's are done: from 0 to 1.
  float StepFraction() const;

private:
  float m_delta = 0, m_realDelta = 0, m_smoothDelta = 0;
  float m_step = 1.0f / 60, m_scale = 1;
  double m_total = 0, m_realTotal = 0;
  double m_last = 0;       // what the clock said
  double m_unstepped = 0;  // scaled time that no step has covered yet
  uint64_t m_frame = 0;
  int m_stepsDue = 0;
};

}  // namespace Engine
