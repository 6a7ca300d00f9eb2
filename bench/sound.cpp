// A frame of the sound layer with 250 emitters that move between walls. 190 of them play, because there are sound
// cookies for 200. Runs without an audio device, and with one. The mixing isn't measured, because it has its own
// thread. The measured code must not allocate memory.
#include "base/utils/LayerInfo.h"
#include "bench/CountAllocations.h"
#include "client/game/audio/core/SoundController.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/audio/core/SoundEvent.h"
#include "engine/physics/Collider.h"
#include "engine/sound/OpenAlDevice.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "tests/common/GameContent.h"

#include <benchmark/benchmark.h>

using namespace Zanter;
using Tessaryn::Sound::SoundEmitter;

namespace {

void Sound_250Emitters(benchmark::State& state) {
  GameContent content;
  SteppedClock clock;
  World world(clock);
  world.Provide<Content>(content);
  auto device = state.range(0) ? std::make_unique<OpenAlDevice>(content, OpenAlDevice::Output::Memory) : nullptr;
  world.Provide(std::make_shared<Sounds>(world, std::move(device))).LoadBank("Effects");
  SoundController& controller = *world.Create("Sound")->Add<SoundController>();
  controller.Initialize();
  SoundController::SetMainAux(SoundId("Reverb_Arena").Value());

  constexpr int Walls = 40;  // as many as in the arena Map_Yard
  for (int i = 0; i < Walls; ++i) {
    const Vec3 position{float(i % 8) * 5 - 17.5f, 0, float(i / 8) * 5 + 5};
    Node& wall = *world.Create("Wall", {.m_pose = Pose{position}});
    wall.SetLayer(LayerInfo::WorldLayerID);
    wall.Add<BoxCollider>()->SetSize({2, 4, 1});
  }

  std::vector<Ref<Node>> nodes;
  for (int i = 0; i < SoundController::SOUND_EMITTERS_LIMIT; ++i) {
    SoundEmitter* emitter = nodes.emplace_back(world.Create("Skater"))->Add<SoundEmitter>();
    emitter->SetIsDynamic(true);
    emitter->m_externalDependencyOnPosition = true;
    emitter->WakeUp();
    if (i < 190) Tessaryn::Sound::SoundEvent::Play("Skate_Roll", emitter);
  }
  int count = 0;
  const auto frame = [&] {
    ++count;
    for (int i = 0; i < std::ssize(nodes); ++i)
      nodes[size_t(i)]->SetPosition({float((count + 7 * i) % 400) / 20, 0, float(i % 25)});
    clock.Sleep(1.0 / 60);
    controller.OnUpdate();
    world.Frame();
  };
  while (count < 400) frame();
  const int64_t before = s_allocations;
  for (auto _ : state) frame();
  state.counters["allocations"] =
      benchmark::Counter(double(s_allocations - before), benchmark::Counter::kAvgIterations);
  controller.Shutdown();
}
BENCHMARK(Sound_250Emitters)->ArgName("device")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
