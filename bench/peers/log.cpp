// One log line with three arguments, filtered out by its level and written.
#include <benchmark/benchmark.h>
#include <spdlog/async.h>
#include <spdlog/sinks/basic_file_sink.h>
#include <spdlog/sinks/null_sink.h>
#include <spdlog/spdlog.h>

namespace {

void line(benchmark::State& state, spdlog::logger& log) {
  int tick = 0;
  for (auto _ : state) log.info("player {} joined at tick {} with ping {:.1f}", 42, ++tick, 31.5);
}

void Spdlog_FilteredOut(benchmark::State& state) {
  spdlog::logger log("bench", std::make_shared<spdlog::sinks::null_sink_mt>());
  log.set_level(spdlog::level::warn);
  line(state, log);
}
BENCHMARK(Spdlog_FilteredOut);

void Spdlog_FormattedToNull(benchmark::State& state) {
  spdlog::logger log("bench", std::make_shared<spdlog::sinks::null_sink_mt>());
  line(state, log);
}
BENCHMARK(Spdlog_FormattedToNull);

void Spdlog_WrittenToFile(benchmark::State& state) {
  spdlog::logger log("bench", std::make_shared<spdlog::sinks::basic_file_sink_mt>("/tmp/bench-peers.log", true));
  line(state, log);
}
BENCHMARK(Spdlog_WrittenToFile);

// The cost for the calling thread when another thread writes. Emptying the queue isn't measured.
void Spdlog_AsyncCaller(benchmark::State& state) {
  auto pool = std::make_shared<spdlog::details::thread_pool>(1 << 16, 1);
  auto sink = std::make_shared<spdlog::sinks::basic_file_sink_mt>("/tmp/bench-peers-async.log", true);
  auto log = std::make_shared<spdlog::async_logger>("bench", sink, pool, spdlog::async_overflow_policy::block);
  line(state, *log);
}
BENCHMARK(Spdlog_AsyncCaller)->Iterations(60000);

}  // namespace
