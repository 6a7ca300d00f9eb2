// Parsing and writing a 100 kB JSON document of match records.
#include "bench/JsonDocument.h"

#include <benchmark/benchmark.h>
#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>
#include <simdjson.h>
#include <nlohmann/json.hpp>

namespace {

void Nlohmann_Parse(benchmark::State& state) {
  const std::string& text = Document();
  for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(text));
  CountDocuments(state);
}
BENCHMARK(Nlohmann_Parse);

void Nlohmann_Write(benchmark::State& state) {
  const auto json = nlohmann::json::parse(Document());
  for (auto _ : state) benchmark::DoNotOptimize(json.dump());
  CountDocuments(state);
}
BENCHMARK(Nlohmann_Write);

void RapidJson_Parse(benchmark::State& state) {
  const std::string& text = Document();
  for (auto _ : state) {
    rapidjson::Document json;
    json.Parse(text.data(), text.size());
    if (json.HasParseError()) return state.SkipWithError("unreadable");
    benchmark::DoNotOptimize(&json);
  }
  CountDocuments(state);
}
BENCHMARK(RapidJson_Parse);

void RapidJson_Write(benchmark::State& state) {
  rapidjson::Document json;
  json.Parse(Document().data(), Document().size());
  for (auto _ : state) {
    rapidjson::StringBuffer out;
    rapidjson::Writer<rapidjson::StringBuffer> writer(out);
    json.Accept(writer);
    benchmark::DoNotOptimize(out.GetString());
  }
  CountDocuments(state);
}
BENCHMARK(RapidJson_Write);

void SimdJson_Parse(benchmark::State& state) {
  simdjson::dom::parser parser;
  const simdjson::padded_string text(Document());
  for (auto _ : state) {
    simdjson::dom::element json;
    if (parser.parse(text).get(json)) return state.SkipWithError("unreadable");
    benchmark::DoNotOptimize(json);
  }
  CountDocuments(state);
}
BENCHMARK(SimdJson_Parse);

}  // namespace
