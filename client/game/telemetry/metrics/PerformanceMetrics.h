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

/// Statistics of one quantity, and how often it fell into each of four brackets.
class HighMediumLowCounter {
public:
  HighMediumLowCounter(float lowCutoff, float mediumCutoff, float highCutoff)
      : m_RangeBoundaries{lowCutoff, mediumCutoff, highCutoff} {}

  /// A value on a cut-off counts in the bracket below. One that isn't finite counts only in its bracket.
  void Update(float value);

  const Zanter::RollingAverage& RollingAverage() const { return m_RollingAverage; }
  // Both are 0 without samples.
  float Max() const { return HasSamples() ? m_RollingAverage.Max() : 0; }
  float Min() const { return HasSamples() ? m_RollingAverage.Min() : 0; }
  int32_t LowBracketCount() const { return m_RangeHitCount[0]; }
  int32_t MedBracketCount() const { return m_RangeHitCount[1]; }
  int32_t HighBracketCount() const { return m_RangeHitCount[2]; }
  int32_t VeryHighBracketCount() const { return m_RangeHitCount[3]; }
  /// The four counts under the names that they are reported by.
  std::array<std::pair<const char*, int32_t>, 4> Brackets() const;

private:
  bool HasSamples() const { return m_RollingAverage.Min() <= m_RollingAverage.Max(); }

  Zanter::RollingAverage m_RollingAverage;
  std::array<float, 3> m_RangeBoundaries;
  std::array<int32_t, 4> m_RangeHitCount = {};
};

/// Watches how well the client runs, for the analytics. Main has the only one; each match begins it anew.
class PerformanceMetrics {
public:
  PerformanceMetrics(World& world, ZanterNetworkManager& network) : m_world(world), m_network(network) {}

  void Initialize();
  void Reset() { m_counters = {}; }
  void Update();
  void Shutdown();

  const HighMediumLowCounter& FPS() const { return m_counters.m_FPS; }
  const HighMediumLowCounter& MemoryUsed() const { return m_counters.m_MemoryUsed; }  // bytes
  const HighMediumLowCounter& MemoryAvailable() const { return m_counters.m_MemoryAvailable; }
  const HighMediumLowCounter& Ping() const { return m_counters.m_Ping; }  // milliseconds
  const HighMediumLowCounter& ConsecutiveRollbacks() const { return m_counters.m_ConsecutiveRollbacks; }
  const HighMediumLowCounter& ConsecutiveTimeCatchUps() const { return m_counters.m_ConsecutiveTimeCatchUps; }
  const HighMediumLowCounter& PredictionErrorPercent() const { return m_counters.m_PredictionErrorPercent; }

  void RecordPing(float roundTripMilliseconds) { m_counters.m_Ping.Update(roundTripMilliseconds); }
  void RecordConsecutiveRollbacks(int numRollbacks) { m_counters.m_ConsecutiveRollbacks.Update(float(numRollbacks)); }
  void RecordConsecutiveTimeCatchUps(int numCatchUps) {
    m_counters.m_ConsecutiveTimeCatchUps.Update(float(numCatchUps));
  }
  void RecordPredictionErrorPercent(float errorPercent) { m_counters.m_PredictionErrorPercent.Update(errorPercent); }

  /// The bytes that the process holds in memory.
  static int64_t GetMemoryUsed();
  /// The platform doesn't tell.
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
