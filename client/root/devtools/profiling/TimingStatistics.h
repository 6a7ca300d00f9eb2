#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <limits>
#include <vector>

namespace Zanter {

/// Frame times in seconds: the average of the last 60 frames, and the minimum and maximum of all frames.
class TimingStatistics {
public:
  static constexpr size_t s_targetFramesPerSecond = 60;

  virtual ~TimingStatistics() = default;
  virtual void Update(float frameTime);
  virtual void ResetStats() { m_window = {}; }

  /// Frames that haven't been recorded yet count as 0.
  float Avg() const { return m_window.m_frameTimeAccum / s_targetFramesPerSecond; }
  float Min() const { return m_window.m_minFrameTime; }
  float Max() const { return m_window.m_maxFrameTime; }
  /// Returns frames per second, or 0 before the first frame.
  float FrameRate() const { return Avg() > 0 ? 1 / Avg() : 0; }
  /// Returns one of the last 60 frame times; index 0 is the oldest.
  float At(size_t i) const {
    return m_window.m_frameTimeBuffer[(m_window.m_frameTimeIndex + i) % s_targetFramesPerSecond];
  }

private:
  struct Window {
    std::array<float, s_targetFramesPerSecond> m_frameTimeBuffer{};
    size_t m_frameTimeIndex = 0;
    float m_frameTimeAccum = 0;
    float m_minFrameTime = std::numeric_limits<float>::max(), m_maxFrameTime = -std::numeric_limits<float>::max();
  } m_window;
};

/// Additionally records the frame rate for each second of a match.
class InGameTimingStatistics : public TimingStatistics {
public:
  /// Starts recording for a match of `length` seconds. Matches without a time limit, which have the largest possible
  /// length, aren't recorded.
  void Start(int32_t length);
  void Stop() { m_isStarted = false; }
  bool isStarted() const { return m_isStarted; }

  void Update(float frameTime) override;
  void ResetStats() override;

  // Average and standard deviation of the recorded frame rates. NaN until the first second is over.
  float GameAvg() const;
  float STDDev() const;

private:
  void Record(float frameRate);

  std::vector<float> m_gameAvgFrameTimePerSecond;
  size_t m_length = 0;
  float m_second = 0;  // seconds since the last entry
  bool m_isStarted = false;
};

}  // namespace Zanter
