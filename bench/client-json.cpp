#include "base/json/Json.h"
#include "bench/JsonDocument.h"

#include <benchmark/benchmark.h>

using Quillon::Json;
using Quillon::JsonValue;

namespace {

void Json_Parse(benchmark::State& state) {
  const std::string& text = Document();
  if (!Json::DeserializeJsonObject(text.substr(0, text.size() - 1)).IsNull()) return state.SkipWithError("broken");
  for (auto _ : state) {
    const JsonValue json = Json::DeserializeJsonObject(text);
    if (json.Items().size() != 590) return state.SkipWithError("unreadable");
    benchmark::DoNotOptimize(&json);
  }
  CountDocuments(state);
}
BENCHMARK(Json_Parse);

void Json_Write(benchmark::State& state) {
  const JsonValue json = Json::DeserializeJsonObject(Document());
  for (auto _ : state) benchmark::DoNotOptimize(Json::SerializeJsonObject(json));
  CountDocuments(state);
}
BENCHMARK(Json_Write);

}  // namespace

BENCHMARK_MAIN();
