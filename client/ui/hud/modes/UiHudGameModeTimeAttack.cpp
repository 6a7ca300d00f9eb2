#include "client/ui/hud/modes/UiHudGameModeTimeAttack.h"

#include "engine/world/World.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void UiHudGameModeTimeAttack::Describe(Schema<UiHudGameModeTimeAttack>& schema) {
  using T = UiHudGameModeTimeAttack;
  schema.Fields<&T::m_txtTimer, &T::m_playerTimeContainer, &T::m_pnlPlayerTimePrefab, &T::m_txtLastLapTime>();
}

void UiHudGameModeTimeAttack::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, HudPriority);
  Listen<&UiHudGameModeTimeAttack::OnNewLap>(Gameplay::TimeAttackPlayerNewLap);
  Listen<&UiHudGameModeTimeAttack::OnNewBestLapTime>(Gameplay::TimeAttackPlayerNewBestLapTime);
}

void UiHudGameModeTimeAttack::Initialize(ScreenHud& screenHud) {
  UiHudGameModeBase::Initialize(screenHud);
  m_txtTimer->SetText("");
  m_txtLastLapTime->SetText("-");
}

void UiHudGameModeTimeAttack::OnNewLap(float lapTime) {
  m_lastLapBeginTime = 0;
  if (lapTime > 0) ShowLapTime(lapTime);
}

void UiHudGameModeTimeAttack::OnUpdate(float deltatime) {
  if (m_lastLapBeginTime) ShowLapTime(*m_lastLapBeginTime += deltatime);
}

void UiHudGameModeTimeAttack::ShowLapTime(float seconds) {
  char buffer[64];
  m_txtLastLapTime->SetText(FormatTo(buffer, "{0:F3}", seconds));
}

void UiHudGameModeTimeAttack::OnNewBestLapTime(float lapTime) {
  m_bestLapTime = lapTime;
  for (const auto& row : m_playerTimeContainer->Children()) Destroy(*row);
  const auto row = GetWorld().Instantiate(m_pnlPlayerTimePrefab, {.m_parent = m_playerTimeContainer});
  row->Initialize(LocalPawn() ? LocalPawn()->GetName() : "", Format("{0:0.000}", m_bestLapTime));
}

}  // namespace Zanter
