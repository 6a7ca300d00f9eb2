#include "server/modes/Tutorial.h"

#include "engine/content/Content.h"
#include "shared/match/data/TutorialWorkshop.h"
#include "shared/match/effects/GameModeEffectList.h"
#include "shared/match/effects/ServerEffects.h"
#include "shared/match/modes/GameModeBlueprintBase.h"

namespace Zanter::Server {

void Tutorial::SetUp() {
  ListPlayers(m_token, {});
  const Ref<GameModeBlueprintBase> blueprint = m_context.m_match.Arena().Blueprint();
  if (!blueprint || !blueprint->Behavior() || !m_context.m_match.GetFight()) return;
  Content& content = *m_context.m_tables.Source();
  m_workshops.Initialize(Record(), content);
  m_effects.emplace(m_context.m_match.Arena(), Pawns(), m_context.m_clients);
  SetBehavior(content, *blueprint->Behavior());
}

void Tutorial::Tick(int32_t, double now) {
  if (IsOver(now)) return;
  const TaskStatus status =
      m_effects ? BehaviorRunner::Tick(Pawns().CommandTime().TickInterval()) : TaskStatus::Inactive;
  if (status == TaskStatus::Failure) Logs::LogError(Logs::Cat::GAMEPLAY, "Server: The tutorial's script has failed");
  m_token.m_GameModeState = status == TaskStatus::Running && !m_quits ? State::InTutorial : State::EndOfSession;
  if (IsOver(now)) return;
  m_effects->TickDummies();
  KeepCountsUntilAcknowledged();
}

// Functions for monitors

IScriptHost::ZoneStatus Tutorial::StatusOf(const ControlZone& zone) const {
  return {zone.NetworkedProperties().m_CurrentState, zone.NetworkedProperties().m_TeamOwner};
}

BaseMonitor& Tutorial::InstanceOf(BaseMonitor& asset) {
  std::unique_ptr<BaseMonitor>& copy = m_monitors[&asset];
  if (!copy) copy = m_context.m_tables.Source()->Copy(asset);
  copy->SetHost(*this);
  return *copy;
}

// Functions for launchers

void Tutorial::LaunchEffects(const GameModeEffectList& list) {
  m_context.m_clients.Announce(IMatchClients::MakeEffects(m_context.m_tables.EffectLists().ResolveID(&list)));
  for (const Ref<BaseGameModeEffect>& effect : list.m_GameModeEffects) {
    if (effect) m_effects->Launch(*effect);
    m_quits |= dynamic_cast<const QuitBehaviorTreeGameModeEffect*>(effect.Get()) != nullptr;
  }
}

void Tutorial::StartWorkshop(const TutorialWorkshop& workshop) {
  Record() = {};
  Record().Initialize(m_workshops.ResolveWorkshopID(workshop));
  for (int32_t id = 0; const Ref<TutorialObjective>& objective : workshop.m_Objectives) {
    Record().m_ObjectivesData[size_t(id)].Initialize(id, 0, objective ? objective->m_MaxCount : 0);
    ++id;
  }
  m_changeTick = Pawns().Tick();
  m_effects->HealDummies();
}

/// Objectives that no monitor counts are completed together with their workshop.
void Tutorial::EndWorkshop() {
  for (ObjectiveMessageData& objective : Record().m_ObjectivesData) {
    if (objective.m_ObjectiveID >= 0 && !objective.m_IsCompleted) objective.SetObjectiveCompleted();
  }
  Record().SetWorkshopCompleted();
  m_changeTick = Pawns().Tick();
}

/// Snapshots can get lost, so a count stays marked as new until the player has received a snapshot that contains it.
void Tutorial::KeepCountsUntilAcknowledged() {
  for (size_t i = 0; i < m_objectiveCounts.size(); ++i) {
    const int32_t count = Record().m_ObjectivesData[i].m_ObjectiveCount;
    if (std::exchange(m_objectiveCounts[i], count) != count) m_changeTick = Pawns().Tick();
  }
  if (!IsWorkshopAcknowledged()) return;
  for (ObjectiveMessageData& objective : Record().m_ObjectivesData) objective.ResetDirtyCountFlag();
}

}  // namespace Zanter::Server
