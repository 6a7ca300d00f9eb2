// Instantiates a template of 100 nodes. Each has a component with numbers, texts and references.
#include "engine/content/Content.h"
#include "engine/type/Types.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

using namespace Engine;

namespace {

class Prop : public Component {
public:
  float m_weight = 1;
  std::string m_label;
  static void Describe(Schema<Prop>& s) { s.Fields<&Prop::m_weight, &Prop::m_label>(); }
};
class Lamp : public Prop {
public:
  Ref<Node> m_gate;
  bool m_lit = false;
  std::vector<float> m_steps;
  static void Describe(Schema<Lamp>& s) { s.Fields<&Lamp::m_gate, &Lamp::m_lit, &Lamp::m_steps>(); }
};

struct Fixture {
  Fixture() {
    g_types.Module("Bench").Add<Prop, Lamp>();
    std::filesystem::create_directories(m_folder);
    const std::string part = R"({ "name": "X", "position": [1, 2, 3],
      "components": [ { "type": "Lamp", "weight": 2.5, "label": "some text", "lit": true, "steps": [1, 2, 3] },
                      { "type": "Prop", "weight": 3, "label": "l" } ],
      "children": [ { "name": "gate" } ] })";
    std::ofstream file(m_folder / "Tree.json");
    file << "{ \"children\": [" << part;
    for (int i = 1; i < 50; ++i) file << "," << part;
    file << "] }";
  }
  ~Fixture() { std::filesystem::remove_all(m_folder); }

  const std::filesystem::path m_folder =
      std::filesystem::temp_directory_path() / ("bench-content-" + std::to_string(getpid()));
  SteppedClock m_clock;
  Content m_content{m_folder};
  World m_world{m_clock};
};

void Content_Build100Nodes(benchmark::State& state) {
  Fixture fixture;
  for (auto _ : state) benchmark::DoNotOptimize(fixture.m_content.Build("Tree"));
  if (!fixture.m_content.Problems().empty()) state.SkipWithError("the template is faulty");
}
BENCHMARK(Content_Build100Nodes)->Unit(benchmark::kMicrosecond);

void Content_InstantiateAndDestroy100Nodes(benchmark::State& state) {
  Fixture fixture;
  const Ref<Node> tree = fixture.m_content.Load<Node>("Tree");
  for (auto _ : state) {
    DestroyNow(fixture.m_world.Instantiate(tree));
    fixture.m_clock.Advance(0.01);
    fixture.m_world.Frame();
  }
}
BENCHMARK(Content_InstantiateAndDestroy100Nodes)->Unit(benchmark::kMicrosecond);

void Content_ParseAndPlan100Nodes(benchmark::State& state) {
  Fixture fixture;
  for (auto _ : state) benchmark::DoNotOptimize(Content(fixture.m_folder).Build("Tree"));
}
BENCHMARK(Content_ParseAndPlan100Nodes)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
