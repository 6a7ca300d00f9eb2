// What a rollback costs in a fight: the sword's skater goes back to the server's state in the second blow of his combo,
// and plays 120 ticks again. They run his launch table too, so the combo goes on and its starts and stops are measured.
// Nothing here may allocate.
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
  record.m_LastCommandTickUsedByServer += 1000;  // so the client forgets that it has played this combo to its end
  PawnPredictionContext rollback;
  rollback.ReportRollback();

  double replays = 0, swings = 0;
  client.System().Events().m_AbilityUsed.Add(Bind(&client, [&](const BaseAbilityData&) { ++swings; }));
  const int64_t allocations = s_allocations;
  for (auto _ : state) {
    client.m_pawn->LoadProtoState(record, serverTick, rollback);
    client.m_time.m_tick = serverTick + 1;
    for (int tick = 0; tick < 120; ++tick) {
      client.m_pawn->m_ControlInput.SetButtonPressed(ButtonType::Attack, tick < 80);  // the last blow ends in time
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
