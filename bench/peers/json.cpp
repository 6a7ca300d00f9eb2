// Parsing and writing a 100 kB JSON document of match records.
#include <benchmark/benchmark.h>
#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>
#include <simdjson.h>
#include <nlohmann/json.hpp>

namespace {

const std::string& document() {
  static const std::string text = [] {
    nlohmann::json all = nlohmann::json::array();
    for (int i = 0; i < 590; ++i)
      all.push_back({{"id", 100000 + i},
                     {"name", "player_" + std::to_string(i)},
                     {"team", i % 2 ? "home" : "away"},
                     {"ready", i % 3 == 0},
                     {"rating", 1500.25 + i * 0.5},
                     {"party", nullptr},
                     {"position", {i * 0.125, -i * 0.25, 1.5}},
                     {"stats", {{"goals", i % 7}, {"saves", i % 11}, {"distance", i * 13.75}}}});
    return all.dump();
  }();
  return text;
}

void bytes(benchmark::State& state) {
  state.SetBytesProcessed(int64_t(state.iterations()) * int64_t(document().size()));
  state.counters["kB"] = double(document().size()) / 1000;
}

void Nlohmann_Parse(benchmark::State& state) {
  const std::string& text = document();
  for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(text));
  bytes(state);
}
BENCHMARK(Nlohmann_Parse);

void Nlohmann_Write(benchmark::State& state) {
  const auto json = nlohmann::json::parse(document());
  for (auto _ : state) benchmark::DoNotOptimize(json.dump());
  bytes(state);
}
BENCHMARK(Nlohmann_Write);

void RapidJson_Parse(benchmark::State& state) {
  const std::string& text = document();
  for (auto _ : state) {
    rapidjson::Document json;
    json.Parse(text.data(), text.size());
    if (json.HasParseError()) return state.SkipWithError("unreadable");
    benchmark::DoNotOptimize(&json);
  }
  bytes(state);
}
BENCHMARK(RapidJson_Parse);

void RapidJson_Write(benchmark::State& state) {
  rapidjson::Document json;
  json.Parse(document().data(), document().size());
  for (auto _ : state) {
    rapidjson::StringBuffer out;
    rapidjson::Writer<rapidjson::StringBuffer> writer(out);
    json.Accept(writer);
    benchmark::DoNotOptimize(out.GetString());
  }
  bytes(state);
}
BENCHMARK(RapidJson_Write);

void SimdJson_Parse(benchmark::State& state) {
  simdjson::dom::parser parser;
  const simdjson::padded_string text(document());
  for (auto _ : state) {
    simdjson::dom::element json;
    if (parser.parse(text).get(json)) return state.SkipWithError("unreadable");
    benchmark::DoNotOptimize(json);
  }
  bytes(state);
}
BENCHMARK(SimdJson_Parse);

}  // namespace
