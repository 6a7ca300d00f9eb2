// A HUD with 200 elements. Every tenth is a text that changes in each frame, like clocks and scores.
#include "bench/CountAllocations.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/layout/Arrangement.h"
#include "engine/canvas/text/Label.h"
#include "engine/text/Format.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <benchmark/benchmark.h>

using namespace Engine;

namespace {

struct Hud {
  SteppedClock m_clock;
  World m_world{m_clock};
  std::vector<Label*> m_changing;
  int m_frame = 0;

  /// Creates ten panels with 20 elements each: a frame, a row with nine images and nine texts, and a clock.
  Hud() {
    const Ref<Node> canvas = m_world.Create("Canvas");
    canvas->Add<Canvas>();
    for (int i = 0; i < 10; ++i) {
      Node* panel = canvas->AddChild("Panel");
      RectTransform* transform = panel->Add<RectTransform>();
      transform->m_offset = {float(i % 2) * 600 - 300, float(i / 2) * 120 - 240};
      transform->m_size = {580, 100};
      panel->Add<Image>()->m_tint = {0, 0, 0, 0.5f};
      panel->Add<Row>()->m_spacing = 4;
      for (int j = 0; j < 19; ++j) {
        Node* part = panel->AddChild("Part");
        part->Add<RectTransform>()->m_size = {26, 40};
        if (j % 2) {
          part->Add<Image>();
        } else {
          Label* label = part->Add<Label>();
          label->SetText("ab");
          if (j < 4) m_changing.push_back(label);
        }
      }
    }
    for (int i = 0; i < 200; ++i) Frame(true);  // afterwards, the texture contains all digits
  }

  void Frame(bool changes) {
    m_clock.Advance(1.0 / 60);
    char buffer[16];
    for (size_t i = 0; changes && i < m_changing.size(); ++i) {
      m_changing[i]->SetText(FormatTo(buffer, "{0:00}:{1:00}", m_frame / 60 % 60 + int(i), m_frame % 60));
    }
    ++m_frame;
    m_world.Frame();
    benchmark::DoNotOptimize(Canvases::Of(m_world).Draw().data());
  }
};

void Run(benchmark::State& state, bool changes) {
  Hud hud;
  const int64_t before = s_allocations;
  for (auto _ : state) hud.Frame(changes);
  state.counters["allocations"] = double(s_allocations - before) / double(state.iterations());
}

void Canvas_200ElementsWith20ChangingTexts(benchmark::State& state) { Run(state, true); }
void Canvas_200ElementsAtRest(benchmark::State& state) { Run(state, false); }
BENCHMARK(Canvas_200ElementsWith20ChangingTexts)->Unit(benchmark::kMicrosecond);
BENCHMARK(Canvas_200ElementsAtRest)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
