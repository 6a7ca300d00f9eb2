#include "client/foundation/json/Json.h"

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

using Quillon::Json;
using Quillon::JsonValue;

namespace {

/// The same text as that of the peers.
const std::string& Document() {
  static const std::string text = [] {
    nlohmann::json all = nlohmann::json::array();
    for (int i = 0; i < 590; ++i) {
      all.push_back({{"id", 100000 + i},
                     {"name", "player_" + std::to_string(i)},
                     {"team", i % 2 ? "home" : "away"},
                     {"ready", i % 3 == 0},
                     {"rating", 1500.25 + i * 0.5},
                     {"party", nullptr},
                     {"position", {i * 0.125, -i * 0.25, 1.5}},
                     {"stats", {{"goals", i % 7}, {"saves", i % 11}, {"distance", i * 13.75}}}});
    }
    return all.dump();
  }();
  return text;
}

void Count(benchmark::State& state) {
  state.SetBytesProcessed(int64_t(state.iterations()) * int64_t(Document().size()));
  state.counters["kB"] = double(Document().size()) / 1000;
}

void Json_Parse(benchmark::State& state) {
  const std::string& text = Document();
  if (!Json::DeserializeJsonObject(text.substr(0, text.size() - 1)).IsNone()) return state.SkipWithError("broken");
  for (auto _ : state) {
    const JsonValue json = Json::DeserializeJsonObject(text);
    if (json.Items().size() != 590) return state.SkipWithError("unreadable");
    benchmark::DoNotOptimize(&json);
  }
  Count(state);
}
BENCHMARK(Json_Parse);

void Json_Write(benchmark::State& state) {
  const JsonValue json = Json::DeserializeJsonObject(Document());
  for (auto _ : state) benchmark::DoNotOptimize(Json::SerializeJsonObject(json));
  Count(state);
}
BENCHMARK(Json_Write);

}  // namespace

BENCHMARK_MAIN();
