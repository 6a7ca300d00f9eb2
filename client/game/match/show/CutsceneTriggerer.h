#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Zanter {

class PlayerBHV;
enum class ReplayType : int32_t;

/// Interrupts a match for the replay of a goal or of the last possession of the ball, and resets the cutscene player
/// when all players are ready.
class CutsceneTriggerer : public ZanterBehaviour {
public:
  void Initialize();
  /// Nothing happens without points, or during a replay.
  void OnGoalScored(const Ref<PlayerBHV>& scorer, int32_t points);
  /// In seconds of game time. A transition is asked for before each end of the replay.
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
