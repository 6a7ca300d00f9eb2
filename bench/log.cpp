// One log line with three arguments, filtered out by its level and written. bench/peers/log.cpp measures the same.
#include "base/logging/Logs.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {

using Zanter::Logs;

int s_tick = 0;
void LogLine() {
  Logs::LogInfo(Logs::Cat::NETWORK, "player {0} joined at tick {1} with ping {2:F1}", 42, ++s_tick, 31.5);
}

/// Writes logs to a temporary folder as long as it exists.
class LogSession {
public:
  explicit LogSession(Logs::Level level) {
    std::filesystem::remove_all("/tmp/bench-logs");
    Logs::Init({.m_folder = "/tmp/bench-logs"});
    Logs::SetLogLevel(Logs::Cat::NETWORK, level);
  }
  ~LogSession() { Logs::Teardown(); }
};

void Logs_FilteredOut(benchmark::State& state) {
  const LogSession logs(Logs::Level::WARNING);
  for (auto _ : state) LogLine();
}
BENCHMARK(Logs_FilteredOut);

/// The cost of a line for the calling thread. The lines come in bursts, and are written to the file between these.
void Logs_Caller(benchmark::State& state) {
  const LogSession logs(Logs::Level::INFO);
  constexpr int burst = 1000;
  while (state.KeepRunningBatch(burst)) {
    for (int i = 0; i < burst; ++i) LogLine();
    state.PauseTiming();
    Logs::Flush();
    state.ResumeTiming();
  }
}
BENCHMARK(Logs_Caller);

/// Logs without pauses. On one core, this is the total cost of a line on both threads.
void Logs_Written(benchmark::State& state) {
  const LogSession logs(Logs::Level::INFO);
  for (auto _ : state) LogLine();
  Logs::Flush();
}
BENCHMARK(Logs_Written);

}  // namespace

BENCHMARK_MAIN();
