#pragma once
#include "base/core/StateMachine.h"
#include "engine/content/Asset.h"
#include "shared/match/data/GameModeType.h"

namespace Zanter {
class EndMatch;

/// Leads through the screens that follow a match, in the order that its game mode has, and then back to the menus.
class PostMatchFlow : public StateMachineOwner {
public:
  enum class PostMatchState : int32_t { Podium, PostMatchResults, TierUnlock, Lobby, Scoreboard };

  PostMatchFlow();

  /// When the scene behind the screens has loaded: shows the first.
  void Initialize();
  void Update() { m_PostMatchFlow.Update(); }
  void Shutdown() { m_PostMatchFlow.Shutdown(); }
  /// Does nothing unless the flow is running.
  void GoToNextState();
  /// The end, for what is no state.
  CallbackState<>& GetState(PostMatchState state);
  /// The tutorial's match completes its step of the onboarding.
  static void AdvanceOnboarding(GameModeType currentGameMode);
  static void UploadErrorReportsToQuenridge();

private:
  void InitializeStateSequence();
  CallbackState<>& StateAtCurrentIndex();
  void EnterPodium();
  void EnterTierUnlock();
  void EnterPostMatchEnd();
  void HideSetups();

  Ref<EndMatch> m_EndMatch;
  size_t m_CurrentStateIndex = 0;
  std::vector<PostMatchState> m_StateSequence;
  StateMachine m_PostMatchFlow{this};
  CallbackState<> m_Podium{"Podium"}, m_Lobby{"Lobby"}, m_TierUnlock{"TierUnlock"},
      m_PostMatchResults{"PostMatchResults"}, m_PostMatchEnd{"PostMatchEnd"}, m_Scoreboard{"Scoreboard"};
};

class PostMatchFlowStateSequencesData : public Asset {
public:
  struct StateSequencesData {
    GameModeType gameModeType = GameModeType::Empty;
    std::vector<PostMatchFlow::PostMatchState> stateSequence;
    static void Describe(Schema<StateSequencesData>& schema);
  };

  /// Empty for a mode that goes straight back to the menus.
  std::vector<PostMatchFlow::PostMatchState> SequenceForGameModeType(GameModeType type) const;

  static void Describe(Schema<PostMatchFlowStateSequencesData>& schema);

private:
  std::vector<StateSequencesData> stateSequencesData;
};

}  // namespace Zanter
