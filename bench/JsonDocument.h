#pragma once
#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

#include <string>

/// A JSON text of 100 kB for our parser and for the other libraries.
inline const std::string& Document() {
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

inline void CountDocuments(benchmark::State& state) {
  state.SetBytesProcessed(int64_t(state.iterations()) * int64_t(Document().size()));
  state.counters["kB"] = double(Document().size()) / 1000;
}
