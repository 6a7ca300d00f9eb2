#pragma once
#include "client/match/data/GameModeType.h"
#include "client/startup/scenes/Loader.h"
#include "engine/content/Content.h"

namespace Zanter {

/// Leads through the screens that follow a match, in the order that its game mode has, and then back to the menus.
class PostMatchFlow {
public:
  enum class PostMatchState : int32_t { Podium, PostMatchResults, TierUnlock, Lobby, Scoreboard };

  /// Shows the first; the end-match scene is loaded.
  void Initialize();
  void GoToNextState();
  /// Takes away the players' models.
  void Shutdown();

private:
  void EnterCurrentState();
  /// False when the state has nothing to show.
  bool Enter(PostMatchState state);
  bool EnterTierUnlock();

  Ref<EndMatch> m_EndMatch;
  std::vector<PostMatchState> m_StateSequence;
  size_t m_CurrentStateIndex = 0;
};

class PostMatchFlowStateSequencesData : public Asset {
public:
  static constexpr std::string_view File = "Global/PostMatchSequences";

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
