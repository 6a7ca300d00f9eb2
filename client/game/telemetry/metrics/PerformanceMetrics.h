#pragma once
#include "base/math/RollingAverage.h"

#include <array>
#include <cstdint>
#include <utility>

namespace Engine {
class World;
}

namespace Zanter {
using namespace Engine;

class ZanterNetworkManager;

/// Statistics of a measured value, and the number of samples in each of four brackets.
class HighMediumLowCounter {
public:
  HighMediumLowCounter(float lowCutoff, float mediumCutoff, float highCutoff)
      : m_RangeBoundaries{lowCutoff, mediumCutoff, highCutoff} {}

  /// A value equal to a threshold belongs to the lower bracket. Infinite and NaN values only count in their bracket,
  /// not in the statistics.
  void Update(float value);

  const Zanter::RollingAverage& RollingAverage() const { return m_RollingAverage; }
  // These return 0 if there are no samples.
  float Max() const { return HasSamples() ? m_RollingAverage.Max() : 0; }
  float Min() const { return HasSamples() ? m_RollingAverage.Min() : 0; }
  int32_t LowBracketCount() const { return m_RangeHitCount[0]; }
  int32_t MedBracketCount() const { return m_RangeHitCount[1]; }
  int32_t HighBracketCount() const { return m_RangeHitCount[2]; }
  int32_t VeryHighBracketCount() const { return m_RangeHitCount[3]; }
  /// Returns the number of samples in each bracket, with the names under which they are reported.
  std::array<std::pair<const char*, int32_t>, 4> Brackets() const;

private:
  bool HasSamples() const { return m_RollingAverage.Min() <= m_RollingAverage.Max(); }

  Zanter::RollingAverage m_RollingAverage;
  std::array<float, 3> m_RangeBoundaries;
  std::array<int32_t, 4> m_RangeHitCount = {};
};

/// Measures the performance of the client for analytics. Main owns the only instance, and each match resets it.
class PerformanceMetrics {
public:
  PerformanceMetrics(World& world, ZanterNetworkManager& network) : m_world(world), m_network(network) {}

  void Initialize();
  void Reset() { m_counters = {}; }
  void Update();
  void Shutdown();

  const HighMediumLowCounter& FPS() const { return m_counters.m_FPS; }
  const HighMediumLowCounter& MemoryUsed() const { return m_counters.m_MemoryUsed; }  // in bytes
  const HighMediumLowCounter& MemoryAvailable() const { return m_counters.m_MemoryAvailable; }
  const HighMediumLowCounter& Ping() const { return m_counters.m_Ping; }  // in milliseconds
  const HighMediumLowCounter& ConsecutiveRollbacks() const { return m_counters.m_ConsecutiveRollbacks; }
  const HighMediumLowCounter& ConsecutiveTimeCatchUps() const { return m_counters.m_ConsecutiveTimeCatchUps; }
  const HighMediumLowCounter& PredictionErrorPercent() const { return m_counters.m_PredictionErrorPercent; }

  void RecordPing(float roundTripMilliseconds) { m_counters.m_Ping.Update(roundTripMilliseconds); }
  void RecordConsecutiveRollbacks(int numRollbacks) { m_counters.m_ConsecutiveRollbacks.Update(float(numRollbacks)); }
  void RecordConsecutiveTimeCatchUps(int numCatchUps) {
    m_counters.m_ConsecutiveTimeCatchUps.Update(float(numCatchUps));
  }
  void RecordPredictionErrorPercent(float errorPercent) { m_counters.m_PredictionErrorPercent.Update(errorPercent); }

  /// Returns the physical memory in use by the process, in bytes.
  static int64_t GetMemoryUsed();
  /// Always returns 0, because this value isn't measured.
  static int64_t GetMemoryAvailable() { return 0; }

private:
  World& m_world;
  ZanterNetworkManager& m_network;

  static constexpr float Mb = 1 << 20;
  struct Counters {
    HighMediumLowCounter m_FPS{19, 29, 59};
    HighMediumLowCounter m_MemoryUsed{500 * Mb, 1000 * Mb, 1500 * Mb};
    HighMediumLowCounter m_MemoryAvailable{200 * Mb, 400 * Mb, 800 * Mb};
    HighMediumLowCounter m_Ping{60, 90, 150};
    HighMediumLowCounter m_ConsecutiveRollbacks{10, 25, 40};
    HighMediumLowCounter m_ConsecutiveTimeCatchUps{10, 20, 30};
    HighMediumLowCounter m_PredictionErrorPercent{25, 50, 75};
  } m_counters;
};

}  // namespace Zanter
