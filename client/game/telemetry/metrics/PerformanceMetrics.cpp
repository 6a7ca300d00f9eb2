/*
 * Fills the bracket counters from two directions. `Update` samples the frame rate and the memory
 * directly, while ping, rollbacks, catch-ups and prediction errors arrive through events that
 * `Initialize` subscribes to. The subscriptions hold `this`, so `Shutdown` has to run before the
 * object is destroyed.
 */
#include "client/game/telemetry/metrics/PerformanceMetrics.h"

#include "client/game/match/prediction/CommandTickLoop.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "engine/world/World.h"

#include <fcntl.h>
#include <unistd.h>
#include <cmath>
#include <cstdio>

namespace Zanter {

void HighMediumLowCounter::Update(float value) {
  if (std::isfinite(value)) m_RollingAverage.Update(value);
  // The index of the first cutoff that isn't exceeded is the bracket. With cutoffs 19, 29 and 59,
  // a value of 29 gives index 1, and 60 passes all three and gives 3. NaN fails each comparison,
  // so it also lands in 3.
  const auto bracket = std::ranges::find_if(m_RangeBoundaries, [&](float cutoff) { return value <= cutoff; });
  ++m_RangeHitCount[size_t(bracket - m_RangeBoundaries.begin())];
}

std::array<std::pair<const char*, int32_t>, 4> HighMediumLowCounter::Brackets() const {
  return {{{"lowbracket", LowBracketCount()},
           {"midlowbracket", MedBracketCount()},
           {"midhighbracket", HighBracketCount()},
           {"highbracket", VeryHighBracketCount()}}};
}

void PerformanceMetrics::Initialize() {
  m_network.OnRecordPing.Add(Bind<&PerformanceMetrics::RecordPing>(this));
  ClientPrediction::OnConsecutiveRollback.Add(Bind<&PerformanceMetrics::RecordConsecutiveRollbacks>(this));
  CommandTickLoop::OnConsecutiveTimeCatchUp.Add(Bind<&PerformanceMetrics::RecordConsecutiveTimeCatchUps>(this));
  ClientPrediction::OnRecordPredictionErrorPercent.Add(Bind<&PerformanceMetrics::RecordPredictionErrorPercent>(this));
  Reset();
}

void PerformanceMetrics::Update() {
  const float delta = m_world.GetTime().Delta();
  // A frame without elapsed time counts in the highest bracket but leaves the average untouched.
  m_counters.m_FPS.Update(delta > 0 ? 1 / delta : INFINITY);
  m_counters.m_MemoryUsed.Update(float(GetMemoryUsed()));
  m_counters.m_MemoryAvailable.Update(float(GetMemoryAvailable()));
}

void PerformanceMetrics::Shutdown() {
  ClientPrediction::OnRecordPredictionErrorPercent.RemoveAllOf(this);
  CommandTickLoop::OnConsecutiveTimeCatchUp.RemoveAllOf(this);
  ClientPrediction::OnConsecutiveRollback.RemoveAllOf(this);
  m_network.OnRecordPing.RemoveAllOf(this);
}

int64_t PerformanceMetrics::GetMemoryUsed() {
  // Stays open, because it is read in every frame.
  static const int file = open("/proc/self/statm", O_RDONLY | O_CLOEXEC);
  char text[128] = {};
  long residentPages = 0;
  // The second field of statm is the number of resident pages. Reading at offset 0 gets fresh
  // contents each time without a seek, and the spare byte keeps the text terminated. If the file
  // couldn't be opened, `pread` fails and the result is 0.
  if (pread(file, text, sizeof text - 1, 0) <= 0 || std::sscanf(text, "%*s %ld", &residentPages) != 1) return 0;
  return residentPages * sysconf(_SC_PAGESIZE);
}

}  // namespace Zanter
