#pragma once
#include "engine/behaviour/BehaviorTree.h"
#include "server/modes/ScriptEffects.h"
#include "shared/match/data/GameModeStateTokens.h"
#include "shared/match/scripting/BaseMonitor.h"
#include "shared/match/scripting/GameModeTutorialWorkshopHandler.h"

namespace Zanter::Server {

/// Runs the arena's script for the tutorial, a behaviour tree, with copies of its monitors (conditions). The script
/// starts and ends workshops (lessons). The match ends when the tree ends.
class Tutorial final : public Mode, public BehaviorRunner, public IScriptHost {
public:
  explicit Tutorial(const Context& context) : Mode(context) {}
  ~Tutorial() override { SetRoot(nullptr); }

private:
  using State = GameModeTutorialStateToken::GameModeState;

  void SetUp() override;
  void Tick(int32_t tick, double now) override;
  bool IsOver(double) const override { return m_token.m_GameModeState == State::EndOfSession; }
  GameModeToken& Token(double) override { return m_token; }

  // Functions that the script uses
  ISimulationWorld& World() override { return Pawns(); }
  const GameModeItemManager& Items() const override { return m_effects->Items(); }
  ZoneStatus StatusOf(const ControlZone& zone) const override;
  const GameModeScoreboard* Scoreboard() override { return &m_context.m_match.Scores().m_token.m_Scoreboard; }
  GameModeTutorialWorkshopHandler* Workshops() override { return &m_workshops; }
  BaseMonitor& InstanceOf(BaseMonitor& asset) override;
  void LaunchEffects(const GameModeEffectList& list) override;
  void StartWorkshop(const TutorialWorkshop& workshop) override;
  void EndWorkshop() override;
  bool IsWorkshopAcknowledged() const override { return m_context.m_clients.AcknowledgedTick() >= m_changeTick; }

  Simulation& Pawns() const { return *m_context.m_match.GetSimulation(); }
  WorkshopMessageData& Record() { return m_token.m_TutorialWorkshopData; }
  void KeepCountsUntilAcknowledged();

  GameModeTutorialStateToken m_token;
  GameModeTutorialWorkshopHandler m_workshops;
  std::optional<ScriptEffects> m_effects;  // null below SimulationLevel::Match, where the script doesn't run
  std::map<const BaseMonitor*, std::unique_ptr<BaseMonitor>> m_monitors;
  bool m_quits = false;  // the script has requested the end of the match

  int32_t m_changeTick = -1;  // when the workshop's record last changed
  std::array<int32_t, WorkshopMessageData::m_MaxObjectivesPerWorkshop> m_objectiveCounts{};  // in the previous tick
};

}  // namespace Zanter::Server
