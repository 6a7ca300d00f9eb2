#include "client/game/match/show/CutsceneTriggerer.h"

#include "base/events/GameplayEvents.h"
#include "base/events/NetworkEvents.h"
#include "client/game/match/props/BallBHV.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/match/show/CameraDirector.h"
#include "client/game/match/show/CutscenePlayer.h"
#include "engine/world/Routine.h"
#include "engine/world/World.h"

namespace Zanter {

void CutsceneTriggerer::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Initialize();
}

void CutsceneTriggerer::Initialize() {
  using T = CutsceneTriggerer;
  StopListening();  // prevents double subscriptions if it is initialized again
  Listen<&T::OnAllPlayersReady>(EventsContainer::Network::AllPlayersReady);
  Listen<&T::OnGameOverReplayLastBallPossession>(EventsContainer::Gameplay::GameOverReplayLastBallPossession);
}

void CutsceneTriggerer::OnAllPlayersReady() {
  if (const Ref<CutscenePlayer> player = CutscenePlayer::Instance) player->ResetCutscenes();
}

void CutsceneTriggerer::OnGameOverReplayLastBallPossession() {
  const Ref<BallBHV> ball = BallBHV::OfMatch(GetWorld());
  const CameraDirector& director = *CameraDirector::Instance;
  PlayReplaySequence(ReplayType::BallPossession, ball ? ball->GetBallOwner() : nullptr,
                     director.BallPossessionDuration(), director.PreBallPossessionReplayDelay());
}

void CutsceneTriggerer::OnGoalScored(const Ref<PlayerBHV>& scorer, int32_t points) {
  if (points <= 0 || GameManager::IsInReplay()) return;
  const CameraDirector& director = *CameraDirector::Instance;
  PlayReplaySequence(ReplayType::Celebration, scorer, director.GoalReplayDuration(),
                     director.PreGoalCelebrationDelay());
}

void CutsceneTriggerer::PlayReplaySequence(ReplayType type, const Ref<PlayerBHV>& star, float duration, float delay) {
  Run(ReplaySequence(type, star, duration, delay));
}

/// The match may end during each `co_await`.
Routine CutsceneTriggerer::ReplaySequence(ReplayType type, Ref<PlayerBHV> star, float duration, float delay) {
  constexpr float TransitionSeconds = 0.43f;
  const Ref<GameManager> match = GetWorld().Get<GameManager>();
  co_await Seconds(delay);
  EventsContainer::Gameplay::FireRequestReplayTransition(true);
  co_await Seconds(TransitionSeconds);
  if (match) match->ReplayManager().StartReplay(type, duration, star.Get());
  co_await Seconds(duration);
  EventsContainer::Gameplay::FireRequestReplayTransition(false);
  co_await Seconds(TransitionSeconds);
  if (match) match->ReplayManager().StopReplay();
}

}  // namespace Zanter
