#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Zanter {

class PlayerBHV;
enum class ReplayType : int32_t;

/// Interrupts a match for the replay of a goal or of the last possession of the ball. Resets the cutscene player when
/// all players are ready.
class CutsceneTriggerer : public ZanterBehaviour {
public:
  void Initialize();
  /// Does nothing if `points` is 0 or a replay is running.
  void OnGoalScored(const Ref<PlayerBHV>& scorer, int32_t points);
  /// Times are in seconds of game time. Requests a transition shortly before the start and the end of the replay.
  void PlayReplaySequence(ReplayType type, const Ref<PlayerBHV>& star, float duration, float delay);

  static void Describe(Schema<CutsceneTriggerer>&) {}

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnAllPlayersReady();
  void OnGameOverReplayLastBallPossession();
  Routine ReplaySequence(ReplayType type, Ref<PlayerBHV> star, float duration, float delay);
};

}  // namespace Zanter
