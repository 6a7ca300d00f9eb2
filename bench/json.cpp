// Parses, reads into described classes, and writes a JSON text of 100 kB with match records.
#include "engine/type/Json.h"
#include "engine/type/JsonWriter.h"

#include <benchmark/benchmark.h>

using namespace Engine;

namespace {

struct Stats {
  int m_goals = 0, m_saves = 0;
  float m_distance = 0;
  static void Describe(Schema<Stats>& s) { s.Fields<&Stats::m_goals, &Stats::m_saves, &Stats::m_distance>(); }
};
struct Player {
  int m_id = 0;
  std::string m_name, m_team, m_party;
  bool m_ready = false;
  double m_rating = 0;
  Vec3 m_position;
  Stats m_stats;
  static void Describe(Schema<Player>& s) {
    s.Fields<&Player::m_id, &Player::m_name, &Player::m_party, &Player::m_position, &Player::m_rating, &Player::m_ready,
             &Player::m_stats, &Player::m_team>();
  }
};

/// The same text as in bench/peers, with alphabetically sorted keys.
const std::string& Text() {
  static const std::string text = [] {
    std::string all;
    JsonWriter json(all);
    json.BeginArray();
    for (int i = 0; i < 590; ++i) {
      json.BeginObject().Key("id").Write(100000 + i).Key("name").Write("player_" + std::to_string(i));
      json.Key("party").WriteNull();
      json.Key("position").BeginArray().Write(i * 0.125).Write(-i * 0.25).Write(1.5).End();
      json.Key("rating").Write(1500.25 + i * 0.5).Key("ready").Write(i % 3 == 0);
      json.Key("stats").BeginObject().Key("distance").Write(i * 13.75).Key("goals").Write(i % 7);
      json.Key("saves").Write(i % 11).End();
      json.Key("team").Write(i % 2 ? "home" : "away").End();
    }
    json.End();
    return all;
  }();
  return text;
}

void Count(benchmark::State& state) {
  state.SetBytesProcessed(int64_t(state.iterations()) * int64_t(Text().size()));
  state.counters["kB"] = double(Text().size()) / 1000;
}

void Json_Parse(benchmark::State& state) {
  if (JsonDocument(Text().substr(0, Text().size() - 1)).Error().empty()) return state.SkipWithError("a broken text");
  for (auto _ : state) {
    const JsonDocument document(Text());
    if (!document.Error().empty()) return state.SkipWithError("unreadable");
    benchmark::DoNotOptimize(&document);
  }
  Count(state);
}
BENCHMARK(Json_Parse);

void Json_ReadClasses(benchmark::State& state) {
  for (auto _ : state) {
    std::vector<Player> players;
    if (!ReadJson(Text(), players).empty()) return state.SkipWithError("unreadable");
    benchmark::DoNotOptimize(&players);
  }
  Count(state);
}
BENCHMARK(Json_ReadClasses);

void Json_WriteClasses(benchmark::State& state) {
  std::vector<Player> players;
  ReadJson(Text(), players);
  for (auto _ : state) benchmark::DoNotOptimize(WriteJson(players));
  Count(state);
}
BENCHMARK(Json_WriteClasses);

}  // namespace

BENCHMARK_MAIN();
