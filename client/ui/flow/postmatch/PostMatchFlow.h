#pragma once
#include "base/core/StateMachine.h"
#include "engine/content/Asset.h"
#include "shared/match/data/GameModeType.h"

namespace Zanter {
class EndMatch;
enum class ScreenType : int32_t;

/// Opens the screens after a match in the order defined for its game mode, and then returns to the menus.
class PostMatchFlow : public StateMachineOwner {
public:
  enum class PostMatchState : int32_t { Podium, PostMatchResults, TierUnlock, Lobby, Scoreboard };

  PostMatchFlow();

  /// Opens the first screen. Call this when the scene behind the screens has loaded.
  void Initialize();
  void Update() { m_PostMatchFlow.Update(); }
  void Shutdown() { m_PostMatchFlow.Shutdown(); }
  /// Does nothing if the flow isn't running.
  void GoToNextState();
  /// Returns the end state if `state` isn't a valid state.
  CallbackState<>& GetState(PostMatchState state);
  /// Completes the onboarding step that belongs to the match if it was the tutorial.
  static void AdvanceOnboarding(GameModeType currentGameMode);
  static void UploadErrorReportsToQuenridge();

private:
  void InitializeStateSequence();
  CallbackState<>& StateAtCurrentIndex();
  void ShowInLobby(ScreenType screen);
  void EnterPodium();
  void EnterResults();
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

  /// Returns an empty list for game modes that return to the menus directly.
  std::vector<PostMatchFlow::PostMatchState> SequenceForGameModeType(GameModeType type) const;

  static void Describe(Schema<PostMatchFlowStateSequencesData>& schema);

private:
  std::vector<StateSequencesData> stateSequencesData;
};

}  // namespace Zanter
