// The cost of a rollback: 120 ticks of one skater are played again in the arena of bench/movement.cpp. The argument is
// 0 for axis-aligned boxes and 1 for rotated ones. The measured code must not allocate memory.
#include "bench/CountAllocations.h"
#include "bench/peers/arena.h"
#include "engine/object/Node.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <benchmark/benchmark.h>

using namespace Zanter;

namespace {

void Pawn_Resimulate120Ticks(benchmark::State& state) {
  SimulationFixture match;
  for (const Box& box : arena(state.range(0) != 0)) {
    match.Collision().Add({.m_shape = Shape::OfBox(Vec3{box.hx, box.hy, box.hz} * 2),
                           .m_position = {box.x, box.y, box.z},
                           .m_rotation = Quat::FromEuler(0, box.yaw * DegreesPerRadian, 0)});
  }
  match.m_settings.m_DefaultMovementData.m_RotationType = MovementPhaseData::RotationTypes::AlignToCameraDir;
  match.m_settings.m_DefaultMovementData.m_RotationSpeed = 12;
  const auto pawn = match.MakePawn();
  PawnPredictionContext prediction;
  prediction.ReportMovementError(1);
  ProtoStateLocalMessageData server, predicted;
  match.Run(*pawn, 120);

  int replays = 0;
  double metres = 0;
  const int64_t allocations = s_allocations;
  for (auto _ : state) {
    // Each rollback starts at another position and in another direction.
    server.m_CommonStateData.m_Position = {float(++replays * 37 % 76) - 38, 0, float(replays * 61 % 76) - 38};
    pawn->LoadProtoState(server, match.m_time.m_tick, prediction);
    for (int tick = 0; tick < 120; ++tick) {
      pawn->m_ControlInput.m_RawInput = {0.3f, 0.9f};
      pawn->m_ControlInput.m_CameraForward = Quat::FromEuler(0, float(replays * 40 + tick), 0) * Vec3::Forward;
      const Vec3 before = pawn->GetNode().Position();
      match.Run(*pawn, 1);
      pawn->FillPredictedProtoState(predicted);
      metres += Distance(before, pawn->GetNode().Position());
    }
  }
  state.counters["allocations"] = double(s_allocations - allocations);
  state.counters["m_per_tick"] = metres / double(replays) / 120;
}
BENCHMARK(Pawn_Resimulate120Ticks)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
