#pragma once
#include "base/events/HubEvent.h"

namespace Engine {
class Node;
}

namespace Zanter {

/// The client's event hub. Code that wants to be notified subscribes to an event, and the code where something happens
/// fires it. Neither side needs the other to exist.
///
/// To add an event, add a field to its group and a function that fires it, named "Fire" and the event's name:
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
