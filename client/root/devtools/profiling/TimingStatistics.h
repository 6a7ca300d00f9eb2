#pragma once
#include <array>
#include <cstdint>
#include <limits>
#include <vector>

namespace Zanter {

/// Frame times, in seconds: the average of the last sixty, and the extremes of all.
class TimingStatistics {
public:
  static constexpr size_t s_targetFramesPerSecond = 60;

  virtual ~TimingStatistics() = default;
  virtual void Update(float frameTime);
  virtual void ResetStats() { m_window = {}; }

  /// Frames that haven't come yet count as 0.
  float Avg() const { return m_window.m_frameTimeAccum / s_targetFramesPerSecond; }
  float Min() const { return m_window.m_minFrameTime; }
  float Max() const { return m_window.m_maxFrameTime; }
  /// Frames in a second; 0 before the first.
  float FrameRate() const { return Avg() > 0 ? 1 / Avg() : 0; }
  /// One of the sixty; 0 is the oldest.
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

/// The same, and the frame rate in each second of a match.
class InGameTimingStatistics : public TimingStatistics {
public:
  /// For a match of so many seconds. One without end, the largest number, isn't recorded.
  void Start(int32_t length);
  void Stop() { m_isStarted = false; }
  bool isStarted() const { return m_isStarted; }

  void Update(float frameTime) override;
  void ResetStats() override;

  // Of the frame rates. Not a number before the first second is over.
  float GameAvg() const;
  float STDDev() const;

private:
  void Record(float frameRate);

  std::vector<float> m_gameAvgFrameTimePerSecond;
  size_t m_length = 0;
  float m_second = 0;  // since the last entry
  bool m_isStarted = false;
};

}  // namespace Zanter
