#pragma once
#include "client/match/data/GameModeType.h"
#include "client/startup/scenes/Loader.h"
#include "engine/content/Content.h"

namespace Zanter {

/// Leads through the screens that follow a match, in the order that its game mode has, and then back to the menus.
class PostMatchFlow {
public:
  enum class PostMatchState : int32_t { Podium, PostMatchResults, TierUnlock, Lobby, Scoreboard };

  /// Loads the scene behind the screens, and then shows the first.
  void Begin();
  void GoToNextState();
  /// Takes away the scene and the players' models. Does nothing unless it has begun.
  void Shutdown();

private:
  void Initialize(const std::string& sceneName, Loader::RequestType type, bool success);
  void EnterCurrentState();
  /// False when the state has nothing to show.
  bool Enter(PostMatchState state);
  bool EnterTierUnlock();

  Ref<EndMatch> m_EndMatch;
  std::vector<PostMatchState> m_StateSequence;
  size_t m_CurrentStateIndex = 0;
  std::string m_sceneName;  // empty unless it has begun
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
