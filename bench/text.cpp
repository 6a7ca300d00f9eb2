// Formats a text with one number, as the HUD does in every frame, and a log line.
#include "engine/text/Format.h"

#include <benchmark/benchmark.h>

#include <cstdio>

namespace {

using namespace Engine;

template <class T> void Numbers(benchmark::State& state, const char* format, T first, T step) {
  char buffer[64];
  T value = first;
  for (auto _ : state) {
    benchmark::DoNotOptimize(FormatTo(buffer, format, value));
    value = value + step;
  }
}
BENCHMARK_CAPTURE(Numbers, Integer, "{0}", 1000, 7);
BENCHMARK_CAPTURE(Numbers, IntegerTwoDigits, "{0:00}", 0, 1);
BENCHMARK_CAPTURE(Numbers, IntegerCommas, "{0:N0}", 1000000, 7);
BENCHMARK_CAPTURE(Numbers, FloatShortest, "{0}", 31.5f, 0.37f);
BENCHMARK_CAPTURE(Numbers, FloatOneDecimal, "{0:F1}", 31.5f, 0.37f);
BENCHMARK_CAPTURE(Numbers, DoubleShortest, "{0}", 31.5, 0.37);
BENCHMARK_CAPTURE(Numbers, DoubleThreeDecimals, "{0:F3}", 31.5, 0.37);
BENCHMARK_CAPTURE(Numbers, DoubleCustom, "{0:00.0#}", 31.5, 0.37);

void NumberToString(benchmark::State& state) {
  double value = 31.5;
  for (auto _ : state) benchmark::DoNotOptimize(Format("{0:F2}", value += 0.37));
}
BENCHMARK(NumberToString);

void Line(benchmark::State& state) {
  char buffer[128];
  int tick = 0;
  for (auto _ : state) {
    benchmark::DoNotOptimize(FormatTo(buffer, "player {0} joined at tick {1} with ping {2:F1}", 42, ++tick, 31.5));
  }
}
BENCHMARK(Line);

/// The same task with the C library.
void PrintfThreeDecimals(benchmark::State& state) {
  char buffer[64];
  double value = 31.5;
  for (auto _ : state) benchmark::DoNotOptimize(std::snprintf(buffer, sizeof buffer, "%.3f", value += 0.37));
}
BENCHMARK(PrintfThreeDecimals);

}  // namespace

BENCHMARK_MAIN();
