// The additional cost of the rendering effects in a picture of 1280 × 720, and the cost of baking skaters. "work" is
// the processor time of all cores in milliseconds, which doesn't depend on how busy the machine is.
#include "client/game/customization/baking/SkaterBaker.h"
#include "client/game/vfx/rendering/Decals.h"
#include "client/game/vfx/volumetrics/VolumetricRenderer.h"
#include "engine/animation/Animator.h"
#include "shared/customization/Part.h"
#include "tests/common/EffectStage.h"

#include <benchmark/benchmark.h>

#include <ctime>

using namespace Zanter;

namespace {

/// Returns the median, because the driver sometimes compiles a shader.
double WorkOfFrames(EffectStage& stage, int count) {
  stage.GetRenderer().m_settings.m_timing = true;  // makes each frame wait for the driver
  Node& camera = stage.m_camera->GetNode();
  std::vector<double> work;
  for (int frame = 0; frame < count; ++frame) {
    // Moves all the time, as in a match.
    camera.SetPosition(camera.Position() + Vec3::Right * (frame % 2 ? -0.05f : 0.05f));
    const std::clock_t begin = std::clock();
    stage.m_app.Frame();
    work.push_back(1000.0 * double(std::clock() - begin) / CLOCKS_PER_SEC);
  }
  std::ranges::sort(work);
  return work[work.size() / 2];
}

template <class F> void MeasureAddedWork(benchmark::State& state, EffectStage& stage, F addEffect) {
  stage.m_app.GetDevice().SetScreen({1280, 720}, false);
  stage.m_app.RunFrames(3);
  const double without = WorkOfFrames(stage, 10);
  addEffect();
  stage.m_app.RunFrames(3);
  state.counters["work"] = WorkOfFrames(stage, 10) - without;
  for (auto _ : state) stage.m_app.Frame();
}

void Light_Volume(benchmark::State& state) {
  EffectStage stage;
  for (int i = 0; i < 6; ++i) {
    Light& light = *stage.Add<Light>({{float(3 * i - 8), 6, float(i % 2 * 4)}, Quat::FromEuler(90, 0, 0)});
    light.m_kind = i < 4 ? Light::Kind::Spot : Light::Kind::Point;
    light.m_castsShadow = i < 2;
    light.GetNode().Add<VolumetricLight>();
  }
  MeasureAddedWork(state, stage, [&] { stage.Add<VolumetricRenderer>({}); });
}
BENCHMARK(Light_Volume)->Unit(benchmark::kMillisecond)->UseRealTime();

void Light_200Decals(benchmark::State& state) {
  EffectStage stage;
  MeasureAddedWork(state, stage, [&] {
    stage.Add<DynamicDeferredDecalRenderer>({})->m_CubeMesh = &stage.m_box;
    for (int i = 0; i < 200; ++i) {
      const Pose box{{float(i % 20 * 2 - 20), 0, float(i / 20 * 3 - 5)}, {}, {1.5f, 0.12f, 1.5f}};
      stage.Add<DynamicDecal>(box)->m_Material = stage.Load<Material>("Materials/Decals/stain");
    }
  });
}
BENCHMARK(Light_200Decals)->Unit(benchmark::kMillisecond)->UseRealTime();

/// Bakes nine skaters as for a podium. Each has a body and the six parts that new players wear, with a skeleton each.
void Baking_NineSkaters(benchmark::State& state) {
  EffectStage stage;
  const Ref<Node> body = stage.Load<Node>("Templates/Skaters/Body/AverageMale");
  std::vector<Ref<Node>> parts;
  for (const std::string name : {"StreetHelmet", "Jersey", "Trousers", "KneePads", "WristGuards", "InlineSkates"})
    parts.push_back(stage.Load<Part>("Cosmetics/Parts/" + name)->GetTemplate(BodyType::AverageMale));
  for (auto _ : state) {
    for (int i = 0; i < 9; ++i) {
      const Ref<Node> player = stage.GetWorld().Create("Player");
      player->Add<Animator>();
      SkaterBaker& baker = *player->AddChild("Baker")->Add<SkaterBaker>();
      baker.m_SkaterBody = stage.GetWorld().Instantiate(body, {.m_parent = &baker.GetNode()});
      for (const Ref<Node>& part : parts)
        baker.m_SkaterParts.push_back(stage.GetWorld().Instantiate(part, {.m_parent = &baker.GetNode()}));
      baker.BakeSkater();
      DestroyNow(*player);
    }
    state.PauseTiming();
    stage.GetRenderer().m_drawsOnDemand = true;
    stage.m_app.RunFrames(2);  // frees the memory of the skaters
    state.ResumeTiming();
  }
}
BENCHMARK(Baking_NineSkaters)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
