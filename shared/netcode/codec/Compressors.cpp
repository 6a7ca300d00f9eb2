#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "shared/netcode/codec/CompressorFloat.h"
#include "shared/netcode/codec/CompressorInt.h"

#include <mutex>
#include <set>

#ifndef RETAIL
namespace YrvoBandwidthOptimizer::Compression {
namespace {

/// Logs a value outside its range, once for each range. Release builds don't log it.
template <class T> void LogOnce(T value, T min, T max) {
  static std::mutex mutex;
  static std::set<std::pair<T, T>> logged;
  const std::lock_guard lock(mutex);
  if (logged.emplace(min, max).second) {
    Engine::Log(Engine::LogKind::Error, Engine::Format("Clamping value {0} to [{1},{2}]", value, min, max));
  }
}

}  // namespace

void CompressorInt::LogClamping(int32_t value) const { LogOnce(value, Min(), Max()); }

void CompressorFloat::LogClamping(float value) const { LogOnce(value, m_MinValue, m_MaxValue); }

}  // namespace YrvoBandwidthOptimizer::Compression
#endif
