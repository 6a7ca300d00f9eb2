#include "client/root/devtools/profiling/TimingStatistics.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <utility>

namespace Zanter {

void TimingStatistics::Update(float frameTime) {
  Window& w = m_window;
  w.m_frameTimeAccum =
      w.m_frameTimeAccum - std::exchange(w.m_frameTimeBuffer[w.m_frameTimeIndex], frameTime) + frameTime;
  w.m_frameTimeIndex = (w.m_frameTimeIndex + 1) % s_targetFramesPerSecond;
  w.m_minFrameTime = std::min(w.m_minFrameTime, frameTime);
  w.m_maxFrameTime = std::max(w.m_maxFrameTime, frameTime);
}

void InGameTimingStatistics::Start(int32_t length) {
  if (length == std::numeric_limits<int32_t>::max()) return;
  m_length = size_t(std::max(length, 0));
  m_gameAvgFrameTimePerSecond.reserve(m_length);
  ResetStats();
  m_isStarted = true;
}

void InGameTimingStatistics::ResetStats() {
  TimingStatistics::ResetStats();
  m_gameAvgFrameTimePerSecond.clear();
  m_second = 0;
}

void InGameTimingStatistics::Update(float frameTime) {
  if (!m_isStarted) return;
  TimingStatistics::Update(frameTime);
  m_second += frameTime;
  if (m_second < 1 || m_gameAvgFrameTimePerSecond.size() == m_length) return;
  for (--m_second; m_second >= 1; --m_second) Record(0);  // seconds in which no frame ended
  Record(FrameRate());
}

void InGameTimingStatistics::Record(float frameRate) {
  if (m_gameAvgFrameTimePerSecond.size() < m_length) m_gameAvgFrameTimePerSecond.push_back(frameRate);
}

float InGameTimingStatistics::GameAvg() const {
  const std::vector<float>& rates = m_gameAvgFrameTimePerSecond;
  return rates.empty() ? NAN : std::accumulate(rates.begin(), rates.end(), 0.0f) / float(rates.size());
}

float InGameTimingStatistics::STDDev() const {
  const std::vector<float>& rates = m_gameAvgFrameTimePerSecond;
  const float mean = GameAvg();
  float squares = 0;
  for (const float rate : rates) squares += (rate - mean) * (rate - mean);
  return rates.empty() ? NAN : std::sqrt(squares / float(rates.size()));
}

}  // namespace Zanter
