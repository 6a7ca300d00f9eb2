// The cost of a rollback during a fight. The skater with the sword returns to the server's state in the second strike
// of a combo, and plays 120 ticks again. This includes the launch table, so the combo continues, and the cost of
// starting and ending its abilities is measured. The measured code must not allocate memory.
#include "bench/CountAllocations.h"
#include "tests/common/ServerContent.h"
#include "tests/shared/abilities/AbilityFixture.h"

#include <benchmark/benchmark.h>

using namespace Zanter;

namespace {

void Abilities_Resimulate120TicksInMidCombo(benchmark::State& state) {
  ServerContent content;
  const PawnUtils tables = GameTables(content);
  AbilityFixture server(AbilityFixture::Role::Server, tables, WeaponClass::SwordAndShield);
  AbilityFixture client(AbilityFixture::Role::Predicted, tables, WeaponClass::SwordAndShield);
  for (AbilityFixture* end : {&server, &client}) {
    end->m_pawn->m_ControlInput.SetButtonPressed(ButtonType::Attack, true);
    end->m_pawn->m_ControlInput.m_RawInput = {0.3f, 0.9f};
    end->Tick(30);
  }
  ProtoStateLocalMessageData record = server.Record(), predicted;
  const int32_t serverTick = record.m_LastCommandTickUsedByServer;
  record.m_LastCommandTickUsedByServer += 1000;  // makes the client forget that it has already finished this combo
  PawnPredictionContext rollback;
  rollback.ReportRollback();

  double replays = 0, swings = 0;
  client.System().Events().m_AbilityUsed.Add(Bind(&client, [&](const BaseAbilityData&) { ++swings; }));
  const int64_t allocations = s_allocations;
  for (auto _ : state) {
    client.m_pawn->LoadProtoState(record, serverTick, rollback);
    client.m_time.m_tick = serverTick + 1;
    for (int tick = 0; tick < 120; ++tick) {
      // Released early enough for the last strike to end.
      client.m_pawn->m_ControlInput.SetButtonPressed(ButtonType::Attack, tick < 80);
      client.Tick();
      client.m_pawn->FillPredictedProtoState(predicted);
    }
    ++replays;
  }
  state.counters["allocations"] = double(s_allocations - allocations);
  state.counters["swings"] = swings / replays;
}
BENCHMARK(Abilities_Resimulate120TicksInMidCombo)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
