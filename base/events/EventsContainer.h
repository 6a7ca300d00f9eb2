#pragma once
#include "base/events/HubEvent.h"

namespace Engine {
class Node;
}

namespace Zanter {

/// The client's hub: who wants to know subscribes to an event, and the code where it happens fires it. Neither side
/// needs the other to exist.
///
/// To add an event, give its group a slot and the operation that fires it, named "Fire" and the event's name:
///
///     static inline HubEvent<int, float> ScoreChanged;
///     static void FireScoreChanged(int team, float score) { ScoreChanged.Fire(team, score); }
struct EventsContainer {
  struct Online;
  struct Network;
  struct Gameplay;
  struct Twitch;
  struct UI;
};

}  // namespace Zanter
