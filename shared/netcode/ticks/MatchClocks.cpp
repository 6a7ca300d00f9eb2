#include "shared/netcode/ticks/MatchClocks.h"

#include "base/logging/Logs.h"

namespace Zanter {
namespace {

// Number of ticks between the predicted time and the server's estimated tick when a command arrives
constexpr int32_t MinLead = 7, MaxLead = 16, TargetLead = 10;
// Number of ticks between the newest snapshot and the displayed time
constexpr int32_t MaxRenderDelay = 10, RenderDelay = 8;

constexpr float Nudge = 0.01f;

}  // namespace

void MatchClocks::AdjustPredictionTime(float frameDuration) {
  const int32_t before = m_PredictedTime.m_tick;
  m_PredictedTime.AddDuration(m_FrameTimeScale * frameDuration);
  Logs::LogVerbose(Logs::Cat::PREDICTION, "Predicted Tick Before {0} after {1} FrameDuration {2} TimeScale {3}", before,
                   m_PredictedTime.m_tick, frameDuration, m_FrameTimeScale);
}

bool MatchClocks::AdvancePredicted(float frameDuration, const Server& server) {
  AdjustPredictionTime(frameDuration);
  const int32_t target = server.m_lastAppliedTick + int32_t(server.m_delay * float(ServerTickRate));
  const int32_t tick = m_PredictedTime.m_tick;
  if (tick < target + MinLead || tick > target + MaxLead) {
    const char* direction = tick < target + MinLead ? "catchup" : "slowdown";
    Logs::LogVerbose(Logs::Cat::GAMEMANAGER, "Client hard {0}. CATCHUP ({1} -> {2}).", direction, tick,
                     target + TargetLead);
    m_FrameTimeScale = 1;
    m_PredictedTime.SetTime(target + TargetLead, 0);
    return true;
  }
  // The message can contain any number, so the difference needs 64 bits.
  const int64_t lead = int64_t(server.m_lastReceivedInputTick) - server.m_lastAppliedTick;
  m_FrameTimeScale = lead < TargetLead ? 1 + Nudge : lead > TargetLead ? 1 - Nudge : 1;
  return false;
}

void MatchClocks::AdvanceUnpredicted(float frameDuration) {
  AdjustPredictionTime(frameDuration);
  m_FrameTimeScale = 1;
}

void MatchClocks::AdvanceRender(float frameDuration, int32_t lastAppliedTick) {
  m_RenderTime.AddDuration(m_FrameTimeScale * frameDuration);
  if (m_RenderTime.m_tick >= lastAppliedTick) m_RenderTime.SetTime(lastAppliedTick, 0);
  if (m_RenderTime.m_tick < lastAppliedTick - MaxRenderDelay) m_RenderTime.SetTime(lastAppliedTick - RenderDelay, 0);
  if (m_RenderTime.m_tick < lastAppliedTick - 1) m_RenderTime.AddDuration(Nudge * frameDuration);
}

}  // namespace Zanter
